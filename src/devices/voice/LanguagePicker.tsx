/*
 * Lists the languages that useVoice offers in a dialog, as radio options with the current one
 * selected. A press sets the language and then tells the caller; nothing here hides the dialog, as
 * `visible` belongs to the caller.
 */
import { View } from 'react-native';

import { OptionRow } from '@/components/fields/OptionRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useT } from '@/i18n/useLanguage';

import { useVoice } from './useVoice';
import type { LanguageOption } from './voiceLanguages';

interface LanguagePickerProps {
  visible: boolean;
  /**
   * Also called when the language that was already selected is pressed.
   */
  onPick?: (tag: string) => void;
  onDismiss: () => void;
}

/** Chooses the language in which the user speaks to the app. */
export function LanguagePicker({ visible, onPick, onDismiss }: LanguagePickerProps) {
  const t = useT();
  const { options, language, setLanguage } = useVoice();

  // Parts that don't apply become false and are filtered out before the join, so no separator is
  // left over. A native name equal to `name` is dropped in the same way.
  const optionFor = ({ tag, name, native, offline, searchable }: LanguageOption) => ({
    value: tag,
    label: name,
    description: [
      native !== name && native,
      offline && t('common.voice.offlineReady'),
      !searchable && t('common.voice.spokenNames'),
    ]
      .filter(Boolean)
      .join(' · '),
  });

  return (
    <AppDialog
      picker
      scroll
      visible={visible}
      title={t('common.voice.pickerTitle')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      testID="voice-language-picker"
    >
      <View role="radiogroup">
        {options.map((option) => (
          <OptionRow
            key={option.tag}
            option={optionFor(option)}
            selected={option.tag === language}
            onPress={() => {
              // Set before `onPick`, so that whatever the caller starts there comes after the
              // choice.
              setLanguage(option.tag);
              onPick?.(option.tag);
            }}
            testID={`voice-language-${option.tag}`}
          />
        ))}
      </View>
    </AppDialog>
  );
}
