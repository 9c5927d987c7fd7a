/*
 * Opens the voice dialog from an icon on compact screens and from a titled button on wider ones,
 * or renders nothing without the right to speak.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { useResponsive } from '@/components/layout/useResponsive';
import { useT } from '@/i18n/useLanguage';

import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';

/** Takes a whole order by voice, where the device can hear. */
export function VoiceButton() {
  const t = useT();
  const { sizeClass } = useResponsive();
  const { canSpeak } = useSellingRights();
  // Built before the early return, because `useOpener` is a hook and has to run on every render.
  const button = {
    ...useOpener('voice'),
    icon: 'microphone',
    accessibilityLabel: t('billing.counter.voiceA11y'),
    testID: 'billing-voice',
  };
  if (!canSpeak) return null;
  return sizeClass === 'compact' ? (
    <AppIconButton variant="tonal" size="lg" {...button} />
  ) : (
    <AppButton variant="tonal" title={t('billing.counter.voice')} {...button} />
  );
}
