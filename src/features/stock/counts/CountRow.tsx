/*
 * Draws one batch of a count and lets its found quantity be typed while the count is open. The
 * number in the field comes from the draft store, whereas the badge shows the difference of the
 * saved line. As long as the two numbers disagree, the badge is dimmed, since it no longer fits
 * what stands in the field.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { useResponsive } from '@/components/layout/useResponsive';
import { useStackedRows } from '@/components/lists/ListRow';
import { FadeInView } from '@/components/motion/FadeInView';
import { useStore } from '@/data/useStore';
import { formatExpiry } from '@/format/expiry';
import { formatQuantity } from '@/format/money';
import { decimalText, parseDecimal } from '@/format/typed';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { differenceOf, type StockCountLine } from './count';
import type { CountDrafts } from './countDrafts';
import { signedQuantity } from '../stockTexts';

/**
 * The row is memoised on these props, so it skips a render only if the line and the store are the
 * same objects as before.
 */
interface CountRowProps {
  countId: string;
  line: StockCountLine;
  drafts: CountDrafts;
  /** Whether the count can still be changed. */
  isOpen: boolean;
  /**
   * Lets the badge animate; without it, the badge simply appears, as when a count is opened.
   */
  wasJustSaved: boolean;
}

/** One batch of a count: what was expected, what was found, and the difference. */
export const CountRow = memo(function CountRow({
  countId,
  line,
  drafts,
  isOpen,
  wasJustSaved,
}: CountRowProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const isPhone = useResponsive().sizeClass === 'compact';
  const isStacked = useStackedRows();
  const { productName: product, batchId, batchNumber: batch, expiryDate, expectedAtStart, counted } = line;
  // The text is undefined when nothing was typed and an empty string when the field was cleared.
  // The field falls back to the saved number only for undefined, so a cleared field stays empty.
  const { text, problem } = useStore(drafts, () => {
    const { typed, problems } = drafts.of(countId);
    return { text: typed[batchId]?.text, problem: problems[batchId] };
  });
  // Null leaves the badge out, which differs from 0: that draws the chip for a match.
  const difference = differenceOf(line);
  /** The known difference is that of the saved number, not of the typed one. */
  const isChanged = text !== undefined && parseDecimal(text) !== (counted ?? null);
  // The found quantity joins the text only when the count is closed, as the field shows it
  // otherwise. A counted 0 is a result too, hence the check for null and not for a falsy number.
  const amounts = [
    t('stock.counts.expected', { quantity: formatQuantity(expectedAtStart) }),
    !isOpen && counted != null && t('stock.counts.countedInline', { quantity: formatQuantity(counted) }),
  ];

  // Placed at one of two spots: below the names on wide screens and in stacked rows, and next to
  // the badge otherwise. The two conditions are exact opposites, so it shows once; change them
  // together.
  const expected = <Text variant="bodyMedium">{amounts.filter(Boolean).join(' ')}</Text>;

  // The saved quantity is the key of the animated view, so another number mounts it anew and lets
  // the animation play again.
  return (
    <View style={[styles.row, !isPhone && styles.wide]}>
      <View style={!isPhone && styles.texts}>
        <Text variant="titleMedium">{product}</Text>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('stock.counts.batchLine', { batch, date: formatExpiry(expiryDate) })}
        </Text>
        {(!isPhone || isStacked) && expected}
      </View>
      <View style={[styles.found, !isPhone && styles.fieldLast]}>
        {isOpen && (
          <NumberStepper
            decimal
            accessibilityLabel={t('stock.counts.countedSpoken', { product, batch })}
            value={text ?? decimalText(counted)}
            onChangeText={(typed) => drafts.type(countId, line, typed)}
            error={messageText(problem, t)}
            style={isPhone || isStacked ? styles.field : styles.fieldInColumn}
            testID={`count-entry-${batch}`}
          />
        )}
        <View style={isOpen || !isPhone ? styles.end : styles.found}>
          {isPhone && !isStacked && expected}
          {difference !== null && (
            <View style={isChanged && styles.outdated}>
              <FadeInView key={counted} enabled={wasJustSaved} from={{ translateY: 0, scale: 0.8 }}>
                <DifferenceBadge difference={difference} />
              </FadeInView>
            </View>
          )}
        </View>
      </View>
    </View>
  );
});

function DifferenceBadge({ difference }: { difference: number }) {
  const t = useT();
  if (difference === 0) {
    return <StatusChip tone="success" icon="check" label={t('stock.counts.matches')} />;
  }
  // A difference of -3 gives the error tone and a downward arrow, one of 2 the warning tone and an
  // upward one.
  const isShort = difference < 0;
  // Without its sign, because the spoken label already says in words whether it is short or over.
  const quantity = formatQuantity(Math.abs(difference));
  return (
    <StatusChip
      tone={isShort ? 'error' : 'warning'}
      icon={isShort ? 'arrow-down' : 'arrow-up'}
      label={signedQuantity(difference)}
      accessibilityLabel={t(isShort ? 'stock.counts.short' : 'stock.counts.over', { quantity })}
    />
  );
}

/**
 * Where a row combines styles, the later ones win: fieldLast takes back the growing and wrapping
 * of found, so it has to follow it.
 */
const styles = StyleSheet.create({
  row: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
  wide: { flexDirection: 'row', alignItems: 'center' },
  texts: { flex: 1 },
  found: {
    flexGrow: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.md,
  },
  /** So the fields stand below each other, whether or not there is a difference. */
  fieldLast: { flexGrow: 0, flexDirection: 'row-reverse', flexWrap: 'nowrap' },
  /** A message wraps: in the row, or below the field where that stands in a column with the others. */
  field: { flexShrink: 1 },
  fieldInColumn: { width: 184 },
  outdated: { opacity: 0.5 },
  end: { marginLeft: 'auto', alignItems: 'flex-end', gap: spacing.xs },
});
