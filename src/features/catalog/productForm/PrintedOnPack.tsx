/*
 * Draws the card for what can be read off a pack, from the name down to the notes, without holding
 * any of those values itself. Each input reads from fields and reports changes through change, so
 * the draft stays with the caller, while errors arrive keyed by names such as product.name. Local
 * state covers two things: whether the extra details are unfolded, and the dialog that adds a
 * manufacturer. A manufacturer added there is stored through the API first, then handed to the
 * caller's list, and then selected in the draft.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { FormPart } from './productFields';
import { discountError } from '../products/discountError';
import { DOSAGE_FORM_ICONS, dosageFormOptions } from '../products/dosageForms';
import { addManufacturer, type Manufacturer } from '../products/manufacturer';
import { LONGEST_SHELF_CODE } from '../products/product';

interface PrintedOnPackProps extends FormPart {
  /**
   * Fills the manufacturer choices; the draft keeps the id, and the name is only the label.
   */
  makers: Manufacturer[];
  reloadMakers: () => Promise<unknown>;
  /**
   * Runs after the manufacturer is stored and before it is selected, so that the caller can extend
   * makers and the chosen id has an option to match.
   */
  onMakerAdded: (maker: Manufacturer) => void;
  /** A product that exists has more to look at, and no first pack to go on to. */
  isNew: boolean;
}

/**
 * Error names of the fields in the folding section. A field added to that section needs its name
 * here, or its message could stay hidden while the section is closed.
 */
const MORE = ['product.genericName', 'product.composition', 'product.notes'];

/** The fields of a product that can be copied from its strip or box. */
export function PrintedOnPack({
  fields,
  change,
  errors,
  inputs,
  makers,
  reloadMakers,
  onMakerAdded,
  isNew,
}: PrintedOnPackProps) {
  const t = useT();
  const { api } = useAuth();
  // Only the starting value: a new product begins folded, an existing one unfolded. A later change
  // of isNew doesn't reach this state.
  const [isUnfolded, setIsUnfolded] = useState(!isNew);
  // Open flag and name share one state, so the dialog opens already holding what was typed in the
  // manufacturer field.
  const [newMaker, setNewMaker] = useState<{ isOpen: boolean; name: string }>({ isOpen: false, name: '' });
  // A fault in a folded field forces the section open, whatever the user chose: with isUnfolded
  // false and an error at product.notes this is true, and once the error goes isUnfolded decides
  // again. It also picks what follows the name input: genericName when unfolded, otherwise
  // packName for a new product and nothing for an edited one, which has no pack inputs.
  const showsMore = isUnfolded || MORE.some((field) => errors[field]);
  // First option of both selects, so that a dosage form or manufacturer can be taken back.
  const notSet = { value: '' as const, label: t('catalog.form.notSet') };

  return (
    <AppCard title={t('catalog.form.packCardTitle')} subtitle={t('catalog.form.packCardSubtitle')}>
      <FormGrid>
        <FormGrid.Full>
          <AppTextInput
            {...inputs.field('name', showsMore ? 'genericName' : isNew ? 'packName' : undefined)}
            label={t('catalog.form.name')}
            helper={t('catalog.form.nameHelper')}
            value={fields.name}
            onChangeText={(name) => change({ name })}
            autoCapitalize="words"
            error={errors['product.name']}
            testID="product-name"
          />
        </FormGrid.Full>
        <SelectField
          label={t('catalog.form.dosageForm')}
          icon={fields.dosageForm ? DOSAGE_FORM_ICONS[fields.dosageForm] : undefined}
          value={fields.dosageForm}
          options={[notSet, ...dosageFormOptions(t)]}
          onChange={(dosageForm) => change({ dosageForm })}
          testID="product-dosage-form"
        />
        <SelectField
          label={t('catalog.form.manufacturer')}
          helper={t('catalog.form.manufacturerHelper')}
          value={fields.manufacturerId}
          options={[notSet, ...makers.map(({ id, name }) => ({ value: id, label: name }))]}
          onChange={(manufacturerId) => change({ manufacturerId })}
          onCreate={{
            label: (name) => t('catalog.form.addTyped', { name }),
            // The typed text only opens the dialog; nothing is stored until that is confirmed.
            onPress: (name) => setNewMaker({ isOpen: true, name }),
          }}
          testID="product-maker"
        />
        <AppTextInput
          label={t('catalog.form.shelfCode')}
          helper={t('catalog.form.shelfCodeHelper')}
          value={fields.shelfCode}
          onChangeText={(shelfCode) => change({ shelfCode })}
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={LONGEST_SHELF_CODE}
          error={errors['product.shelfCode']}
          testID="product-shelf"
        />
        <AppTextInput
          {...inputs.field('defaultDiscount')}
          label={t('catalog.form.defaultDiscount')}
          helper={t('catalog.form.defaultDiscountHelper')}
          value={fields.defaultDiscount}
          onChangeText={(defaultDiscount) => change({ defaultDiscount })}
          keyboardType="decimal-pad"
          suffix="%"
          error={
            discountError(fields.defaultDiscount) ??
            errors['product.defaultDiscountPercent'] ??
            errors['product.defaultDiscount']
          }
          testID="product-discount"
        />
        <FormGrid.Full>
          <DisclosureSection
            title={t('catalog.form.moreTitle')}
            subtitle={t('catalog.form.moreSubtitle')}
            expanded={showsMore}
            onToggle={setIsUnfolded}
            testID="product-more-details"
          >
            <AppTextInput
              {...inputs.field('genericName', 'composition')}
              label={t('catalog.form.genericName')}
              value={fields.genericName}
              onChangeText={(genericName) => change({ genericName })}
              autoCapitalize="words"
              error={errors['product.genericName']}
              testID="product-generic-name"
            />
            <AppTextInput
              {...inputs.field('composition')}
              multiline
              label={t('catalog.form.composition')}
              helper={t('catalog.form.compositionHelper')}
              value={fields.composition}
              onChangeText={(composition) => change({ composition })}
              error={errors['product.composition']}
            />
            <AppTextInput
              {...inputs.field('notes')}
              multiline
              label={t('catalog.form.notes')}
              value={fields.notes}
              onChangeText={(notes) => change({ notes })}
              error={errors['product.notes']}
            />
          </DisclosureSection>
        </FormGrid.Full>
      </FormGrid>

      <FieldsDialog
        visible={newMaker.isOpen}
        title={t('catalog.form.newMaker')}
        fields={[{ key: 'name', label: t('catalog.form.makerName'), autoCapitalize: 'words' }]}
        initial={{ name: newMaker.name }}
        confirmLabel={t('catalog.form.add')}
        reload={reloadMakers}
        onConfirm={async ({ name = '' }) => {
          // The steps below need the stored manufacturer's id. If this call throws, none of them
          // runs, so the dialog isn't closed and the selection doesn't change.
          const maker = await addManufacturer(api, name.trim());
          onMakerAdded(maker);
          change({ manufacturerId: maker.id });
          // Closing comes last, so the dialog stays up while the request runs.
          setNewMaker({ isOpen: false, name: '' });
        }}
        onDismiss={() => setNewMaker({ isOpen: false, name: '' })}
        testID="new-maker"
      />
    </AppCard>
  );
}
