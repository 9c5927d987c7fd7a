/*
 * Draws one line of the bill as a card that is either folded to a short summary or open with its
 * fields. The card keeps no values of its own: they come in with `line`, and the fields report
 * changes through `field` and `change`. The keyboard's key leads from field to field along the
 * names given to `field`, and from the last one on to the next product through `onDone`. The GST
 * settings of the line decide which field is the last.
 */
import { useDeferredValue } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import type { LineTools } from '@/components/forms/FormLines';
import type { FormLines } from '@/components/forms/useFormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { PackField } from '@/features/catalog/picker/PackField';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatInr, formatQuantity } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { ProductChoice } from './ProductChoice';
import { lineValue, sellPercent, sellText, type ReceiptFormLine, type SellSetting } from './receiptLine';
import { PackOnBill } from '../billPhoto/PackOnBill';
import { treatmentOptions } from '../receipts/treatmentTexts';

/** One batch of the bill: what came, how much of it, and for how much. */
export function ReceiptLineCard(props: ReceiptLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // `position` counts from 1 as the user sees it, while the test IDs count from 0.
  const { line, position, isOnly, isFolded, problems, remove, fold } = props;
  // Worked out for an open card as well, because a hook must run at every render and can't depend
  // on `isFolded`.
  const summary = useLineSummary(props);
  // Needed for the folded card: its fields and their messages aren't drawn, so the number is the
  // one sign that something is wrong inside.
  const atFault = Object.keys(problems).length;

  // The only line of a bill has no remove button, so the form keeps at least one to type in.
  // Folding takes the fields off the screen but loses nothing, as their values belong to the line.
  return (
    <AppCard
      title={line.product?.name ?? t('purchasing.receiptForm.line', { line: position })}
      subtitle={
        isFolded
          ? summary
          : line.product
            ? t('purchasing.receiptForm.line', { line: position })
            : t('purchasing.receiptForm.productFirst')
      }
      right={
        !isOnly && (
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('purchasing.receiptForm.removeLine', { line: position })}
            onPress={remove}
            testID={`rline-${position - 1}-remove`}
          />
        )
      }
      actions={
        <AppButton
          variant="text"
          size="sm"
          title={t(isFolded ? 'purchasing.receiptForm.edit' : 'purchasing.receiptForm.done')}
          accessibilityLabel={t(
            isFolded ? 'purchasing.receiptForm.editLine' : 'purchasing.receiptForm.doneLine',
            { line: position },
          )}
          onPress={() => fold(!isFolded)}
        />
      }
    >
      {!isFolded && <ReceiptLineFields {...props} />}
      {isFolded && atFault > 0 && (
        <Text variant="bodyMedium" style={{ color: colors.error }}>
          {t('purchasing.receiptForm.fieldsToFix', { count: atFault })}
        </Text>
      )}
    </AppCard>
  );
}

/** What a folded line says of itself. */
function useLineSummary({ line, position }: Pick<ReceiptLineProps, 'line' | 'position'>): string {
  const t = useT();
  const { quantity, free } = line;
  // Trimmed, so a batch of mere spaces counts as empty and leaves no label without a number.
  const batch = line.batchNumber.trim();
  const value = lineValue(line);
  // Each part is either a text or something falsy that the filter below drops. Free packs are
  // mentioned only beside a billed quantity. The value is compared with null and not just tested,
  // so an amount of zero is still shown.
  const parts = [
    batch && t('purchasing.receiptForm.batchSummary', { batch }),
    quantity && (free ? t('purchasing.receiptForm.quantityFree', { quantity, free }) : quantity),
    value !== null && `≈ ${formatInr(value)}`,
  ];
  // A line with nothing typed would give an empty text, so it falls back to its position. With
  // just batch and quantity the two are joined by one dot, with no gap for the missing value.
  return parts.filter(Boolean).join(' · ') || t('purchasing.receiptForm.line', { line: position });
}

interface ReceiptLineProps extends LineTools<ReceiptFormLine>, SellSetting {
  /**
   * Called with the line's key when the user wants to choose or change the product.
   */
  onChooseProduct: (lineKey: string) => void;
  /** The keyboard's own key was pressed in the last field. */
  onDone: (lineKey: string) => void;
  /**
   * The store of all lines, handed on to `PackOnBill`; the fields here work on their own line
   * alone.
   */
  lines: FormLines<ReceiptFormLine>;
  /** Adds to the catalogue what the bill names. */
  onAddMedicine: (lineKey: string) => void;
}

/** All that a supplier's bill says of one batch. */
function ReceiptLineFields({
  line,
  position,
  problems,
  field,
  change,
  sellOn,
  sellOff,
  lines,
  onChooseProduct,
  onDone,
  onAddMedicine,
}: ReceiptLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { product, gstMode, treatment } = line;
  // The base of all test IDs in the fields: the line at position 1 is `rline-0`, its batch
  // `rline-0-batch`.
  const id = `rline-${position - 1}`;
  // The line's value follows as soon as the typed digit is on screen.
  const value = useDeferredValue(lineValue(line));
  // Null without a product. The pack field, which is what uses it, is drawn only when there is
  // one.
  const unit = product && unitWord(product.baseUnit, true);
  // Decides two things that have to agree: whether the GST rate field is drawn, and whether
  // Discount leads on to it or ends the line. If they differed, the keyboard would lead to a field
  // that isn't there.
  const isTaxedByBill = gstMode === 'invoice' && treatment === 'Taxable';
  // A price typed by the user beats the automatic one, so the percent is left out and the helper
  // says that the field is optional. Spaces alone don't count as a price.
  const percent = line.sell.trim() ? null : sellPercent(sellOff);

  const decimal = { keyboardType: 'decimal-pad' } as const;
  const rupees = { ...decimal, prefix: '₹' } as const;
  // Spread after `field(...)`, so its submit handler replaces the one that would come from there.
  // With `submit` the field keeps the focus when the key is pressed, so the keyboard needn't close
  // before the next line takes over.
  const last = {
    returnKeyType: 'next',
    submitBehavior: 'submit',
    // Passes the key of this line, so that the form knows after which one to go on.
    onSubmitEditing: () => onDone(line.key),
  } as const;

  // The second name given to `field` is where the keyboard's key leads. With selling prices on,
  // the way is batch, expiry, quantity, free, MRP, sell, rate, discount; with them off, MRP leads
  // straight to the rate, because a field that isn't drawn can't take the focus. The sell field
  // sets `value` after the spread, so it shows the text from `sellText` instead of the bare typed
  // one.
  return (
    <>
      <ProductChoice
        line={line}
        error={problems.product}
        onChoose={onChooseProduct}
        onAddMedicine={onAddMedicine}
        testID={id}
      />
      <FormGrid>
        {product && (
          <FormGrid.Full>
            <PackField
              label={t('purchasing.receiptForm.pack')}
              product={product}
              value={line.packId}
              onChange={(packId) => change({ packId })}
              error={problems.packId}
              helper={t('purchasing.receiptForm.countedIn', { unit })}
              testID={`${id}-pack`}
            />
            <PackOnBill line={line} lines={lines} testID={`${id}-pack-on-bill`} />
          </FormGrid.Full>
        )}
        <AppTextInput
          label={t('purchasing.receiptForm.batch')}
          autoCapitalize="characters"
          autoCorrect={false}
          {...field('batchNumber', 'expiry')}
          testID={`${id}-batch`}
        />
        <ExpiryField
          label={t('purchasing.receiptForm.expiry')}
          helper={t('purchasing.receiptForm.expiryHelper')}
          {...field('expiry', 'quantity')}
          testID={`${id}-expiry`}
        />
        <AppTextInput
          label={t('purchasing.receiptForm.packsBilled')}
          {...decimal}
          {...field('quantity', 'free')}
          testID={`${id}-quantity`}
        />
        <AppTextInput
          label={t('purchasing.receiptForm.freePacks')}
          helper={t('purchasing.receiptForm.optional')}
          {...decimal}
          {...field('free', 'mrp')}
          testID={`${id}-free`}
        />
        <AppTextInput
          label={t('purchasing.receiptForm.mrp')}
          {...rupees}
          {...field('mrp', sellOn ? 'sell' : 'rate')}
          testID={`${id}-mrp`}
        />
        {sellOn && (
          <AppTextInput
            label={t('purchasing.receiptForm.sell')}
            helper={
              percent === null
                ? t('purchasing.receiptForm.optional')
                : t('purchasing.receiptForm.sellAuto', { percent: formatQuantity(percent) })
            }
            {...rupees}
            {...field('sell', 'rate')}
            value={sellText(line, sellOff)}
            testID={`${id}-sell`}
          />
        )}
        <AppTextInput
          label={t('purchasing.receiptForm.rate')}
          {...rupees}
          {...field('rate', 'discount')}
          testID={`${id}-rate`}
        />
        <AppTextInput
          label={t('purchasing.receiptForm.discount')}
          helper={t('purchasing.receiptForm.discountHelper')}
          {...rupees}
          {...(isTaxedByBill ? field('discount', 'ratePercent') : { ...field('discount'), ...last })}
          testID={`${id}-discount`}
        />
        <ReadOnlyField
          label={t('purchasing.receiptForm.beforeGst')}
          value={value === null ? '—' : `≈ ${formatInr(value)}`}
        />
        <FormGrid.Full>
          <SegmentedField
            label="GST"
            options={[
              { value: 'master', label: t('purchasing.receiptForm.taxMaster') },
              { value: 'invoice', label: t('purchasing.receiptForm.asOnInvoice') },
            ]}
            value={gstMode}
            onChange={(mode) => change({ gstMode: mode as ReceiptFormLine['gstMode'] })}
            testID={`${id}-gst-mode`}
          />
        </FormGrid.Full>
        {gstMode === 'invoice' && (
          <SelectField
            label={t('purchasing.receiptForm.treatment')}
            value={treatment}
            options={treatmentOptions()}
            onChange={(chosen) => change({ treatment: chosen })}
            testID={`${id}-treatment`}
          />
        )}
        {isTaxedByBill && (
          <AppTextInput
            label={t('purchasing.receiptForm.gstRate')}
            suffix="%"
            {...decimal}
            {...field('ratePercent')}
            {...last}
            testID={`${id}-gst`}
          />
        )}
        {gstMode === 'master' && (
          <FormGrid.Full>
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {t('purchasing.receiptForm.masterNote')}
            </Text>
          </FormGrid.Full>
        )}
      </FormGrid>
    </>
  );
}
