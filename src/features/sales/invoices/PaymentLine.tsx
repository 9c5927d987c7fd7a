/*
 * Draws one payment as a row of an icon and a text. The caller supplies the finished text; only
 * the icon is worked out here, from the payment's kind.
 */
import { StyleSheet, View } from 'react-native';

import { IconBadge } from '@/components/display/IconBadge';
import { Text } from '@/components/display/Text';
import { paymentIcon } from '@/features/setup/paymentMethods/paymentMethod';
import { spacing } from '@/theme/tokens';

interface PaymentLineProps {
  kind: string;
  text: string;
  testID?: string;
}

/** One payment of a bill, told apart by its kind's icon. */
export function PaymentLine({ kind, text, testID }: PaymentLineProps) {
  return (
    <View style={styles.row}>
      <IconBadge icon={paymentIcon(kind)} size={32} />
      <Text variant="bodyLarge" style={styles.text} testID={testID}>
        {text}
      </Text>
    </View>
  );
}

/**
 * minHeight leaves room around the 32-high badge, and a row grows when its text wraps.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 40 },
  text: { flex: 1 },
});
