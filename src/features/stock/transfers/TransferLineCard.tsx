/*
 * Edits one line of the transfer form, from the product down to the quantity. The stored line
 * holds what was chosen, and readLine turns it into the batches, places and hint that the fields
 * show. The choices build on each other: the product decides the batches, the batch decides the
 * places, and the place sets the upper limit of the quantity. Each edit goes back through change
 * or field, so the card keeps no state of its own.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { FieldMessage } from '@/components/fields/FieldMessage';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SelectField } from '@/components/fields/SelectField';
import type { LineTools } from '@/components/forms/FormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { formatExpiry } from '@/format/expiry';
import { formatQuantity } from '@/format/money';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { readLine, type TransferFormLine } from './transferFields';
import type { Location } from '../locations/location';
import { locationOption } from '../locations/locationTexts';

interface TransferLineCardProps extends LineTools<TransferFormLine> {
  /** The places of the branch. */
  locations: readonly Location[];
  /**
   * False when the stock goes to another branch. No target place is asked for then, because
   * TransferDetail has it chosen when the stock is received.
   */
  isShelfMove: boolean;
  /**
   * Starts the choice of a product, which StockLines handles; the card itself changes only the
   * batch, the places and the quantity.
   */
  onChooseProduct: () => void;
}

/** One line of the form: which batch moves, from where to where, and how much of it. */
export function TransferLineCard({
  line,
  position,
  isOnly,
  problems,
  field,
  change,
  remove,
  locations,
  isShelfMove,
  onChooseProduct,
}: TransferLineCardProps) {
  const t = useT();
  const { product } = line;
  // The fields test these results and not the stored ids. An error from the last check therefore
  // disappears as soon as its field has a value, without a new check.
  const { batches, batch, places, from, toLocationId, hint } = readLine(line);
  // Positions start at 1 but the test ids at 0, so the first line gives "tline-0" and its quantity
  // field "tline-0-quantity".
  const id = `tline-${position - 1}`;
  const units = product ? unitWord(product.baseUnit, true) : t('stock.form.units');
  // A move needs a source and a different target. With one location the target field is disabled
  // and explains why; with two, the source is filtered out and one option remains.
  const hasOtherShelf = locations.length > 1;
  // Without batches the fields for batch and source are hidden, so a problem with the batch would
  // have no place to show. It appears under the product button instead, where the hint, if there
  // is one, takes its place.
  const hasBatches = batches.length > 0;
  // Undefined until a source is chosen, which also hides the row at the bottom. An empty place
  // still shows the row, because its text "0" is not an empty string.
  const available = from && formatQuantity(from.onHand);

  // Choosing another batch clears the source, since the places on offer belong to the batch.
  // Expired batches can still be picked and are marked as such. The button that takes the whole
  // stock fills in String(from.onHand), say "12.5", and not the formatted text, because the field
  // holds a typed number.
  return (
    <AppCard
      icon="package-variant"
      iconTone="blue"
      title={t('stock.form.line', { n: position })}
      right={
        !isOnly && (
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('stock.form.removeLine', { n: position })}
            onPress={remove}
          />
        )
      }
    >
      <View>
        <AppButton
          variant="secondary"
          icon="pill"
          title={product?.name ?? t('stock.form.chooseProduct')}
          onPress={onChooseProduct}
          testID={`${id}-product`}
        />
        <FieldMessage
          error={
            product ? (!hasBatches && problems.batchId ? (hint ?? problems.batchId) : null) : problems.product
          }
          helper={messageText(hint, t) ?? undefined}
        />
      </View>
      <FormGrid>
        {hasBatches && (
          <SelectField
            label={t('stock.counts.batch')}
            value={batch?.batchId}
            options={batches.map(({ batchId, batchNumber, expiryDate, onHand, status }) => ({
              value: batchId,
              label: t('stock.form.batchOption', {
                batch: batchNumber,
                date: formatExpiry(expiryDate),
                quantity: formatQuantity(onHand),
              }),
              description: status === 'Expired' ? t('stock.expiryStatus.expired') : undefined,
            }))}
            onChange={(batchId) => change({ batchId, fromLocationId: undefined })}
            error={batch ? undefined : problems.batchId}
            testID={`${id}-batch`}
          />
        )}
        {hasBatches && (
          <SelectField
            label={t('stock.transfers.from')}
            value={from?.locationId}
            options={places.map(({ locationId, locationName, onHand }) => ({
              value: locationId,
              label: `${locationName} · ${formatQuantity(onHand)}`,
            }))}
            onChange={(fromLocationId) => change({ fromLocationId })}
            error={from ? undefined : problems.fromLocationId}
            testID={`${id}-from`}
          />
        )}
        {isShelfMove && (
          <FormGrid.Full>
            <SelectField
              label={t('stock.transfers.to')}
              value={toLocationId}
              options={
                hasOtherShelf
                  ? locations.filter((location) => location.id !== from?.locationId).map(locationOption)
                  : []
              }
              onChange={(chosen) => change({ toLocationId: chosen })}
              disabled={!hasOtherShelf}
              helper={hasOtherShelf ? undefined : t('stock.form.noOtherShelf')}
              emptyText={t('stock.form.noShelves')}
              error={toLocationId ? undefined : problems.toLocationId}
              testID={`${id}-to`}
            />
          </FormGrid.Full>
        )}
        <FormGrid.Full>
          <NumberStepper
            decimal
            label={t('stock.form.quantity', { units })}
            max={from?.onHand}
            {...field('quantity')}
            testID={`${id}-quantity`}
          />
        </FormGrid.Full>
      </FormGrid>
      {available && (
        <View style={styles.available}>
          <StatusChip
            tone="info"
            icon="package-variant"
            label={t('stock.form.available', { quantity: available })}
            style={styles.chip}
          />
          <AppButton
            variant="text"
            size="sm"
            title={t('stock.form.all')}
            accessibilityLabel={t('stock.form.moveAll', { quantity: available })}
            onPress={() => change({ quantity: String(from.onHand) })}
          />
        </View>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  available: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
  chip: { alignSelf: 'center' },
});
