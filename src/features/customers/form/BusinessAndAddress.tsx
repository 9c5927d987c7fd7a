/*
 * Draws two cards of the customer form: the business switch with its GSTIN, and the address. The
 * parent owns the fields, and edits go up to it through change; kept here is just whether the
 * address was opened, along with the last error seen. The state code is worked out anew on each
 * render and feeds both the chip and the address fields, which are locked to it for a business.
 */
import { useState } from 'react';

import { fieldErrors } from '@/api/formErrors';
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import type { GstState } from '@/components/fields/address';
import { AddressFields } from '@/components/fields/AddressFields';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { GSTIN_LENGTH } from '@/format/gstin';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';

import { inputOf, isGstinWrong, needsAddress, stateCodeOf, type CustomerFields } from './customerFields';

interface BusinessAndAddressProps {
  fields: CustomerFields;
  /**
   * Takes just the fields that differ; an address is passed as a whole.
   */
  change: (changes: Partial<CustomerFields>) => void;
  gstinField: AppTextInputProps;
  /** The customer's address was known before. */
  hadAddress: boolean;
  states: readonly GstState[];
  /** Why the last save failed. */
  error: Error | null;
  /** Where the server finds the customer's fields. */
  prefix: string;
}

/** Whether the customer is a business, which is taxed in the state of its GSTIN, and where the customer lives. */
export function BusinessAndAddress({
  fields,
  change,
  gstinField,
  hadAddress,
  states,
  error,
  prefix,
}: BusinessAndAddressProps) {
  const t = useT();
  const { isBusiness } = fields;
  const gstin = fields.gstin.trim();
  const stateCode = stateCodeOf(fields);
  // A code that is not among the states is shown as it stands, and an empty one leaves the chip
  // out.
  const state = states.find(({ code }) => code === stateCode)?.name ?? stateCode;
  // The count helps while typing: it shows at 14 of 15 characters, but not for an empty or a full
  // GSTIN.
  const isShort = gstin !== '' && gstin.length < GSTIN_LENGTH;

  const faults = fieldErrors(error);
  const [opened, setOpened] = useState({ isOpen: false, error });
  // React renders again at once when state is set during a render. The new error is stored in the
  // same call, so the comparison fails the next time and this can't loop.
  if (opened.error !== error) {
    // What is at fault must be seen.
    const isAtFault = Object.keys(faults).some((name) => name.startsWith(`${prefix}address.`));
    // An open card stays open when the error changes or goes. A closed one opens for a fault such
    // as "customer.address.pinCode", where the prefix is "customer.".
    setOpened({ isOpen: opened.isOpen || isAtFault, error });
  }
  // Asks about the input that would be sent, not about the raw fields.
  const isNeeded = needsAddress(inputOf(fields));
  // While this holds there is no button to hide the address, so one that is needed or was known
  // stays in view.
  const isAlwaysOpen = isNeeded || hadAddress;

  return (
    <>
      <AppCard title={t('customers.form.business')} icon="domain" iconTone="blue">
        <SwitchRow
          label={t('customers.form.businessSwitch')}
          description={t('customers.form.businessBody')}
          value={isBusiness}
          onValueChange={(value) => change({ isBusiness: value })}
          testID="customer-business"
        />
        {isBusiness && (
          <AppTextInput
            {...gstinField}
            label="GSTIN"
            onChangeText={(typed) => change({ gstin: typed.toUpperCase() })}
            autoCapitalize="characters"
            codeLength={GSTIN_LENGTH}
            helper={isShort ? t('customers.form.gstinCount', { length: gstin.length }) : undefined}
            error={gstinField.error ?? (isGstinWrong(gstin) ? t('customers.form.gstinInvalid') : undefined)}
          />
        )}
        {isBusiness && state !== '' && (
          <StatusChip
            tone="info"
            icon="map-marker-outline"
            label={t('customers.form.state', { name: localizeWord('stateName', state) })}
          />
        )}
      </AppCard>
      <AppCard
        title={t(isNeeded ? 'customers.form.address' : 'customers.form.addressOptional')}
        icon="map-marker-outline"
        iconTone="teal"
        headerAction={
          isAlwaysOpen
            ? undefined
            : {
                label: t(opened.isOpen ? 'customers.form.hide' : 'customers.form.addAddress'),
                // Keeps the stored error, so that a card closed by hand isn't opened again by the
                // same fault.
                onPress: () => setOpened({ ...opened, isOpen: !opened.isOpen }),
                testID: 'customer-add-address',
              }
        }
      >
        {(isAlwaysOpen || opened.isOpen) && (
          <AddressFields
            value={{ ...fields.address, stateCode }}
            onChange={(address) => change({ address })}
            states={states}
            errors={faults}
            prefix={`${prefix}address`}
            stateLocked={isBusiness}
            stateHelper={t('customers.form.stateFromGstin')}
          />
        )}
      </AppCard>
    </>
  );
}
