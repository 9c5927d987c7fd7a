import { AppButton } from '@/components/buttons/AppButton';
import { useT } from '@/i18n/useLanguage';

import { ListeningPanel } from './ListeningPanel';
import { OtherWordings } from './OtherWordings';
import type { VoiceInput } from './useVoiceInput';
import { VoiceFailure } from './VoiceFailure';
import { languageName } from './voiceLanguages';
import { VoiceQuestion } from './VoiceQuestion';

interface VoicePanelProps {
  voice: VoiceInput;
  onPickAlternative?: (transcript: string) => void;
  /** Adds a button that names the language. */
  onChangeLanguage?: () => void;
  onClose?: () => void;
  /** Offer what else may have been said. */
  showAlternatives?: boolean;
  testID?: string;
}

/** What a voice input is doing, and what the user can do next. */
export function VoicePanel({
  voice,
  onPickAlternative,
  onChangeLanguage,
  onClose: ownClose,
  showAlternatives = true,
  testID = 'voice',
}: VoicePanelProps) {
  const t = useT();
  const onClose = ownClose ?? voice.cancel;
  const name = languageName(voice.language, t);
  const languageButton = onChangeLanguage && (
    <AppButton
      size="sm"
      variant="text"
      icon="translate"
      title={name}
      accessibilityLabel={t('common.voice.languageChange', { name })}
      onPress={onChangeLanguage}
      testID={`${testID}-language`}
    />
  );

  switch (voice.phase) {
    case 'idle':
      return null;
    case 'permission':
      return (
        <VoiceQuestion
          icon="microphone-outline"
          title={t('voice.mic.title')}
          message={t('voice.mic.message')}
          agreeLabel={t('common.voice.allowMic')}
          onAgree={voice.allow}
          onDecline={voice.cancel}
          agreeTestID={`${testID}-allow`}
          declineTestID={`${testID}-not-now`}
          testID={`${testID}-permission`}
        />
      );
    case 'online':
      return (
        <VoiceQuestion
          icon="server-outline"
          title={t('common.voice.onServerTitle')}
          message={t('common.voice.onlineNotice', { name })}
          agreeLabel={t('common.actions.continue')}
          onAgree={voice.acceptOnline}
          onDecline={voice.cancel}
          agreeTestID={`${testID}-online-continue`}
          declineTestID={`${testID}-online-not-now`}
          testID={`${testID}-online-notice`}
        >
          {languageButton}
        </VoiceQuestion>
      );
    case 'error':
      return <VoiceFailure voice={voice} languageButton={languageButton} onClose={onClose} testID={testID} />;
    case 'done':
      return showAlternatives ? (
        <OtherWordings results={voice.results} onPick={onPickAlternative} onClose={onClose} testID={testID} />
      ) : null;
    default:
      return <ListeningPanel voice={voice} languageButton={languageButton} testID={testID} />;
  }
}
