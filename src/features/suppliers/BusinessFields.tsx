/*
 * Lays out the part of a supplier form with its name, registration, licences, payment terms and
 * notes. It keeps no state: values come from `fields`, and edits go back through `change` or
 * through the handlers that `text` builds. The registration switch decides whether a GSTIN is
 * typed or a state is picked. Payment terms have two controls, a number field and a row of chips,
 * which write the same string.
 */
import type { GstState } from '@/components/fields/address';
import { stateOf, stateOptions } from '@/components/fields/addressTexts';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SelectField } from '@/components/fields/SelectField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { GSTIN_LENGTH } from '@/format/gstin';
import { digitsOf } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';

import { COMMON_TERMS_DAYS, stateCodeOf, type SupplierFields, type TextField } from './supplier';

interface BusinessFieldsProps {
  fields: SupplierFields;
  change: (changes: Partial<SupplierFields>) => void;
  /** Ties a text field to the form; the return key goes on to `next`. */
  text: (name: TextField, next?: TextField) => AppTextInputProps;
  /**
   * Shown under the state picker alone, so it is not seen while the supplier is registered.
   */
  stateFault: string | undefined;
  states: readonly GstState[];
}

/** The name, registration and terms of a supplier. */
export function BusinessFields({ fields, change, text, stateFault, states }: BusinessFieldsProps) {
  const t = useT();
  // Trimmed for the counter and the hint only; the draft keeps what was typed. With "27 " in the
  // field the counter starts at 2, not 3.
  const gstin = fields.gstin.trim();
  const stateCode = stateCodeOf(fields);
  // A code that is not in the list stands in for its own name, so the hint can still say
  // something. Without a code the result is empty, and the hint falls back to one of the two
  // general texts.
  const state = states.find(({ code }) => code === stateCode)?.name ?? stateCode;
  // A known state wins; failing that, the text depends on whether something besides blanks has
  // been typed.
  const gstinHint = state
    ? t('suppliers.form.stateIs', { state: localizeWord('stateName', state) })
    : t(gstin ? 'suppliers.form.gstinStarts' : 'suppliers.form.gstinHelp');

  // The order of props matters for the payment terms: `onChangeText` follows the spread of `text`,
  // so it replaces the plain handler and lets only `digitsOf` the typed text into the draft. An
  // empty string has to become null for the chips, since `Number('')` is 0 and 0 is the choice
  // labelled as payment on delivery; "30" becomes 30. The name's return key skips the GSTIN while
  // that field is not rendered.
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
          codeLength={GSTIN_LENGTH}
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
