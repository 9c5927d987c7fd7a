/*
 * Holds the draft of a supplier, checks it and sends it, for a new record as well as an existing
 * one. What is typed goes through `change` into the draft; `submit` checks the fields, sends them
 * through `save.run`, and only after success lets the page go and calls `onSaved`. Faults come
 * from two sources, the form's own check and the server's answer in `save.error`, and both can
 * unfold the section they belong to. While changes are unsaved, the leave guard and the list
 * beside the form are told.
 */
import { useEffect, useEffectEvent, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { isBlankAddress, type GstState } from '@/components/fields/address';
import { AddressFields } from '@/components/fields/AddressFields';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard, type GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { FormGrid } from '@/components/layout/FormGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import type { ScreenQuery } from '@/data/useScreenData';
import { messageTexts } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { BusinessFields } from './BusinessFields';
import {
  createSupplier,
  faultsOf,
  fieldsOf,
  inputOf,
  nameOfNew,
  saveSupplier,
  stateCodeOf,
  TEXT_FIELDS,
  type Supplier,
  type SupplierPrefill,
  type TextField,
} from './supplier';

interface SupplierFormProps {
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  supplier: Supplier | null;
  /** What is known of a new one already. */
  prefill: SupplierPrefill | null;
  states: readonly GstState[];
  navigation: GuardedNavigation;
  /** Gets a new supplier. */
  onSaved: (added?: Supplier) => void;
  /** Where there is no way back from the form but this one. */
  onCancel?: () => void;
  onUnsavedChange?: (isUnsaved: boolean) => void;
}

/** Adds a supplier, or changes one. */
export function SupplierForm({
  query,
  supplier,
  prefill,
  states,
  navigation,
  onSaved,
  onCancel,
  onUnsavedChange,
}: SupplierFormProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  // The draft is filled by `fieldsOf`, with the prefill at hand for a new supplier. `base` later
  // decides in `submit` between adding and changing.
  const { base, fields, isChanged, change, save } = useDraft(
    supplier,
    (loaded) => fieldsOf(loaded, prefill),
    {
      reload: query.reload,
      maybeSaved: t('suppliers.form.maybeSaved'),
      about: supplier ? undefined : nameOfNew,
      secondOne: 'mistaken',
    },
  );
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  useUnsavedReport(isChanged, onUnsavedChange);

  // The server's fault names for an existing supplier are looked for under "supplier.", those for
  // a new one without it. The form's own faults carry no prefix, which is why `submit` compares
  // bare names.
  const prefix = supplier ? 'supplier.' : '';
  /** From the first press on Save; then each message goes with what was wrong. */
  const [isChecked, setIsChecked] = useState(false);
  // Worked out on each render from the present fields, so a message goes as soon as its field is
  // put right. It is held back from the fields until the first press on Save.
  const own = messageTexts(faultsOf(fields), t);
  const { faults, faultOf, field, focus } = useFieldFaults(
    save.error,
    TEXT_FIELDS,
    prefix,
    isChecked ? own : undefined,
  );
  /** A part in which nothing stands is folded away. */
  const [open, setOpen] = useState({
    contact: Boolean(fields.contactPerson || fields.phone || fields.email),
    address: !isBlankAddress(fields.address),
    error: save.error,
  });
  // Runs during rendering, once for each new error: storing the error in the same state makes the
  // next pass equal and stops the loop. Sections are only opened here, never folded, and as the
  // same error does not count twice, the user can fold one again afterwards.
  if (open.error !== save.error) {
    // For an existing supplier a name such as "supplier.address.pinCode" matches, for a new one
    // "address.pinCode".
    const isAddressWrong = Object.keys(faults).some((name) => name.startsWith(`${prefix}address`));
    setOpen({
      contact: open.contact || Boolean(faultOf('phone') || faultOf('email')),
      address: open.address || isAddressWrong,
      error: save.error,
    });
  }

  const submit = async () => {
    // Comes before the check, so that the messages appear even when nothing is sent.
    setIsChecked(true);
    const atFault = Object.keys(own);
    if (atFault.length > 0) {
      // Unfolds the sections with a fault, as a message in a folded one would go unnoticed.
      // Sections already open stay open.
      setOpen({
        ...open,
        contact: open.contact || atFault.some((name) => name === 'phone' || name === 'email'),
        address: open.address || atFault.some((name) => name.startsWith('address')),
      });
      // The first faulty field in the order of `TEXT_FIELDS` gets the focus. If only the address
      // is at fault, none is found and `focus` receives undefined.
      return focus(TEXT_FIELDS.find((name) => own[name]));
    }
    const input = inputOf(fields);
    // Gives the created supplier, or `true` for a changed one, so that any success is truthy and
    // can be told from a run that yielded nothing.
    const saved = await save.run<Supplier | true>(async (key) => {
      if (!base) return createSupplier(api, input, key);
      await saveSupplier(api, base, input);
      // Waited for inside the run, so the page has been reloaded before `onSaved` brings the facts
      // back.
      await query.reload();
      return true;
    });
    // Without a result the form stays as it is, with the typed fields kept; messages are drawn
    // from `save.error`.
    if (!saved) return;
    show(t(base ? 'suppliers.form.saved' : 'suppliers.form.added'));
    // Must come before `onSaved`, which may close the page: the guard would otherwise still see a
    // changed draft and ask.
    allowLeave();
    onSaved(saved === true ? undefined : saved);
  };

  // Bundles what a text field needs to be spread into it. Props written after the spread win, and
  // the payment terms rely on that to filter their input.
  const text = (name: TextField, next?: TextField) => ({
    ...field(name, next),
    value: fields[name],
    onChangeText: (typed: string) => change({ [name]: typed }),
    testID: `supplier-${name}`,
  });

  // An existing supplier can be saved only once something has changed, while a new one can always
  // be sent off, so that pressing Save on an empty form runs the check. In the address the state
  // is locked and shown from `stateCodeOf`; `onChange` puts the draft's own `stateCode` back, so
  // the shown one never gets into the address by way of another edit. Without the permission to
  // manage there is no footer, and so no Save.
  return (
    <DataScreen
      testID="supplier-form"
      query={query}
      maxWidth="form"
      footer={
        can('suppliers.manage') && (
          <StickyActionBar>
            {onCancel && (
              <AppButton
                variant="secondary"
                title={t('suppliers.form.cancel')}
                disabled={save.busy}
                onPress={onCancel}
                testID="supplier-cancel"
              />
            )}
            <AppButton
              large
              title={t(supplier ? 'suppliers.form.save' : 'suppliers.form.addTitle')}
              loading={save.busy}
              disabled={supplier !== null && !isChanged}
              onPress={() => void submit()}
              testID="supplier-save"
            />
          </StickyActionBar>
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(save.error)} />
          <AppCard
            icon="truck-outline"
            title={t('suppliers.form.supplierTitle')}
            subtitle={t('suppliers.form.supplierSubtitle')}
          >
            <BusinessFields
              fields={fields}
              change={change}
              text={text}
              stateFault={faultOf('stateCode')}
              states={states}
            />
          </AppCard>
          <AppCard>
            <DisclosureSection
              title={t('suppliers.form.contact')}
              subtitle={t('suppliers.form.contactSubtitle')}
              icon="account-outline"
              expanded={open.contact}
              onToggle={(contact) => setOpen({ ...open, contact })}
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
              onToggle={(address) => setOpen({ ...open, address })}
              testID="supplier-address"
            >
              <AddressFields
                value={{ ...fields.address, stateCode: stateCodeOf(fields) }}
                onChange={(address) =>
                  change({ address: { ...address, stateCode: fields.address.stateCode } })
                }
                states={states}
                errors={faults}
                prefix={`${prefix}address`}
                stateLocked
                stateHelper={t('suppliers.form.stateHelper')}
              />
            </DisclosureSection>
          </AppCard>
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}

/** Tells the list beside the form whether something would be lost with it. */
function useUnsavedReport(isUnsaved: boolean, onChange?: (isUnsaved: boolean) => void): void {
  // Reads the latest callback without making it a dependency; a caller that passes a new function
  // on each render does not set off the effect again.
  const report = useEffectEvent((value: boolean) => onChange?.(value));
  useEffect(() => {
    report(isUnsaved);
    // Runs on unmounting, so the list is not left believing in unsaved changes of a form that is
    // gone. It also runs before each new value: going from false to true reports false, then true.
    return () => report(false);
  }, [isUnsaved]);
}
