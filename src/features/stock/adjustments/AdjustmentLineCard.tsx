/*
 * Draws one line of the correction form as a card, either folded to a summary or open for editing.
 * The line's input belongs to the caller: readLine turns it, together with the form's setting,
 * into the values that count now, and edits go back as partial changes. An open card renders
 * LineFields for the product, location, batch and quantity. That in turn calls newBatchFields for
 * the printed details when the stock goes into a new batch.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ExpiryField } from '@/components/fields/ExpiryField';
import { FieldMessage } from '@/components/fields/FieldMessage';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import type { LineTools } from '@/components/forms/FormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { defaultPack } from '@/features/catalog/products/pack';
import { describePack, unitWord } from '@/features/catalog/products/unitTexts';
import { formatExpiry } from '@/format/expiry';
import { parseDecimal } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import { reasonMeta } from './adjustment';
import { readLine, type AdjustmentFormLine, type LineSetting } from './adjustmentFields';
import { inPacks } from './adjustmentTexts';
import { QuantityChange } from './QuantityChange';
import { locationOption } from '../locations/locationTexts';

interface AdjustmentLineCardProps extends LineTools<AdjustmentFormLine> {
  /**
   * Carries the reason and the locations to choose from. Each reader of a line passes it to
   * readLine next to the line itself.
   */
  setting: LineSetting;
  onChooseProduct: () => void;
  /** The keyboard's own key was pressed in the last field. */
  onDone: () => void;
}

/** One line of the form: which batch of which product, where it lies, and how much of it. */
export function AdjustmentLineCard({ setting, onChooseProduct, onDone, ...tools }: AdjustmentLineCardProps) {
  const t = useT();
  // The rest of the props is kept whole as tools, because LineFields needs it too. The three props
  // taken out in the signature are therefore handed on by name.
  const { line, position, isOnly, isFolded, remove, fold } = tools;
  // Taken from readLine and not from line.direction, since the user is asked for a direction only
  // when the reason itself has none (0). The sign picks the icon and its tone, and it signs the
  // folded quantity: -1 with "12" typed gives -12.
  const { sign } = readLine(line, setting);
  // Until a product is chosen there is no base unit to name, so a general word stands in.
  const units = line.product ? unitWord(line.product.baseUnit, true) : t('stock.form.units');

  // Folded, the product's name is the title and the position moves to the subtitle; open, the
  // position is the title. The only line has no remove button, so the form can't lose its last
  // line from here. The button that folds a line appears only once a product is chosen, while a
  // folded line can be opened whether it has one or not.
  return (
    <AppCard
      icon={sign > 0 ? 'package-variant-plus' : 'package-variant-remove'}
      iconTone={sign > 0 ? 'green' : 'rose'}
      title={
        isFolded ? (line.product?.name ?? t('stock.adjust.noProduct')) : t('stock.form.line', { n: position })
      }
      subtitle={isFolded ? t('stock.adjust.lineSummary', { n: position, units }) : undefined}
      right={
        !isOnly && (
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('stock.form.removeLine', { n: position })}
            onPress={remove}
          />
        )
      }
      actions={
        isFolded ? (
          <>
            <QuantityChange quantity={sign * Number(line.quantity)} unit={units} />
            <AppButton
              variant="text"
              size="sm"
              title={t('stock.adjust.edit')}
              accessibilityLabel={t('stock.adjust.editLine', { n: position })}
              onPress={() => fold(false)}
            />
          </>
        ) : (
          line.product && (
            <AppButton
              variant="text"
              size="sm"
              title={t('common.actions.done')}
              accessibilityLabel={t('stock.adjust.doneLine', { n: position })}
              onPress={() => fold(true)}
            />
          )
        )
      }
    >
      {!isFolded && (
        <LineFields
          {...tools}
          setting={setting}
          units={units}
          onChooseProduct={onChooseProduct}
          onDone={onDone}
        />
      )}
    </AppCard>
  );
}

/**
 * The inputs of an open line. The location and batch fields show what readLine returns, not what
 * is stored on the line, so a stored choice that no longer counts appears as unchosen.
 */
function LineFields({
  line,
  position,
  problems,
  field,
  change,
  setting,
  units,
  onChooseProduct,
  onDone,
}: AdjustmentLineCardProps & { units: string }) {
  const t = useT();
  const { product } = line;
  // A batch list of null means that the stock failed to load, which the batch field's helper tells
  // the user. Here null and a list that isn't there yet both become an empty list, which also
  // hides the choice between an existing and a new batch.
  const batches = line.batches ?? [];
  const { sign, isNewBatch, locationId, batchId, packs } = readLine(line, setting);
  // Positions count from 1 and test ids from 0: the line at position 1 has the id line-0, and its
  // quantity field line-0-quantity.
  const id = `line-${position - 1}`;
  // May be missing, in which case the quantity field gets no helper that converts the number into
  // packs.
  const pack = defaultPack(packs);
  // Takes the value as stored on the line, not the one from readLine, because only the stored one
  // shows that a prefilled choice has gone stale. A value of undefined means that nothing was
  // chosen, and gives no hint.
  const isGone = (chosen: string | undefined) => (chosen === '' ? t('stock.adjust.stalePrefill') : undefined);

  // The errors for location and batch are passed on only while there is no value, so they vanish
  // as soon as the user chooses, without a new check of the form. An expired batch stays in the
  // options and is marked as such. In the quantity field the props after the spread win over those
  // from field, so the keyboard's key calls onDone. Its helper counts text that can't be parsed as
  // 0.
  return (
    <>
      <AppButton
        variant="secondary"
        icon="pill"
        title={product?.name ?? t('stock.form.chooseProduct')}
        onPress={onChooseProduct}
        testID={`${id}-product`}
      />
      {!product && <FieldMessage error={problems.product} />}
      <FormGrid>
        {/* A field with its label above doesn't stand in line with one that has it inside. */}
        {reasonMeta(setting.reason).direction === 0 && (
          <FormGrid.Full>
            <SegmentedField
              label={t('stock.adjust.change')}
              options={[
                { value: 1, label: t('stock.adjust.add') },
                { value: -1, label: t('stock.adjust.remove') },
              ]}
              value={line.direction}
              onChange={(direction) => change({ direction: direction as 1 | -1 })}
            />
          </FormGrid.Full>
        )}
        {sign > 0 && batches.length > 0 && (
          <FormGrid.Full>
            <SegmentedField
              label={t('stock.counts.batch')}
              options={[
                { value: false, label: t('stock.adjust.existing') },
                { value: true, label: t('stock.adjust.newBatch') },
              ]}
              value={isNewBatch}
              onChange={(isNew) => change({ isNewBatch: isNew })}
            />
          </FormGrid.Full>
        )}
        <SelectField
          label={t('stock.counts.location')}
          value={locationId}
          options={setting.locations.map(locationOption)}
          onChange={(chosen) => change({ locationId: chosen })}
          error={locationId ? undefined : problems.locationId}
          helper={isGone(line.locationId)}
          testID={`${id}-location`}
        />
        {isNewBatch ? (
          newBatchFields({ t, line, id, field, change, setting })
        ) : (
          <SelectField
            label={t('stock.counts.batch')}
            value={batchId}
            options={batches.map(({ id: value, batchNumber: batch, expiryDate, status }) => ({
              value,
              label: t('stock.counts.batchOption', { batch, date: formatExpiry(expiryDate) }),
              description: status === 'Expired' ? t('stock.expiryStatus.expired') : undefined,
            }))}
            onChange={(chosen) => change({ batchId: chosen })}
            error={batchId ? undefined : problems.batchId}
            helper={line.batches === null ? t('stock.form.stockLoadFailed') : isGone(line.batchId)}
            emptyText={product ? undefined : t('stock.form.chooseProduct')}
            testID={`${id}-batch`}
          />
        )}
        <FormGrid.Full>
          <NumberStepper
            decimal
            label={t('stock.form.quantity', { units })}
            {...field('quantity')}
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={onDone}
            helper={pack && inPacks(parseDecimal(line.quantity) ?? 0, pack, product?.baseUnit)}
            testID={`${id}-quantity`}
          />
        </FormGrid.Full>
      </FormGrid>
    </>
  );
}

interface NewBatch extends Pick<AdjustmentLineCardProps, 'line' | 'field' | 'change' | 'setting'> {
  id: string;
  /**
   * Handed in because newBatchFields is a plain function that LineFields calls only for a new
   * batch. Calling useT inside it would change the order of the hooks in LineFields from one
   * render to the next.
   */
  t: Translate;
}

/** What is printed on the pack. No component: the grid gives a place only to each field that it is handed itself. */
function newBatchFields({ t, line, id, field, change, setting }: NewBatch) {
  const { packs, mrpPackId } = readLine(line, setting);
  // The second name is set only when there are two packs or more. With one pack, the helper under
  // the MRP says which pack the price is for; with several, the select at the end asks for it.
  // With none, neither appears.
  const [pack, another] = packs;
  // Each call of field names its own input first and then the one that follows: batch number,
  // expiry, MRP, and last the quantity, which LineFields renders. A field put in between has to be
  // worked into this chain.
  return (
    <>
      <AppTextInput
        label={t('stock.adjust.batchNumber')}
        autoCapitalize="characters"
        autoCorrect={false}
        {...field('batchNumber', 'expiry')}
        testID={`${id}-batch-number`}
      />
      <ExpiryField
        label={t('stock.adjust.expiry')}
        helper={t('stock.adjust.expiryHelp')}
        {...field('expiry', 'mrp')}
        testID={`${id}-expiry`}
      />
      <AppTextInput
        label="MRP"
        helper={
          pack && !another
            ? t('catalog.form.openingMrp', { pack: localizeWord('packName', pack.name) })
            : undefined
        }
        prefix="₹"
        keyboardType="decimal-pad"
        {...field('mrp', 'quantity')}
        testID={`${id}-mrp`}
      />
      {packs.length > 1 && (
        <SelectField
          label={t('stock.adjust.mrpOn')}
          value={mrpPackId}
          options={packs.map((pack) => ({
            value: pack.id,
            label: describePack(pack, line.product?.baseUnit),
          }))}
          onChange={(chosen) => change({ mrpPackId: chosen })}
        />
      )}
    </>
  );
}
