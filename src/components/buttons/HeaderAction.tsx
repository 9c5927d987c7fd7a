import { maxFontScale } from '@/theme/tokens';

import { AppButton } from './AppButton';

export interface HeaderActionProps {
  label: string;
  icon?: string;
  onPress: () => void;
  testID?: string;
  accessibilityLabel?: string;
}

/** The small text button at the end of a card's or section's header. */
export function HeaderAction({ label, ...button }: HeaderActionProps) {
  return (
    <AppButton variant="text" size="sm" title={label} maxFontSizeMultiplier={maxFontScale.chip} {...button} />
  );
}
