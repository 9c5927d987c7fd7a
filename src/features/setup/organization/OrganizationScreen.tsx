/*
 * Loads the business profile with the list of GST states, and lets a user with the org-wide
 * `settings.manage` permission edit it; others see the same values read-only. `OrganizationScreen`
 * does the loading and hands over to `OrganizationForm` once there is data. The form keeps what is
 * typed in a draft, from which the inputs, the identity card and the save request all read. After
 * a save, the answer goes into both the draft and the page's data.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { fetchGstStates, type GstState } from '@/components/fields/address';
import { AddressFields } from '@/components/fields/AddressFields';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SelectField } from '@/components/fields/SelectField';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { FormGrid } from '@/components/layout/FormGrid';
import { Collapsible } from '@/components/motion/Collapsible';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { IdentityCard } from './IdentityCard';
import {
  fetchOrganization,
  profileFields,
  saveOrganization,
  TURNOVER_BANDS,
  turnoverOptions,
  type OrganizationProfile,
} from './organizationProfile';

interface Page {
  profile: OrganizationProfile;
  states: GstState[];
}

/**
 * The names that `useFieldFaults` is given, and the ones `text` accepts as a next field. They
 * include the three items that the identity card can ask to focus. `turnoverBand` isn't among
 * them: its select takes only an error, through `faultOf`.
 */
const FIELDS = ['legalName', 'tradeName', 'phone', 'email', 'registeredAddress'] as const;

/** The legal details of the business, and how it can be reached. */
export function OrganizationScreen() {
  const { api } = useAuth();
  const page = useScreenData<Page>(async () => {
    // The states are needed for the address fields, so the form waits for both requests, and a
    // failure of either fails the load.
    const [profile, states] = await Promise.all([fetchOrganization(api), fetchGstStates(api)]);
    return { profile, states };
  });
  // The form is a component of its own so that its draft starts from a loaded profile; its hooks
  // never run without one. Until then `DataScreen` stands in with a form skeleton and the state of
  // the query.
  if (page.data) return <OrganizationForm page={page} {...page.data} />;
  return <DataScreen testID="organization-screen" query={page} skeleton="form" maxWidth="splitForm" />;
}

function OrganizationForm({ page, profile, states }: Page & { page: ScreenQuery<Page> }) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // The draft is made from the profile by `profileFields` and also takes the page's query. Its
  // `fields` hold what is typed, while `profile` stays as it was loaded.
  const draft = useDraft(profile, profileFields, page);
  const { base, fields, isChanged, change, restart } = draft;
  const { run, busy, error } = draft.save;
  const { faults, faultOf, field, focus } = useFieldFaults(error, FIELDS);
  const [asksWhy, setAsksWhy] = useState(false);
  const canEdit = canOrgWide('settings.manage');

  // Without a result the function stops, so the typed values stay, the page's data is untouched
  // and no success message appears. Otherwise the draft restarts from the server's answer rather
  // than from what was typed: a phone typed with spaces around it comes back trimmed, and the
  // answer brings the new version. The page's data has to be set too, because the card's heading
  // reads the profile from there and would otherwise keep the old name. The states are carried
  // over, as `setData` gets the whole page.
  const save = async () => {
    const saved = await run(() => saveOrganization(api, base, fields));
    if (!saved) return;
    restart(saved);
    page.setData({ profile: saved, states });
    show(t('setup.org.saved'), { tone: 'success' });
  };

  // The props that the four text inputs share. `next` names the field that follows, as in
  // `text('phone', 'email')`; the last input of each card leaves it out.
  const text = (name: 'legalName' | 'tradeName' | 'phone' | 'email', next?: (typeof FIELDS)[number]) => ({
    ...field(name, next),
    value: fields[name],
    // Passes on just the one field, exactly as typed. Trimming here would swallow the space
    // between two words while the user is still typing.
    onChangeText: (typed: string) => change({ [name]: typed }),
  });

  // Readers get the values from the same draft, which equals the profile for them as they have no
  // input to change it with. The note on turnover is offered only beside the select.
  const legal = (
    <AppCard icon="domain" title={t('setup.org.legal')}>
      {canEdit ? (
        <>
          <FormGrid>
            <FormGrid.Full>
              <AppTextInput
                {...text('legalName', 'tradeName')}
                label={t('setup.org.legalName')}
                testID="org-legal-name"
              />
            </FormGrid.Full>
            <AppTextInput
              {...text('tradeName')}
              label={t('setup.org.tradeNameOptional')}
              testID="org-trade-name"
            />
            <SelectField
              label={t('setup.org.turnoverLabel')}
              value={fields.turnoverBand}
              options={turnoverOptions(t)}
              onChange={(turnoverBand) => change({ turnoverBand })}
              error={faultOf('turnoverBand')}
              testID="org-turnover"
            />
          </FormGrid>
          <DisclosureButton
            size="sm"
            title={t('setup.org.whyTurnover')}
            expanded={asksWhy}
            onPress={() => setAsksWhy(!asksWhy)}
          />
          <Collapsible expanded={asksWhy}>
            <InfoNote compact>{t('setup.org.whyTurnoverNote')}</InfoNote>
          </Collapsible>
        </>
      ) : (
        <FormGrid>
          <ReadOnlyField label={t('setup.org.legalName')} value={fields.legalName} />
          <ReadOnlyField label={t('setup.org.tradeName')} value={fields.tradeName} />
          <ReadOnlyField label={t('setup.org.turnoverLabel')} value={TURNOVER_BANDS[fields.turnoverBand]} />
        </FormGrid>
      )}
    </AppCard>
  );

  // Follows the same split between inputs and read-only fields as the legal details.
  const contact = (
    <AppCard icon="phone-outline" iconTone="green" title={t('setup.org.contact')}>
      {canEdit ? (
        <FormGrid>
          <AppTextInput
            {...text('phone', 'email')}
            label={t('setup.org.phoneOptional')}
            keyboardType="phone-pad"
            testID="org-phone"
          />
          <AppTextInput
            {...text('email')}
            label={t('setup.org.emailOptional')}
            keyboardType="email-address"
            autoCapitalize="none"
            testID="org-email"
          />
        </FormGrid>
      ) : (
        <FormGrid>
          <ReadOnlyField label={t('setup.org.phone')} value={fields.phone} />
          <ReadOnlyField label={t('setup.org.email')} value={fields.email} />
        </FormGrid>
      )}
    </AppCard>
  );

  // Without the permission there is no save bar, and the identity card gets no `onAdd`, which
  // hides its add buttons. With it, pressing "Add phone" calls `focus('phone')`. The address
  // consists of several inputs, so its first one takes the ref of `registeredAddress`, which gives
  // `focus` a place to go.
  return (
    <DataScreen
      testID="organization-screen"
      query={page}
      maxWidth="splitForm"
      footer={
        canEdit && (
          <SaveBar
            title={t('setup.org.save')}
            isChanged={isChanged}
            busy={busy}
            onSave={() => void save()}
            testID="org-save"
          />
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(error)} />
          <IdentityCard profile={profile} fields={fields} onAdd={canEdit ? focus : undefined} />
          <SplitColumns
            left={
              <>
                {legal}
                {contact}
              </>
            }
            right={
              <AppCard icon="map-marker-outline" iconTone="indigo" title={t('setup.org.office')}>
                <AddressFields
                  value={fields.registeredAddress}
                  onChange={(registeredAddress) => change({ registeredAddress })}
                  states={states}
                  errors={faults}
                  prefix="registeredAddress"
                  editable={canEdit}
                  firstFieldRef={field('registeredAddress').ref}
                  testID="org-address"
                />
              </AppCard>
            }
          />
        </>
      )}
    </DataScreen>
  );
}
