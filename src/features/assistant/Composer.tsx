/*
 * Lets the user write the next question by keyboard or voice and send it. The draft belongs to the
 * conversation passed in, and typing, speech and picked alternatives all reach it through write,
 * which enforces the length limit. Voice input is split into props for the microphone button, the
 * panel and the language picker.
 */
import { StyleSheet, View } from 'react-native';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { LanguagePicker } from '@/devices/voice/LanguagePicker';
import { MicButton } from '@/devices/voice/MicButton';
import { useVoice } from '@/devices/voice/useVoice';
import { useVoiceControls, useVoiceInput } from '@/devices/voice/useVoiceInput';
import { VoicePanel } from '@/devices/voice/VoicePanel';
import { useT } from '@/i18n/useLanguage';
import { messageField } from '@/platform/messageField';
import { spacing } from '@/theme/tokens';

import { LONGEST_QUESTION } from './conversation';
import type { useConversation } from './useConversation';

const MAX_HEIGHT = 112;

/** From here on the user learns how much room is left. */
const COUNTED_FROM = 400;

/** The field in which the next question is typed or spoken. */
export function Composer({ conversation }: { conversation: ReturnType<typeof useConversation> }) {
  const t = useT();
  // askDraft goes to messageField and to the send button, which is disabled for a blank draft or
  // while busy. The counter's comparison is strict: 400 characters show none, 401 do.
  const { draft, setDraft, askDraft, isBusy } = conversation;
  // The field's maxLength limits what is typed, but not text set from code, so speech has to be
  // cut here.
  const write = (text: string) => setDraft(text.slice(0, LONGEST_QUESTION));
  const voice = useVoiceInput({
    // Speech is added to what is already there: "How many " and " beds are free" become "How many
    // beds are free". The outer trim removes the leading space when the draft was empty, and
    // without any result the draft stays, trimmed.
    onResult: ([best]) => write(`${draft.trim()} ${best?.transcript.trim() ?? ''}`.trim()),
  });
  const { isListening, mic, panel, picker } = useVoiceControls(voice);
  const label = t('ai.assistant.composer.ask');

  return (
    <>
      <StickyActionBar holdsField>
        <View style={styles.composer}>
          <View style={styles.row}>
            <AppTextInput
              {...messageField(askDraft, MAX_HEIGHT)}
              multiline
              label={t('ai.assistant.composer.label')}
              helper={draft.length > COUNTED_FROM ? `${draft.length}/${LONGEST_QUESTION}` : undefined}
              value={draft}
              onChangeText={write}
              maxLength={LONGEST_QUESTION}
              style={styles.field}
              testID="assistant-question"
            />
            {useVoice().available && (
              <MicButton
                {...mic}
                size="md"
                accessibilityLabel={t(
                  isListening ? 'common.search.stopListening' : 'ai.assistant.composer.askByVoice',
                )}
                testID="assistant-mic"
              />
            )}
            <AppIconButton
              icon="send"
              variant="filled"
              accessibilityLabel={isBusy ? t('common.actions.inProgress', { label }) : label}
              loading={isBusy}
              disabled={isBusy || !draft.trim()}
              onPress={askDraft}
              testID="assistant-ask"
            />
          </View>
          <VoicePanel
            {...panel}
            onPickAlternative={(text) => {
              // The picked text takes the place of the whole draft, whereas onResult appends. The
              // voice input is then cancelled.
              write(text);
              voice.cancel();
            }}
            testID="assistant-voice"
          />
        </View>
      </StickyActionBar>
      <LanguagePicker {...picker} />
    </>
  );
}

/**
 * Aligned to the bottom, the buttons stay beside the last line as the field grows.
 */
const styles = StyleSheet.create({
  composer: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.sm },
  field: { flex: 1 },
});
