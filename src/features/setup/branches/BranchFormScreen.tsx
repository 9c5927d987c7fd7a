/*
 * Loads a branch with the states and GST registrations it may refer to, and lets the user edit,
 * add, close or reopen it. The outer screen only loads; the inner form is mounted once the data is
 * there and keeps the changes in a draft. Cards read the draft and send partial changes back to
 * it, and `submit` turns it into one request. Saving and switching the branch on or off both end
 * in `leave`, which renews the user, shows a message and lets the leave guard go before it
 * navigates.
 */
import { formMessage } from '@/api/formErrors';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { fetchGstStates, type GstState } from '@/components/fields/address';
import { AddressFields } from '@/components/fields/AddressFields';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  addBranch,
  fetchBranch,
  fieldsOf,
  inputOf,
  isRegistered,
  saveBranch,
  setBranchActive,
  TYPED_FIELDS,
  typedCode,
  withAddress,
  type Branch,
  type TypedField,
} from './branch';
import { BranchIdentityCard, BranchRegistrationCard } from './BranchFormCards';
import { BranchHeader } from './BranchHeader';
import { fetchGstRegistrations, type GstRegistration } from '../registrations/gstRegistration';

/** A new branch, or one to look at and to edit. */
export function BranchFormScreen({ navigation, route }: ScreenProps<'BranchForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  // The three load side by side, and one failure fails the whole page. A new branch has no id, so
  // null stands in for it without a request.
  const page = useScreenData(async () => {
    const [branch, states, registrations] = await Promise.all([
      id ? fetchBranch(api, id) : null,
      fetchGstStates(api),
      fetchGstRegistrations(api),
    ]);
    return { branch, states, registrations };
  }, [id]);
  // For an existing branch the title is undefined until its name has loaded.
  useHeaderTitle(navigation, id ? page.data?.branch?.name : t('setup.branchForm.newBranch'));

  // The form appears only with data, so its draft can start from the loaded branch. Until then the
  // second return shows the skeleton or the failure.
  if (page.data) return <BranchForm query={page} {...page.data} navigation={navigation} route={route} />;
  return <DataScreen testID="branch-form-screen" query={page} skeleton="form" maxWidth="splitForm" />;
}

interface BranchFormProps extends Pick<ScreenProps<'BranchForm'>, 'navigation' | 'route'> {
  /**
   * Only the registrations are needed from the answer of a reload; the registration card looks up
   * a new one there. The form can't set the loaded data itself, as `setData` is left out.
   */
  query: Omit<ScreenQuery<{ registrations: readonly GstRegistration[] }>, 'setData'>;
  /** Null for a new one. */
  branch: Branch | null;
  states: readonly GstState[];
  registrations: readonly GstRegistration[];
}

/** What a branch is called, where it is, and under which GSTIN it bills. */
function BranchForm({ query, branch, states, registrations, navigation, route }: BranchFormProps) {
  const t = useT();
  const { api, canAt, canOrgWide, refreshMe } = useAuth();
  const { show } = useSnackbar();
  // `base` is the record that the draft builds on and is what a save is made against; it is null
  // for a new branch. `fields` holds the values with the changes typed so far.
  const { base, fields, isChanged, change, save } = useDraft(branch, fieldsOf, {
    reload: query.reload,
    maybeSaved: t('setup.common.maybeSaved'),
  });
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  // Sorts the error of the last save by field: `field` serves the text inputs, `faults` the
  // address, and `faultOf` the choice of registration.
  const { faults, faultOf, field } = useFieldFaults(save.error, TYPED_FIELDS);
  // The date in India, whatever the time zone of the device. It decides whether a registration is
  // in force yet.
  const today = todayIst(useNow());
  // A new branch has no id at which a right could be held, so adding one takes the right for the
  // whole business. For an existing one, the right at that branch is enough.
  const canEdit = branch ? canAt(branch.id, 'branches.manage') : canOrgWide('branches.manage');

  /** The change is saved by then: that the list of the user's branches can't be renewed now takes nothing back. */
  const leave = async (message: string) => {
    // Awaited, so that the user's branches are renewed before the next screen shows, if the
    // request succeeds.
    await refreshMe().catch(() => undefined);
    show(message, { tone: 'success' });
    // Has to come before the navigation: the draft may still count as changed, and the guard would
    // then hold the user back.
    allowLeave();
    leaveForm({ navigation, route });
  };

  const submit = async () => {
    const input = inputOf(fields);
    // The key that `run` hands out goes only with the request that adds a branch. An edit sends
    // `base` instead, whose version goes along with it. The code is sent only when adding, since
    // it can't change later.
    const saved = await save.run((key) =>
      base ? saveBranch(api, base, input) : addBranch(api, { ...input, code: typedCode(fields) }, key),
    );
    // Without a result the form stays open with all that was typed, and the error shows at its
    // head and at the fields.
    if (saved) await leave(t(base ? 'setup.branchForm.saved' : 'setup.branchForm.added'));
  };

  // Makes the props for one text field of the draft. The identity card calls it with the field's
  // name and, where there is one, the name of the field that follows.
  const text = (name: TypedField, next?: TypedField) => ({
    ...field(name, next),
    value: fields[name],
    // Changes just this field; the others keep their values in the draft.
    onChangeText: (typed: string) => change({ [name]: typed }),
    testID: `branch-${name}`,
  });

  // Whoever can't edit sees no save bar. The state is locked once a branch exists, so it can be
  // chosen only while adding. Closing or reopening a branch takes the right for the whole
  // business, which is more than editing asks for: a manager of this one branch gets the save bar
  // but not that section.
  return (
    <DataScreen
      testID="branch-form-screen"
      query={query}
      maxWidth="splitForm"
      footer={
        canEdit && (
          <SaveBar
            title={t(branch ? 'setup.branchForm.save' : 'setup.branchForm.add')}
            isNew={branch === null}
            isChanged={isChanged}
            busy={save.busy}
            onSave={() => void submit()}
            testID="branch-save"
          />
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(save.error)} />
          <BranchHeader
            branch={branch}
            fields={fields}
            isRegistered={isRegistered(registrations, fields, today)}
          />
          <SplitColumns
            left={<BranchIdentityCard isNew={!branch} fields={fields} canEdit={canEdit} text={text} />}
            right={
              <>
                <AppCard icon="map-marker-outline" title={t('setup.branchForm.address')}>
                  <AddressFields
                    value={fields.address}
                    onChange={(address) => change(withAddress(fields, address))}
                    states={states}
                    errors={faults}
                    prefix="address"
                    stateLocked={branch !== null}
                    editable={canEdit}
                    testID="branch-address"
                  />
                </AppCard>
                <BranchRegistrationCard
                  fields={fields}
                  registrations={registrations}
                  reload={query.reload}
                  canEdit={canEdit}
                  error={faultOf('gstRegistrationId')}
                  onChange={(gstRegistrationId) => change({ gstRegistrationId })}
                />
              </>
            }
          />
          {branch && canOrgWide('branches.manage') && (
            <ActivationZone
              record={branch}
              stop={{
                hint: t('setup.branchForm.deactivateBody'),
                button: t('setup.branchForm.deactivate'),
                title: t('setup.branchForm.confirmTitle'),
                message: t('setup.branchForm.confirmBody'),
                confirm: t('setup.branchForm.confirmDeactivate'),
              }}
              resume={{
                heading: t('setup.branchForm.branch'),
                hint: t('setup.branchForm.activateBody'),
                button: t('setup.branchForm.activate'),
                icon: 'store-check-outline',
              }}
              send={({ id }, isActive, key) => setBranchActive(api, id, isActive, key)}
              onDone={({ isActive }) =>
                void leave(t(isActive ? 'setup.branchForm.activated' : 'setup.branchForm.deactivated'))
              }
              testID="branch-toggle"
            />
          )}
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
