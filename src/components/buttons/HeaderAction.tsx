import { StyleSheet } from 'react-native';

import { maxFontScale, spacing } from '@/theme/tokens';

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
    <AppButton
      variant="text"
      size="sm"
      title={label}
      maxFontSizeMultiplier={maxFontScale.chip}
      style={styles.button}
      {...button}
    />
  );
}

const styles = StyleSheet.create({
  // At the end of the line, also where the button goes below the title. Its label, not the room around it, is in line
  // with what is below.
  button: { minWidth: 48, marginStart: 'auto', marginEnd: -spacing.md },
});
