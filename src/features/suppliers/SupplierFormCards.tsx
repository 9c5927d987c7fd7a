/*
 * Draws the three cards of a supplier form: business, contact and address. It is wholly
 * controlled, with the draft, the faults and the folding all kept by the caller; edits go out
 * through `change` and `text`, folding through `onOpen`. `BusinessFields` fills the first card and
 * switches between GSTIN and state by the registration flag. The address card shows a state that
 * is derived from the whole draft and cannot be edited there.
 */
import { AppCard } from '@/components/cards/AppCard';
import type { GstState } from '@/components/fields/address';
import { AddressFields } from '@/components/fields/AddressFields';
import { stateOf, stateOptions } from '@/components/fields/addressTexts';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { GSTIN_LENGTH } from '@/format/gstin';
import { digitsOf } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';

import { COMMON_TERMS_DAYS, stateCodeOf, type SupplierFields, type TextField } from './supplier';

/**
 * Field values and faults are keyed differently: `fields` by the form's own names, `faults` by the
 * prefixed ones.
 */
interface SupplierFormCardsProps {
  fields: SupplierFields;
  change: (changes: Partial<SupplierFields>) => void;
  /** Ties a text field to the form; the return key goes on to `next`. */
  text: (name: TextField, next?: TextField) => AppTextInputProps;
  /** By the server's names of the fields, which begin with `prefix`. */
  faults: Readonly<Record<string, string | undefined>>;
  /**
   * Put directly before a field's name, so it has to bring its own dot: "supplier." gives
   * "supplier.stateCode", and an empty prefix gives "stateCode".
   */
  prefix: string;
  states: readonly GstState[];
  /** The parts that are unfolded. */
  open: Record<'contact' | 'address', boolean>;
  /**
   * Gets only the part that was toggled, such as `{ contact: true }`. The caller has to merge it
   * into what it holds, or the other part loses its state.
   */
  onOpen: (part: Partial<SupplierFormCardsProps['open']>) => void;
}

/** All that can be typed of a supplier. */
export function SupplierFormCards({
  fields,
  change,
  text,
  faults,
  prefix,
  states,
  open,
  onOpen,
}: SupplierFormCardsProps) {
  const t = useT();
  // The address is shown with the state from `stateCodeOf(fields)` in place of its own, but an
  // edit writes the draft's `stateCode` back. If the address holds an empty code and "27" is
  // shown, a changed city still leaves the code empty. Storing the shown one instead would freeze
  // a derived value in the draft, where it would no longer follow the GSTIN or the picked state.
  return (
    <>
      <AppCard
        icon="truck-outline"
        title={t('suppliers.form.supplierTitle')}
        subtitle={t('suppliers.form.supplierSubtitle')}
      >
        <BusinessFields
          fields={fields}
          change={change}
          text={text}
          stateFault={faults[`${prefix}stateCode`]}
          states={states}
        />
      </AppCard>
      <AppCard>
        <DisclosureSection
          title={t('suppliers.form.contact')}
          subtitle={t('suppliers.form.contactSubtitle')}
          icon="account-outline"
          expanded={open.contact}
          onToggle={(contact) => onOpen({ contact })}
          testID="supplier-contact"
        >
          <FormGrid>
            <FormGrid.Full>
              <AppTextInput
                {...text('contactPerson', 'phone')}
                label={t('suppliers.form.contactPersonInput')}
              />
            </FormGrid.Full>
            <AppTextInput
              {...text('phone', 'email')}
              label={t('suppliers.form.phoneInput')}
              keyboardType="phone-pad"
            />
            <AppTextInput
              {...text('email')}
              label={t('suppliers.form.emailInput')}
              keyboardType="email-address"
              autoCapitalize="none"
            />
          </FormGrid>
        </DisclosureSection>
      </AppCard>
      <AppCard>
        <DisclosureSection
          title={t('suppliers.form.addressInput')}
          subtitle={t('suppliers.form.addressSubtitle')}
          icon="map-marker-outline"
          expanded={open.address}
          onToggle={(address) => onOpen({ address })}
          testID="supplier-address"
        >
          <AddressFields
            value={{ ...fields.address, stateCode: stateCodeOf(fields) }}
            onChange={(address) => change({ address: { ...address, stateCode: fields.address.stateCode } })}
            states={states}
            errors={faults}
            prefix={`${prefix}address`}
            stateLocked
            stateHelper={t('suppliers.form.stateHelper')}
          />
        </DisclosureSection>
      </AppCard>
    </>
  );
}

/**
 * Picks its props from those of the cards, so the types of the shared ones cannot drift apart.
 */
interface BusinessFieldsProps extends Pick<SupplierFormCardsProps, 'fields' | 'change' | 'text' | 'states'> {
  /**
   * Passed as a single text, already looked up under its prefixed name, so the fields below need
   * not know the prefix.
   */
  stateFault: string | undefined;
}

/** What stands on a supplier's bills: its name, its registration and its terms. */
function BusinessFields({ fields, change, text, stateFault, states }: BusinessFieldsProps) {
  const t = useT();
  // Blanks at the ends count neither for the length shown nor as a started GSTIN; the draft itself
  // is not trimmed.
  const gstin = fields.gstin.trim();
  const stateCode = stateCodeOf(fields);
  // Falls back from the name to the bare code when the list lacks it, and stays empty when there
  // is no code at all. The hint below is chosen by that emptiness.
  const state = states.find(({ code }) => code === stateCode)?.name ?? stateCode;
  // With a state the hint names it; otherwise a field with something typed and a blank one get
  // different texts.
  const gstinHint = state
    ? t('suppliers.form.stateIs', { state })
    : t(gstin ? 'suppliers.form.gstinStarts' : 'suppliers.form.gstinHelp');

  // Switching registration changes only the flag, so a GSTIN typed before is still in the draft
  // when the switch goes back. The name's return key follows the switch, as its target must be on
  // the page. For the payment terms, the later `onChangeText` overrides the one from `text`. The
  // chips compare numbers while the draft holds a string: "15" is turned into 15, a tapped 15 is
  // stored as "15", and an empty field becomes null so that it does not pass for 0, payment on
  // delivery.
  return (
    <FormGrid>
      <FormGrid.Full>
        <AppTextInput
          {...text('name', fields.registered ? 'gstin' : 'drugLicenceNumbers')}
          label={t('suppliers.form.name')}
        />
      </FormGrid.Full>
      <FormGrid.Full>
        <SwitchRow
          label={t('suppliers.form.registered')}
          description={t('suppliers.form.registeredHelp')}
          value={fields.registered}
          onValueChange={(registered) => change({ registered })}
          testID="supplier-registered"
        />
      </FormGrid.Full>
      {fields.registered ? (
        <AppTextInput
          {...text('gstin', 'drugLicenceNumbers')}
          label="GSTIN"
          autoCapitalize="characters"
          maxLength={GSTIN_LENGTH}
          suffix={`${gstin.length}/${GSTIN_LENGTH}`}
          helper={gstinHint}
        />
      ) : (
        <SelectField
          label={t('suppliers.form.state')}
          value={fields.stateCode}
          // An old supplier may sit in a state that is no longer offered.
          valueLabel={stateOf(fields.stateCode, states)}
          options={stateOptions(states)}
          onChange={(code) => change({ stateCode: code })}
          error={stateFault}
          testID="supplier-state"
        />
      )}
      <AppTextInput
        {...text('drugLicenceNumbers', 'paymentTermsDays')}
        label={t('suppliers.form.licencesInput')}
      />
      <FormGrid.Full>
        <AppTextInput
          {...text('paymentTermsDays')}
          label={t('suppliers.form.creditInput')}
          helper={t('suppliers.form.creditHelper')}
          suffix={t('suppliers.form.daysSuffix')}
          keyboardType="number-pad"
          onChangeText={(text) => change({ paymentTermsDays: digitsOf(text) })}
        />
      </FormGrid.Full>
      <FormGrid.Full>
        <ChoiceChips
          label={t('suppliers.form.commonTerms')}
          value={fields.paymentTermsDays === '' ? null : Number(fields.paymentTermsDays)}
          options={COMMON_TERMS_DAYS.map((days) => ({
            value: days,
            label: days ? t('suppliers.form.days', { count: days }) : t('suppliers.form.onDelivery'),
          }))}
          onChange={(days) => change({ paymentTermsDays: String(days) })}
          testID="supplier-terms"
        />
      </FormGrid.Full>
      <FormGrid.Full>
        <AppTextInput {...text('notes')} label={t('suppliers.form.notes')} multiline />
      </FormGrid.Full>
    </FormGrid>
  );
}
