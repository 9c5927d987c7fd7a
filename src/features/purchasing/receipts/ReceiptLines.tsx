/*
 * Lists the goods of a receipt as rows that unfold to their taxes. Each row keeps its own open
 * state, so several can be open at once. A wish to see a line comes in as `shown`; `ReceiptLines`
 * passes its count to the one matching row and 0 to the others, and that row opens, scrolls into
 * sight and flashes. `LineChips` gives what is seen while folded, `LineTaxes` what appears below
 * it.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AmountRow } from '@/components/display/AmountRow';
import { FlashOverlay } from '@/components/display/FlashOverlay';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { TurningChevron } from '@/components/display/TurningChevron';
import { scrollToTop } from '@/components/layout/useReveal';
import { useScreenLayout } from '@/components/layout/useScreenLayout';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { Collapsible } from '@/components/motion/Collapsible';
import { useReducedMotion } from '@/components/motion/useMotion';
import { todayIst } from '@/format/dates';
import { formatInr, formatQuantity } from '@/format/money';
import { useNow } from '@/format/useNow';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { GoodsReceipt, GoodsReceiptLine } from './goodsReceipt';
import { expiryLook } from '../dateTexts';
import { packNoun } from '../packTexts';
import { treatmentLabel } from './treatmentTexts';

/** A line to scroll to. `times` counts the wishes, so that the same line can be wanted again. */
export interface ShownLine {
  number: number;
  times: number;
}

interface ReceiptLinesProps {
  receipt: GoodsReceipt;
  /**
   * Null until a line has been asked for.
   */
  shown: ShownLine | null;
}

/** The goods of a receipt, batch by batch. Each line unfolds to its GST and MRP. */
export function ReceiptLines({ receipt, shown }: ReceiptLinesProps) {
  const t = useT();
  const { lines } = receipt;
  return (
    <ListGroup
      title={t('purchasing.receipts.lines')}
      subtitle={t('purchasing.receipts.linesSubtitle', { count: lines.length })}
    >
      {lines.map((line) => (
        <LineRow
          key={line.lineNumber}
          line={line}
          receipt={receipt}
          shownTimes={shown?.number === line.lineNumber ? shown.times : 0}
        />
      ))}
    </ListGroup>
  );
}

interface LineRowProps {
  line: GoodsReceiptLine;
  receipt: GoodsReceipt;
  /** Raised each time the line is to come into sight. */
  shownTimes: number;
}

function LineRow({ line, receipt, shownTimes }: LineRowProps) {
  const t = useT();
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  const frame = useRef<View>(null);
  const [isOpen, setIsOpen] = useState(false);
  // The last wish this row opened for. Without it the row would be forced open on every render,
  // and the user couldn't fold it again.
  const [openedFor, setOpenedFor] = useState(0);
  // Runs while rendering, so the row is already open in the same update. A wish of 3 after 1 opens
  // it; when another line is wanted the count falls back to 0, which changes nothing here and
  // leaves the row as it is.
  if (shownTimes > openedFor) {
    setOpenedFor(shownTimes);
    setIsOpen(true);
  }
  // Waits for an effect because the row's view must be mounted before it can be scrolled to. The
  // scroll is animated unless reduced motion is on.
  useEffect(() => {
    if (shownTimes > 0) scrollToTop(scrollRef, frame, !reduced);
  }, [shownTimes, scrollRef, reduced]);

  // `collapsable={false}` keeps React Native from dropping this plain wrapper from the native
  // tree, where the ref needs it for finding the row's position. The flash gets null instead of 0,
  // so a row nobody asked for has no flash key.
  return (
    <View ref={frame} collapsable={false}>
      <ListRow
        title={line.productName}
        below={<LineChips line={line} receipt={receipt} />}
        wordy
        trailing={
          <View style={styles.end}>
            <MoneyText size="title" amount={line.total} />
            <TurningChevron isOpen={isOpen} />
          </View>
        }
        expanded={isOpen}
        accessibilityHint={t(isOpen ? 'purchasing.receipts.hideDetails' : 'purchasing.receipts.showDetails')}
        onPress={() => setIsOpen(!isOpen)}
        testID={`receipt-line-${line.lineNumber}`}
      />
      <Collapsible expanded={isOpen} keepMounted={false}>
        <LineTaxes line={line} isIntraState={receipt.supplyType === 'IntraState'} />
      </Collapsible>
      <FlashOverlay flashKey={shownTimes || null} />
    </View>
  );
}

function LineChips({ line, receipt }: Pick<LineRowProps, 'line' | 'receipt'>) {
  const t = useT();
  // Today by Indian time, taken from a running clock, so the expiry chip is judged by the current
  // day and not by the day the page was opened.
  const today = todayIst(useNow());
  // A line's own location is shown only when it differs from where the receipt as a whole was
  // received; otherwise the chip would repeat the head.
  const { quantity, freeQuantity, packName, locationId, locationName } = line;
  // The spoken text is taken out because the chip wants it under another name; the rest is spread
  // into the chip as it is.
  const { spoken, ...expiry } = expiryLook(line.expiryDate, today);
  // When there is no noun for this pack name, the plain word for a pack is used. Either way it
  // fits the quantity. Only the chip without free goods has a place for it.
  const noun = packNoun(packName, quantity) || packNoun('pack', quantity);
  const packs = formatQuantity(quantity);
  return (
    <>
      <StatusChip
        size="sm"
        tone="neutral"
        icon="barcode"
        label={t('purchasing.receipts.batch', { batch: line.batchNumber })}
      />
      <StatusChip size="sm" {...expiry} accessibilityLabel={spoken} />
      <StatusChip
        size="sm"
        tone="neutral"
        label={
          freeQuantity > 0
            ? t('purchasing.receipts.quantityFree', { quantity: packs, free: formatQuantity(freeQuantity) })
            : t('purchasing.receipts.quantity', { quantity: packs, noun })
        }
      />
      <StatusChip
        size="sm"
        tone="neutral"
        label={`${localizeWord('packName', packName)} @ ${formatInr(line.ratePerPack)}`}
      />
      {locationId && locationId !== receipt.receivingLocationId && (
        <StatusChip
          size="sm"
          tone="info"
          icon="map-marker-outline"
          label={t('purchasing.receipts.putIn', { location: locationName })}
          testID={`receipt-line-${line.lineNumber}-location`}
        />
      )}
    </>
  );
}

function LineTaxes({ line, isIntraState }: { line: GoodsReceiptLine; isIntraState: boolean }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { treatment, ratePercent, cess, discount, baseUnits, returnedUnits } = line;
  // A line without a treatment counts as taxable and shows its percent; one with any other
  // treatment shows that treatment's label instead. Within a state the text stands on the CGST row
  // only, and SGST follows without it.
  const rate =
    treatment && treatment !== 'Taxable' ? treatmentLabel(treatment) : `GST ${formatQuantity(ratePercent)}%`;
  // These are base units, not packs as in the chips above. The returned ones are mentioned only
  // once there are some.
  const units = formatQuantity(baseUnits);
  return (
    <View style={[styles.details, { backgroundColor: colors.surfaceContainerHigh }]}>
      <AmountRow label={t('purchasing.receipts.taxable')} amount={line.taxable} />
      {isIntraState ? (
        <>
          <AmountRow label={`CGST (${rate})`} amount={line.cgst} />
          <AmountRow label="SGST" amount={line.sgst} />
        </>
      ) : (
        <AmountRow label={`IGST (${rate})`} amount={line.igst} />
      )}
      {cess > 0 && <AmountRow label="Cess" amount={cess} />}
      {discount > 0 && <AmountRow label={t('purchasing.receipts.discount')} amount={discount} />}
      <AmountRow
        label={t('purchasing.receipts.mrpPer', { pack: localizeWord('packName', line.packName) })}
        amount={line.mrp}
      />
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {returnedUnits > 0
          ? t('purchasing.receipts.unitsReturned', { units, returned: formatQuantity(returnedUnits) })
          : t('purchasing.receipts.units', { units })}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  end: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  details: { gap: spacing.xs, paddingHorizontal: spacing.lg, paddingVertical: spacing.md },
});
