/*
 * Adds up the net amounts of the quoted batches of one line and shows the sum, faded while dimmed
 * is set.
 */
import { StyleSheet, View } from 'react-native';

import { MoneyText } from '@/components';

import type { QuoteLine } from '../quote/saleQuote';

interface LineAmountProps {
  batches: readonly QuoteLine[];
  dimmed: boolean;
}

/** What one line costs, as far as the server has said. */
export function LineAmount({ batches, dimmed }: LineAmountProps) {
  // No batches means no price yet, which must not look like a price of zero.
  if (batches.length === 0) return null;
  // Nets of 10.50 and 4.50 give 15; one that can't be read as a number adds 0.
  const amount = batches.reduce((sum, { net }) => sum + (Number(net) || 0), 0);
  return (
    <View style={dimmed && styles.outdated}>
      <MoneyText size="title" align="right" amount={amount} />
    </View>
  );
}

const styles = StyleSheet.create({ outdated: { opacity: 0.5 } });
