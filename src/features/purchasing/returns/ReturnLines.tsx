/*
 * Draws the receipt's lines inside the return form. ReturnLine edits one batch: typed text and the
 * Max button both write to the units of the same form line, and the receipt's line supplies the
 * facts and the limit. GoneLines folds away the batches of which nothing can go back, worded by
 * the reason. The quantities themselves live in the form, and here only the folding is kept as
 * state.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { NumberStepper } from '@/components/fields/NumberStepper';
import type { LineTools } from '@/components/forms/FormLines';
import { Collapsible } from '@/components/motion/Collapsible';
import { todayIst } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import { decimalText, parseDecimal } from '@/format/typed';
import { useNow } from '@/format/useNow';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { problemsOf, unitsLeft, type ReturnFormLine } from './purchaseReturn';
import { expiryLook } from '../dateTexts';
import { packNoun, packs } from '../packTexts';
import type { GoodsReceiptLine } from '../receipts/goodsReceipt';

/**
 * The form looks this up by line number, and it is undefined when the receipt has no such line.
 */
interface ReturnLineProps extends LineTools<ReturnFormLine> {
  received: GoodsReceiptLine | undefined;
}

/** How much of one batch goes back. */
export function ReturnLine({ line, received, field, change }: ReturnLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // The day in Indian time, against which the expiry date is judged.
  const today = todayIst(useNow());
  // Has to stay below the hooks, which must run in the same order on each render.
  if (!received) return null;

  const { productName: name, batchNumber, unitsPerPack, packName } = received;
  // The smaller of what hasn't gone back and what is in stock: of 100 units with 30 returned and
  // 50 in stock, min(70, 50) = 50 can go back.
  const left = unitsLeft(received);
  // The spoken text is taken out because the rest is spread onto the chip, which takes it under
  // another name.
  const { spoken, ...expiry } = expiryLook(received.expiryDate, today);
  const id = `return-line-${received.lineNumber}`;
  const units = field('units');
  // Judged anew from the current text, whereas the field's error may date from the last check.
  // With 50 left, 60 is wrong and 50 fits; an empty field counts as 0 and fits.
  const isWrong = problemsOf(line, received).units !== undefined;

  // The error prop has to follow the spread of units, or the field's own error would win. The
  // helper gives the packs for a quantity that can go back and the upper limit for anything else,
  // such as an empty field. Max writes the limit as text, since the form line holds what is typed
  // and not a number.
  return (
    <AppCard title={name}>
      <View style={styles.row}>
        <StatusChip icon="barcode" label={t('purchasing.returns.batch', { batch: batchNumber })} />
        <StatusChip {...expiry} accessibilityLabel={spoken} />
      </View>
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {t('purchasing.returns.lineFacts', {
          received: formatQuantity(received.baseUnits),
          left: formatQuantity(left),
          perPack: formatQuantity(unitsPerPack),
          pack: packNoun(packName, 1) || t('purchasing.returns.pack'),
        })}
      </Text>
      <View style={styles.row}>
        <NumberStepper
          decimal
          max={left}
          label={t('purchasing.returns.unitsToReturn')}
          {...units}
          // Once it is corrected, it says again how many packs that is.
          error={isWrong ? units.error : null}
          helper={
            packsText(t, received, parseDecimal(line.units) ?? 0) ??
            t('purchasing.returns.upTo', { left: formatQuantity(left) })
          }
          testID={id}
        />
        <AppButton
          size="sm"
          variant="tonal"
          title={t('purchasing.returns.max')}
          accessibilityLabel={t('purchasing.returns.maxSpoken', { left: formatQuantity(left), name })}
          onPress={() => change({ units: decimalText(left) })}
          testID={`${id}-max`}
        />
      </View>
    </AppCard>
  );
}

/** "= 6 strips"; null for what can't go back. */
function packsText(t: Translate, received: GoodsReceiptLine, units: number): string | null {
  // Written as a negation so that NaN ends here too, as its comparisons are false.
  if (!(units > 0 && units <= unitsLeft(received))) return null;
  const { packName, unitsPerPack } = received;
  const count = packs(units, unitsPerPack);
  // Without a noun for the pack, the other wording is used, with the pack's name as it stands.
  const noun = packNoun(packName, count);
  const quantity = formatQuantity(count);
  return `= ${
    noun
      ? t('purchasing.returns.packsNoun', { quantity, noun })
      : t('purchasing.returns.packsTimes', { quantity, pack: packName })
  }`;
}

/**
 * Translation keys by reason. Through as const they stay literal types, and the keys of this
 * object are the values that because allows.
 */
const GONE = {
  returned: {
    show: 'purchasing.returns.showReturned',
    hide: 'purchasing.returns.hideReturned',
    line: 'purchasing.returns.allReturned',
  },
  soldOut: {
    show: 'purchasing.returns.showSoldOut',
    hide: 'purchasing.returns.hideSoldOut',
    line: 'purchasing.returns.soldOut',
  },
} as const;

interface GoneLinesProps {
  lines: readonly GoodsReceiptLine[];
  because: keyof typeof GONE;
  testID: string;
}

/** The lines of a receipt of which nothing can go back. */
export function GoneLines({ lines, because, testID }: GoneLinesProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  const texts = GONE[because];
  // An empty list leaves no card behind, so the form can place both lists without checking them.
  if (lines.length === 0) return null;
  // The units named in each line are those received, not what is left, which is nothing here.
  return (
    <AppCard variant="outlined">
      <DisclosureButton
        title={t(isOpen ? texts.hide : texts.show, { count: lines.length })}
        expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        testID={testID}
      />
      <Collapsible expanded={isOpen}>
        {lines.map(({ lineNumber, productName: name, batchNumber: batch, baseUnits }) => (
          <Text key={lineNumber} variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t(texts.line, { name, batch, units: formatQuantity(baseUnits) })}
          </Text>
        ))}
      </Collapsible>
    </AppCard>
  );
}

/**
 * Wrapping lets the chips, and the Max button beside the stepper, move to a new row on a narrow
 * screen.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
});
