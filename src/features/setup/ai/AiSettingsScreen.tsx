/*
 * Loads the organization's settings together with the prescription settings of the selected
 * branch, and edits both on one page with one Save. The outer component fetches and shows the
 * loading or failed state; the form is mounted only once there is data. Inside it, two drafts
 * track the changes separately, since each set has its own request and its own permission. Saving
 * checks the typed days first, then sends the planning settings and after them the reading
 * settings, each only if changed. Every answer becomes the new starting point of its draft and is
 * written back into the page's data.
 */
import { useState } from 'react';

import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import { AppCard } from '@/components/cards/AppCard';
import { STATUS_ICONS } from '@/components/display/icons';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ReadOnlyField } from '@/components/fields/ReadOnlyField';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { FormGrid } from '@/components/layout/FormGrid';
import { DataScreen } from '@/components/states/DataScreen';
import { outcomeOf } from '@/data/outcomeOf';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  faultsOf,
  planningFields,
  REORDER_DAYS,
  orgSettingsBody,
  type PlanningFields,
  type ReorderDays,
} from './planningSettings';
import { PrescriptionReadingCard } from './PrescriptionReadingCard';
import { fetchPrescriptionSettings, savePrescriptionSettings, switchesOf } from './prescriptionSettings';
import { fetchSettings, saveSettings, type OrganizationSettings } from '../settings/organizationSettings';

interface Page {
  settings: OrganizationSettings;
  /** How the selected branch has prescriptions read; null where the user may not change that. */
  prescriptions: Awaited<ReturnType<typeof loadReading>> | null;
}

/**
 * A failed load is kept as a `failure` beside the result instead of rejecting, so the rest of the
 * page still opens and only the reading card shows the error.
 */
const loadReading = (api: ApiClient, branchId: string) =>
  outcomeOf(() => fetchPrescriptionSettings(api, branchId));

/** The settings of the server's AI features, for the whole business and for the selected branch. */
export function AiSettingsScreen() {
  const { api, branch, can } = useAuth();
  // Null without a branch or without the permission in it. The reading settings are then not asked
  // for, and their card is left out.
  const branchId = branch !== null && can('settings.manage') ? branch.branchId : null;

  const page = useScreenData<Page>(async () => {
    // Both requests run at once. If the organization's settings fail, the whole load fails,
    // because the form can't do without them.
    const [settings, prescriptions] = await Promise.all([
      fetchSettings(api),
      branchId ? loadReading(api, branchId) : null,
    ]);
    return { settings, prescriptions };
  }, [branchId]);

  if (!page.data) {
    return <DataScreen testID="ai-settings-screen" query={page} skeleton="form" maxWidth="splitForm" />;
  }
  return <AiSettingsForm page={page} {...page.data} />;
}

function AiSettingsForm({ page, settings, prescriptions }: Page & { page: ScreenQuery<Page> }) {
  const t = useT();
  const { api, branch, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // The two drafts are independent: a change in one doesn't cause a request for the other.
  const planning = useDraft(settings, planningFields, page);
  // There is no base to edit when the load failed or the user lacks the permission; the draft then
  // starts from null.
  const reading = useDraft(prescriptions?.result ?? null, switchesOf, page);
  const { field, focus } = useFieldFaults(planning.save.error, REORDER_DAYS);
  // What the form itself found wrong in the days, by field. Refusals by the server are kept apart,
  // in the error of the planning draft.
  const [faults, setFaults] = useState<ReturnType<typeof faultsOf>>({});
  // The planning settings apply to every branch, so a permission for the selected one isn't
  // enough.
  const canPlan = canOrgWide('settings.manage');
  const error = planning.save.error ?? reading.save.error;

  // Any planning change, the insights switch included, clears the form's own faults until the next
  // Save checks again.
  const plan = (changes: Partial<PlanningFields>) => {
    setFaults({});
    planning.change(changes);
  };

  // The two saves are not one transaction. If planning succeeds and reading fails, planning is
  // already stored and its draft restarted, so the next Save sends only the reading settings. If
  // planning fails, the reading settings aren't sent at all.
  const save = async () => {
    const found = faultsOf(planning.fields);
    setFaults(found);
    // Faults in the days stop everything, even a valid change to the reading switches. The focus
    // goes to the first faulty field in the order of `REORDER_DAYS`.
    if (Object.keys(found).length > 0) return focus(REORDER_DAYS.find((name) => found[name]));
    // What was refused before may not be among the changes any more.
    planning.save.setError(null);
    reading.save.setError(null);
    if (planning.isChanged) {
      // The body is built from the base as well as the typed fields, because the server compares
      // the version on which the change rests.
      const saved = await planning.save.run(() =>
        saveSettings(api, orgSettingsBody(planning.base, planning.fields)),
      );
      if (!saved) return;
      // The saved answer must become the new base: it brings the new version, without which the
      // next save would count as a conflict, and it ends the draft's changed state.
      planning.restart(saved);
      page.setData((current) => current && { ...current, settings: saved });
    }
    const { base: known } = reading;
    // Without a loaded base there is nothing to save against, which also narrows the type for the
    // call below.
    if (reading.isChanged && known) {
      const result = await reading.save.run(() => savePrescriptionSettings(api, known, reading.fields));
      if (!result) return;
      reading.restart(result);
      // Replaces the whole outcome, so the page holds the saved switches with no failure beside
      // them.
      page.setData((current) => current && { ...current, prescriptions: { result, failure: null } });
    }
    // Reached only when no save that was due has failed.
    show(t('setup.ai.saved'), { tone: 'success' });
  };

  // Gathers the props that both day inputs share. The value is the text as typed, so that
  // something like 2.5 can stay in the field while its fault is shown.
  const days = (name: ReorderDays) => {
    // The server's error is taken out of the spread props so that the form's own fault, which is
    // the newer one, can go before it.
    const { error: refused, ...input } = field(name);
    return {
      ...input,
      value: planning.fields[name],
      onChangeText: (typed: string) => plan({ [name]: typed }),
      error: faults[name] ?? refused,
      keyboardType: 'number-pad' as const,
      suffix: t('setup.ai.reorder.days'),
    };
  };

  // The save bar appears for anyone who may change at least one of the two parts, and it watches
  // both drafts. The switches handed to the reading card are the loaded settings overlaid with the
  // draft, so the card shows unsaved changes at once.
  return (
    <DataScreen
      testID="ai-settings-screen"
      query={page}
      skeleton="form"
      maxWidth="splitForm"
      footer={
        (canPlan || prescriptions) && (
          <SaveBar
            title={t('setup.ai.save')}
            isChanged={planning.isChanged || reading.isChanged}
            busy={planning.save.busy || reading.save.busy}
            onSave={() => void save()}
            testID="ai-settings-save"
          />
        )
      }
    >
      {() => (
        <>
          {!canPlan && (
            <InfoNote icon={STATUS_ICONS.locked} testID="ai-settings-view-only">
              {t('setup.ai.viewOnly')}
            </InfoNote>
          )}
          <FormError message={formMessage(error)} testID="ai-settings-error" />
          <SplitColumns
            left={
              <>
                <AppCard
                  icon="cart-arrow-down"
                  title={t('setup.ai.reorder.title')}
                  subtitle={t('setup.ai.reorder.subtitle')}
                  testID="ai-settings-reorder"
                >
                  {canPlan ? (
                    <FormGrid>
                      <AppTextInput
                        {...days('reorderLeadTimeDays')}
                        label={t('setup.ai.reorder.leadTime')}
                        helper={t('setup.ai.reorder.leadTimeHint')}
                        testID="ai-settings-lead-time"
                      />
                      <AppTextInput
                        {...days('reorderReviewDays')}
                        label={t('setup.ai.reorder.review')}
                        helper={t('setup.ai.reorder.reviewHint')}
                        testID="ai-settings-review-days"
                      />
                    </FormGrid>
                  ) : (
                    <FormGrid>
                      <ReadOnlyField
                        label={t('setup.ai.reorder.leadTime')}
                        value={planning.fields.reorderLeadTimeDays}
                      />
                      <ReadOnlyField
                        label={t('setup.ai.reorder.review')}
                        value={planning.fields.reorderReviewDays}
                      />
                    </FormGrid>
                  )}
                </AppCard>
                <AppCard
                  icon="account-group-outline"
                  iconTone="plum"
                  title={t('setup.ai.insights.title')}
                  subtitle={t('setup.ai.insights.subtitle')}
                  testID="ai-settings-insights"
                >
                  <SwitchRow
                    label={t('setup.ai.insights.switch')}
                    description={t('setup.ai.insights.switchHint')}
                    value={planning.fields.customerInsightsEnabled}
                    onValueChange={(customerInsightsEnabled) => plan({ customerInsightsEnabled })}
                    disabled={!canPlan}
                    testID="ai-settings-customer-insights"
                  />
                  <InfoNote
                    tone="warning"
                    title={t('setup.ai.insights.noteTitle')}
                    testID="ai-settings-insights-note"
                  >
                    {t('setup.ai.insights.note')}
                  </InfoNote>
                </AppCard>
              </>
            }
            right={
              prescriptions && (
                <PrescriptionReadingCard
                  branchName={branch?.name ?? ''}
                  settings={reading.base && { ...reading.base, ...reading.fields }}
                  error={prescriptions.failure}
                  onRetry={() => void page.reload()}
                  onChange={reading.change}
                />
              )
            }
          />
        </>
      )}
    </DataScreen>
  );
}
