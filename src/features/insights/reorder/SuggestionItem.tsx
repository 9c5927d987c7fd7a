/*
 * Renders one suggestion as a row with packs, cover and flag chips, and below it a button that
 * unfolds the figures behind the quantity. The parent owns the tick and hears of a press through
 * the callback, while whether the figures are open is state of the item itself. The estimated cost
 * is built once and placed either in the row or beside the button, depending on the width.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartDataTable } from '@/charts/ChartDataTable';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow, useStackedRows } from '@/components/lists/ListRow';
import { rowInset } from '@/components/lists/RowDivider';
import { formatInr } from '@/format/money';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { FLAGS, tickOf, valueOf, type ReorderSuggestion } from './reorderSuggestion';
import { coverText, explanationRows, packsText } from './reorderTexts';

interface SuggestionItemProps {
  suggestion: ReorderSuggestion;
  /** Whether it goes into the draft order; undefined for who may not make one. */
  checked: boolean | undefined;
  /**
   * Gets the result of `tickOf`, not the bare product id: "a" for a plain line, but "a again" once
   * the line carries the InDraftOrder flag. The set that holds the ticks has to use the same
   * names.
   */
  onToggle: (tick: string) => void;
}

/** One suggested line, and why it is so much. */
export const SuggestionItem = memo(function SuggestionItem({
  suggestion,
  checked,
  onToggle,
}: SuggestionItemProps) {
  const t = useT();
  const [showsWhy, setShowsWhy] = useState(false);
  const { productId, productName, daysOfCover, flags, explanation } = suggestion;
  const value = valueOf(suggestion);
  // False and undefined differ here: false is a line that can be ticked but isn't, undefined takes
  // away the press handler and the hint.
  const isPickable = checked !== undefined;
  const isRoomy = useRoomyRows();
  const isStacked = useStackedRows();
  // A phone's width goes to the name of the product; the narrowest has no room beside the button either.
  const isBesideWhy = !isRoomy && !isStacked;
  // Only an unknown rate hides the amount; a value of 0 is still shown. With 3 packs at a last
  // rate of 20 it reads 60 rupees.
  const amount = value !== null && (
    <Text variant="bodyLarge" style={styles.value}>
      ≈ {formatInr(value)}
    </Text>
  );
  // Flags without an entry in `FLAGS` are dropped before the chips are made. The button's left
  // margin takes off the `spacing.lg` that the block around it already pads, to line it up with
  // the row above.
  return (
    <View>
      <ListRow
        title={productName}
        titleLines={3}
        description={metaLine([packsText(suggestion), coverText(daysOfCover)])}
        trailing={!isBesideWhy && amount}
        below={flags
          .filter((flag) => flag in FLAGS)
          .map((flag) => (
            <TableChip key={flag} table={FLAGS} value={flag} />
          ))}
        checked={checked}
        onPress={isPickable ? () => onToggle(tickOf(suggestion)) : undefined}
        accessibilityHint={isPickable ? t('insights.reorder.pickHint') : undefined}
        testID={`suggestion-${productId}`}
      />
      <View style={styles.why}>
        <View style={styles.line}>
          <DisclosureButton
            size="sm"
            title={t('insights.reorder.why')}
            accessibilityLabel={`${t('insights.reorder.why')}, ${productName}`}
            expanded={showsWhy}
            onPress={() => setShowsWhy(!showsWhy)}
            style={{ marginLeft: rowInset(isPickable) - spacing.lg - spacing.md }}
            testID={`suggestion-${productId}-why`}
          />
          {isBesideWhy && amount}
        </View>
        {showsWhy && (
          <>
            {explanation?.summary && <Text variant="bodyMedium">{explanation.summary}</Text>}
            <ChartDataTable rows={explanationRows(suggestion)} />
          </>
        )}
      </View>
    </View>
  );
});

/**
 * The automatic left margin pushes the amount to the far edge of the button's line, and wrapping
 * lets it drop below when both don't fit. The negative top margin draws the button closer to its
 * row.
 */
const styles = StyleSheet.create({
  value: { marginLeft: 'auto', fontVariant: ['tabular-nums'] },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' },
  why: { gap: spacing.sm, marginTop: -spacing.sm, paddingHorizontal: spacing.lg, paddingBottom: spacing.md },
});
