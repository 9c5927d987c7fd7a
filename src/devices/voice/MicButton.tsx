/*
 * Draws a microphone button whose icon and look tell whether listening is on. It keeps no state:
 * the same `onPress` is called either way, so the owner must tell a start from an end and pass
 * `listening` back.
 */
import type { ButtonSize } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { useT } from '@/i18n/useLanguage';

interface MicButtonProps {
  onPress: () => void;
  listening?: boolean;
  accessibilityLabel?: string;
  size?: ButtonSize;
  testID?: string;
}

/** Starts and ends listening. */
export function MicButton({
  onPress,
  listening = false,
  accessibilityLabel,
  size = 'lg',
  testID,
}: MicButtonProps) {
  const t = useT();
  return (
    <AppIconButton
      icon={listening ? 'microphone' : 'microphone-outline'}
      variant={listening ? 'filled' : 'tonal'}
      selected={listening}
      accessibilityLabel={accessibilityLabel ?? t('common.search.voice')}
      size={size}
      onPress={onPress}
      testID={testID}
    />
  );
}
