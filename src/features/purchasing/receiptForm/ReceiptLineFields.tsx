/*
 * Renders the inputs for one batch of a supplier's bill from the `line` it is given. It holds no
 * form state of its own: typed text goes through `field`, while pack, GST mode and treatment go
 * through `change`. Which inputs show depends on the chosen product, the form's sell setting and
 * the line's GST. The second name in a `field` call follows the same conditions, so it doesn't
 * point at a hidden input, and the last input hands over to `onDone` instead.
 */
import { useDeferredValue } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { FieldMessage } from '@/components/fields/FieldMessage';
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
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ReceiptFormLine } from './receiptLine';
import { lineValue } from './receiptTotals';
import { sellPercent, sellText, type SellSetting } from './sellPrice';
import { PackOnBill } from '../billPhoto/PackOnBill';
import { treatmentOptions } from '../receipts/treatmentTexts';

/**
 * `sellOn` and `sellOff` belong to the whole form, not to the line: a new percentage changes the
 * price shown here as long as the line has no sell price of its own.
 */
export interface ReceiptLineProps extends LineTools<ReceiptFormLine>, SellSetting {
  /**
   * Gets the line's key rather than its position, which can shift. The press changes nothing here;
   * the product shows once it arrives in `line`.
   */
  onChooseProduct: (lineKey: string) => void;
  /** The keyboard's own key was pressed in the last field. */
  onDone: (lineKey: string) => void;
  /**
   * Only passed on to `PackOnBill`; this line's own fields are edited through `field` and
   * `change`.
   */
  lines: FormLines<ReceiptFormLine>;
  /** Adds to the catalogue what the bill names. */
  onAddMedicine: () => void;
}

/** All that a supplier's bill says of one batch. */
export function ReceiptLineFields({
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
  // The permission decides only whether the banner offers to add the medicine, not whether the
  // banner shows. An unclear name gets no such offer either, as one of the products found may be
  // the right one.
  const { can } = useAuth();
  const { colors } = useAppTheme();
  // `treatment` stays in the line while GST comes from the tax master, though its field is hidden
  // then; `requestLine` sends null for it in that mode. `fromBill` matters only until a product is
  // chosen.
  const { product, gstMode, treatment, fromBill } = line;
  // Position 1 gives `rline-0`, so its batch field is `rline-0-batch`. The ids follow the
  // position, not the key: a line that moves gets other ids.
  const id = `rline-${position - 1}`;
  // It follows as soon as the typed digit is on screen.
  const value = useDeferredValue(lineValue(line));
  const unit = product && unitWord(product.baseUnit, true);
  // The same condition as in `problemsOf`, and the two must stay alike, or a missing rate would be
  // reported for an input that isn't shown. With 'invoice' and 'Exempt' it is false: the rate is
  // hidden and the discount becomes the last input.
  const isTaxedByBill = gstMode === 'invoice' && treatment === 'Taxable';
  // Null when the line has its own sell price or the percentage isn't between 0 and 100; the
  // helper then says "optional". With `sellOff` '10' and an empty `sell` it is 10, and the helper
  // names the percentage.
  const percent = line.sell.trim() ? null : sellPercent(sellOff);

  // Also used for pack counts, since `orderedLine` can fill in fractions of a pack. The keyboard
  // checks nothing: the text is judged in `problemsOf`.
  const decimal = { keyboardType: 'decimal-pad' } as const;
  const rupees = { ...decimal, prefix: '₹' } as const;
  // Spread after `field(...)`, so that these props win over any of the same name. 'submit' keeps
  // the input focused when the key is pressed, so the keyboard doesn't close before `onDone` has
  // acted.
  const last = {
    returnKeyType: 'next',
    submitBehavior: 'submit',
    onSubmitEditing: () => onDone(line.key),
  } as const;

  // In the sell price field `value` has to come after the spread of `field`, as it replaces the
  // stored text: with MRP 21 and 10% off it shows 18.90 while `line.sell` is still empty. The
  // value before GST is a dash until there is a product and a readable rate; 10 packs at 14.50
  // less 5 show as 140.
  return (
    <>
      <AppButton
        variant="secondary"
        icon="pill"
        title={t(product ? 'purchasing.receiptForm.changeProduct' : 'purchasing.receiptForm.chooseProduct')}
        accessibilityLabel={
          product ? t('purchasing.receiptForm.changeProductSpoken', { name: product.name }) : undefined
        }
        onPress={() => onChooseProduct(line.key)}
        testID={`${id}-product`}
      />
      {!product && fromBill && (
        <InlineBanner
          tone="warning"
          title={fromBill.isUnclear ? fromBill.name : undefined}
          message={
            fromBill.isUnclear
              ? t('purchasing.billPhoto.severalFound')
              : t('purchasing.billPhoto.lineNew', { name: fromBill.name })
          }
          action={
            !fromBill.isUnclear && can('catalog.manage')
              ? { label: t('purchasing.billPhoto.add'), onPress: onAddMedicine, testID: `${id}-add-medicine` }
              : undefined
          }
          testID={`${id}-new`}
        />
      )}
      {!product && <FieldMessage error={problems.product} />}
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
