/*
 * Adds or edits a customer on one form. The outer component loads the states and, given an id, the
 * customer; it also sets the title and decides where a save leads. The inner one is drawn once
 * that data is there and keeps the draft: typing changes it, and a save turns it into an input
 * that is sent as an update or a creation. The answer goes back up through onSaved, after the
 * leave guard has been lifted.
 */
import { CommonActions } from '@react-navigation/native';
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { fetchGstStates, type GstState } from '@/components/fields/address';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard, type GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { FormGrid } from '@/components/layout/FormGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { formatInr } from '@/format/money';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { BusinessAndAddress } from './BusinessAndAddress';
import {
  fieldsOf,
  inputOf,
  isLimitWrong,
  mobileProblem,
  mobileProblemSoFar,
  nameOfNew,
  type NewCustomer,
} from './customerFields';
import { createCustomer, fetchCustomer, updateCustomer, type Customer } from '../customer';

/** Adds a customer, or edits one. */
export function CustomerFormScreen({ navigation, route }: ScreenProps<'CustomerForm'>) {
  const t = useT();
  const { api } = useAuth();
  // What remains beside id and fromSplit is what a new customer starts with, such as { name:
  // 'Ravi' }.
  const { id, fromSplit, ...begun } = route.params ?? {};
  const form = useScreenData(async () => {
    // Without an id there is nobody to fetch, and null stands for a new customer from here on.
    const [customer, states] = await Promise.all([id ? fetchCustomer(api, id) : null, fetchGstStates(api)]);
    return { customer, states };
  }, [id]);

  // The name is missing until the data is there, so an edit begins with a general title.
  const name = form.data?.customer?.name;
  const editTitle = name ? t('customers.form.editTitle', { name }) : t('customers.form.editCustomer');
  useHeaderTitle(navigation, id ? editTitle : t('customers.form.newCustomer'));

  /** An edited customer's page stands below the form already. */
  const showSaved = (saved: Customer) => {
    // Only a new customer added without fromSplit leads on to CustomerDetail; otherwise the form
    // is left without naming a next page.
    if (!id && !fromSplit) return leaveForm({ navigation, route }, 'CustomerDetail', { id: saved.id });
    // Takes the topmost list, should several be open.
    const list = navigation.getState().routes.findLast((open) => open.name === 'Customers');
    if (fromSplit && list) {
      // The source aims the params at the list; without it they would be set on the form, which is
      // the screen in front.
      navigation.dispatch({ ...CommonActions.setParams({ selectId: saved.id }), source: list.key });
    }
    leaveForm({ navigation, route });
  };

  // The form must not mount before this, because its draft starts from the loaded customer.
  if (!form.data) return <DataScreen query={form} skeleton="form" maxWidth="form" />;
  return (
    <CustomerForm query={form} loaded={form.data} begun={begun} navigation={navigation} onSaved={showSaved} />
  );
}

interface CustomerFormProps {
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  loaded: { customer: Customer | null; states: readonly GstState[] };
  /** What is already known of a new customer. */
  begun: Partial<NewCustomer>;
  navigation: GuardedNavigation;
  onSaved: (customer: Customer) => void;
}

/**
 * These show their faults at their own inputs; those of the address are picked out in
 * BusinessAndAddress.
 */
const TEXT_FIELDS = ['name', 'mobile', 'email', 'creditLimit', 'gstin'] as const;

/** A new customer, or changes to one that is known. */
function CustomerForm({ query, loaded, begun, navigation, onSaved }: CustomerFormProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // The draft stands on base, the known customer, which is null for a new one. It decides below
  // between update and creation, and with that the prefix, the notes and the texts.
  const { base, fields, isChanged, change, save } = useDraft(
    loaded.customer,
    (known) => fieldsOf(known, begun),
    {
      reload: query.reload,
      maybeSaved: t('customers.form.maybeSaved'),
      about: loaded.customer ? undefined : nameOfNew,
      secondOne: 'mistaken',
    },
  );
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged, {
    message: t('customers.form.unsaved'),
  });
  // Until the first try to save, a wrong limit is not mentioned and the mobile number is judged
  // only as far as it has been typed.
  const [hasTried, setHasTried] = useState(false);

  // An update wraps the fields as { customer, version }, so the server calls a fault
  // "customer.name"; after a creation it is plain "name".
  const prefix = base ? 'customer.' : '';
  const { field } = useFieldFaults(save.error, TEXT_FIELDS, prefix);
  const text = (name: (typeof TEXT_FIELDS)[number], next?: (typeof TEXT_FIELDS)[number]) => ({
    ...field(name, next),
    value: fields[name],
    // Changes the one named field and leaves the others. For the GSTIN, BusinessAndAddress puts
    // its own handler over this one to get capitals.
    onChangeText: (typed: string) => change({ [name]: typed }),
    testID: `customer-${name}`,
  });

  const submit = async () => {
    setHasTried(true);
    // Comes after hasTried is set, so that the limit gets its message although nothing is sent.
    if (isLimitWrong(fields)) return;
    // The form doesn't show the notes, so they are handed over from base; otherwise an update
    // would lose them.
    const input = inputOf(fields, base?.notes);
    // The key goes with a creation alone, where sending twice could add a second customer. An
    // update carries the version of base instead.
    const saved = await save.run((key) =>
      base ? updateCustomer(api, base, input) : createCustomer(api, input, key),
    );
    // After a failure the form stays open with its draft, and save.error supplies the messages.
    if (!saved) return;
    show(t(base ? 'customers.form.saved' : 'customers.form.added'), { tone: 'success' });
    // Has to come before onSaved, which navigates: the draft may still count as changed, and the
    // guard would then ask about leaving.
    allowLeave();
    onSaved(saved);
  };

  const { mobile } = fields;
  // Worked out from the present text, so the fault goes as soon as the limit can be read, without
  // another try.
  const isLimitAtFault = hasTried && isLimitWrong(fields);
  // Set only where the business's limit applies: null with 5000 in force gives 5000, while a limit
  // of the customer's own, or a new customer, gives null and the general helper.
  const usualLimit = base && (base.creditLimit == null ? base.effectiveCreditLimit : null);

  return (
    <DataScreen
      testID="customer-form"
      query={query}
      maxWidth="form"
      footer={
        <StickyActionBar>
          <AppButton
            large
            icon="check"
            title={t(base ? 'customers.form.save' : 'customers.form.add')}
            loading={save.busy}
            onPress={() => void submit()}
            testID="customer-save"
          />
        </StickyActionBar>
      }
    >
      {() => (
        <>
          <FormError
            message={isLimitAtFault ? t('common.form.fieldsNeedAttention') : formMessage(save.error)}
          />
          <AppCard title={t('customers.form.contact')} icon="account-outline">
            <FormGrid>
              <FormGrid.Full>
                <AppTextInput
                  {...text('name', 'mobile')}
                  label={t('customers.form.name')}
                  autoCapitalize="words"
                />
              </FormGrid.Full>
              <AppTextInput
                {...text('mobile', 'email')}
                label={t('customers.form.mobile')}
                keyboardType="phone-pad"
                error={
                  field('mobile').error ?? (hasTried ? mobileProblem(mobile) : mobileProblemSoFar(mobile))
                }
              />
              <AppTextInput
                {...text('email')}
                label={t('customers.form.email')}
                keyboardType="email-address"
                autoCapitalize="none"
              />
            </FormGrid>
          </AppCard>
          <AppCard title={t('customers.form.credit')} icon="notebook-outline">
            <AppTextInput
              {...text('creditLimit')}
              label={t('customers.form.creditLimit')}
              keyboardType="decimal-pad"
              prefix="₹"
              helper={
                usualLimit == null
                  ? t('customers.form.limitHelper')
                  : t('customers.form.limitHelperDefault', { limit: formatInr(usualLimit) })
              }
              error={
                isLimitAtFault ? message('errors.customer.credit_limit_invalid') : field('creditLimit').error
              }
            />
          </AppCard>
          <BusinessAndAddress
            fields={fields}
            change={change}
            gstinField={text('gstin')}
            hadAddress={Boolean(base?.address)}
            states={loaded.states}
            error={save.error}
            prefix={prefix}
          />
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
