/*
 * Shows an address as a heading with text below it, which a screen reader meets as one element.
 * The lines made from the value are joined twice: with commas for the spoken label and with line
 * breaks for the screen.
 */
import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { addressLines, type Address, type AddressForm, type GstState } from './address';
import { Text } from '../display/Text';

interface AddressBlockProps {
  value: Address | AddressForm;
  states?: readonly GstState[];
  label?: string;
  testID?: string;
}

/** An address to read. */
export function AddressBlock({ value, states = [], label, testID }: AddressBlockProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const heading = label ?? t('setup.address.address');
  // With no lines both joins give an empty string, which is falsy, so the translated fallbacks
  // take over.
  const lines = addressLines(value, states);
  return (
    <View
      accessible
      role="group"
      aria-label={`${heading}: ${lines.join(', ') || t('setup.address.noneYet')}`}
      style={styles.block}
      testID={testID}
    >
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {heading}
      </Text>
      <Text variant="bodyLarge">{lines.join('\n') || t('setup.address.noAddress')}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: 2 },
});
