/*
 * Loads the settings of the business and lets them be edited as one draft that six cards share.
 * The outer component waits for the data, and the inner one owns the draft, the local faults and
 * the saving. It builds a single `form` object, spreads it into each card, and the cards write
 * back through `change`. Saving checks the fields, sends the changes against the base, and then
 * takes the answer as the new base.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { EInvoicingCard, InvoicesCard } from './InvoiceCards';
import {
  fetchSettings,
  faultsOf,
  saveSettings,
  settingsChanges,
  settingsFields,
  TYPED_SETTINGS,
  type OrganizationSettings,
} from './organizationSettings';
import {
  AdjustmentsCard,
  CreditCard,
  LoyaltyCard,
  StockCard,
  type SettingsForm,
} from './SellingAndStockCards';

/** The rules for selling and for stock that hold in every branch. */
export function BusinessSettingsScreen({ navigation }: ScreenProps<'BusinessSettings'>) {
  const { api } = useAuth();
  const query = useScreenData(() => fetchSettings(api));
  // The inner component is mounted only once there is data, because its draft has to start from
  // real settings. Until then `DataScreen` alone presents the query.
  return query.data ? (
    <BusinessSettings
      query={query}
      settings={query.data}
      onOpenProfile={() => navigation.navigate('Organization')}
    />
  ) : (
    <DataScreen testID="business-settings-screen" query={query} skeleton="form" maxWidth="splitForm" />
  );
}

interface BusinessSettingsProps {
  query: ScreenQuery<OrganizationSettings>;
  settings: OrganizationSettings;
  onOpenProfile: () => void;
}

function BusinessSettings({ query, settings, onOpenProfile }: BusinessSettingsProps) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  const draft = useDraft(settings, settingsFields, query);
  const { base, fields, isChanged, change, restart } = draft;
  const { run, busy, error } = draft.save;
  const { field, focus } = useFieldFaults(error, TYPED_SETTINGS);
  // Faults found at the last attempt to save. Typing does not clear them; the next attempt
  // replaces them.
  const [faults, setFaults] = useState<ReturnType<typeof faultsOf>>({});
  // Without this right the save bar is left out and the inputs are locked.
  const canEdit = canOrgWide('settings.manage');

  const save = async () => {
    const found = faultsOf(fields);
    setFaults(found);
    // Any fault ends the attempt before a request is made. `find` follows the order of
    // `TYPED_SETTINGS`, so with several faults the focus goes to the one that stands first there.
    if (Object.keys(found).length > 0) return focus(TYPED_SETTINGS.find((name) => found[name]));
    const saved = await run(() => saveSettings(api, settingsChanges(base, fields)));
    if (!saved) return;
    // The draft and the query both take the settings that came back, so they agree without a
    // reload here.
    restart(saved);
    query.setData(saved);
    show(t('setup.settings.saved'), { tone: 'success' });
  };

  const form: SettingsForm = {
    fields,
    change,
    canEdit,
    // The server's message is split off so that a local fault can come before it. The rest of
    // `input` is spread first, so the value, handler and `editable` set here win over entries of
    // the same name.
    text: (name) => {
      const { error: refused, ...input } = field(name);
      return {
        ...input,
        value: fields[name],
        onChangeText: (typed) => change({ [name]: typed }),
        editable: canEdit,
        error: faults[name] ?? refused,
      };
    },
  };

  return (
    <DataScreen
      testID="business-settings-screen"
      query={query}
      maxWidth="splitForm"
      footer={
        canEdit && (
          <SaveBar
            title={t('setup.settings.save')}
            isChanged={isChanged}
            busy={busy}
            onSave={() => void save()}
            testID="settings-save"
          />
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(error)} />
          <SplitColumns
            left={
              <>
                <CreditCard {...form} />
                <LoyaltyCard {...form} />
                <StockCard {...form} />
                <AdjustmentsCard {...form} />
              </>
            }
            right={
              <>
                <InvoicesCard {...form} guidance={settings.hsnDigitsGuidance} onOpenProfile={onOpenProfile} />
                <EInvoicingCard {...form} settings={settings} />
              </>
            }
          />
        </>
      )}
    </DataScreen>
  );
}
