/*
 * Lists the products of an order with quantity, pack, rate and amount, and how much of each has
 * arrived. OrderLines decides from the whole order whether progress is shown and whether the order
 * has ended, and hands both to each row. The row works out its own share and texts from its line
 * alone.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text, Words } from '@/components/display/Text';
import { RowDivider } from '@/components/lists/RowDivider';
import { formatInr, formatQuantity } from '@/format/money';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { receivedTexts } from './orderTexts';
import {
  hasEnded,
  orderProgress,
  receivedShare,
  type PurchaseOrder,
  type PurchaseOrderLine,
} from './purchaseOrder';

/** The ordered products, and how much of each has come. */
export function OrderLines({ order }: { order: PurchaseOrder }) {
  const t = useT();
  const { lines } = order;
  return (
    <AppCard
      icon="format-list-bulleted"
      title={t('purchasing.orders.products')}
      subtitle={t('purchasing.orders.onOrder', { count: lines.length })}
    >
      {lines.map((line, index) => (
        <Fragment key={line.lineNumber}>
          {index > 0 && <RowDivider inset={0} />}
          <OrderLine line={line} showProgress={orderProgress(order) !== null} ended={hasEnded(order)} />
        </Fragment>
      ))}
    </AppCard>
  );
}

interface OrderLineProps {
  line: PurchaseOrderLine;
  /**
   * Comes from the progress of the whole order, so the rows either all have a bar or all have
   * none.
   */
  showProgress: boolean;
  /**
   * Passed on to receivedTexts, which words the row's received text.
   */
  ended: boolean;
}

function OrderLine({ line, showProgress, ended }: OrderLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const quiet = { color: colors.onSurfaceVariant };
  // May be missing. Then the text without a rate is used and the amount is left out; with 4 packs
  // at 25, the row shows 100.
  const { ratePerPack } = line;
  const ordered = { quantity: formatQuantity(line.quantity), pack: localizeWord('packName', line.packName) };
  const received = receivedTexts(line, ended);
  // receivedShare takes a list of lines, so a list of one gives the share of this product alone.
  // At exactly 1 the bar turns to the success tone.
  const share = receivedShare([line]);

  return (
    <View style={styles.line} testID={`order-line-${line.lineNumber}`}>
      <View style={styles.head}>
        <Words>
          <Text variant="titleMedium">{line.productName}</Text>
          <Text variant="bodyMedium" style={quiet}>
            {ratePerPack == null
              ? t('purchasing.orders.lineNoRate', ordered)
              : t('purchasing.orders.lineRate', { ...ordered, rate: formatInr(ratePerPack) })}
          </Text>
        </Words>
        {ratePerPack != null && (
          <MoneyText size="title" amount={line.quantity * ratePerPack} style={styles.amount} />
        )}
      </View>
      {showProgress && (
        <>
          <ProgressBar
            value={share}
            height={6}
            tone={share === 1 ? 'success' : 'primary'}
            animate={false}
            accessibilityLabel={received.spoken}
          />
          <Text variant="bodyMedium" style={quiet}>
            {received.shown}
          </Text>
        </>
      )}
    </View>
  );
}

/**
 * The head may wrap on narrow screens. The automatic left margin keeps the amount at the right
 * edge, even when it falls onto a row of its own.
 */
const styles = StyleSheet.create({
  line: { gap: spacing.xs },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: spacing.md },
  amount: { marginLeft: 'auto' },
});
