import { useState } from 'react';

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
import { saysTheSame } from '@/data/keepUnchanged';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  findFaults,
  planningFields,
  REORDER_DAYS,
  orgSettingsBody,
  type PlanningFields,
  type ReorderDays,
} from './planningSettings';
import { PrescriptionReadingCard } from './PrescriptionReadingCard';
import {
  fetchPrescriptionSettings,
  savePrescriptionSettings,
  type PrescriptionSwitches,
} from './prescriptionSettings';
import { fetchSettings, saveSettings } from '../settings/organizationSettings';

/** What the server's AI features work with: for the whole business, and for the selected branch. */
export function AiSettingsScreen() {
  const t = useT();
  const { api, branch, can, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const { field, focus } = useFieldFaults(error, REORDER_DAYS);
  const canPlan = canOrgWide('settings.manage');
  const branchId = branch !== null && can('settings.manage') ? branch.branchId : null;

  const page = useScreenData(async () => {
    const [settings, prescriptions] = await Promise.all([
      fetchSettings(api),
      branchId ? outcomeOf(() => fetchPrescriptionSettings(api, branchId)) : null,
    ]);
    return { settings, prescriptions };
  }, [branchId]);

  // Only what the user changed: all else follows the newest load, so that nobody's change is undone.
  const [planningChanges, setPlanningChanges] = useState<Partial<PlanningFields>>({});
  const [readingChanges, setReadingChanges] = useState<{
    branchId: string | null;
    switches: Partial<PrescriptionSwitches>;
  }>({ branchId, switches: {} });
  const [faults, setFaults] = useState<ReturnType<typeof findFaults>>({});

  const settings = page.data?.settings;
  const plannedBefore = settings && planningFields(settings);
  const planning = plannedBefore && { ...plannedBefore, ...planningChanges };
  const isPlanningChanged = !saysTheSame(planning, plannedBefore);

  const reading = page.data?.prescriptions?.result;
  const ownSwitches = readingChanges.branchId === reading?.branchId ? readingChanges.switches : {};
  const switches = reading && { ...reading, ...ownSwitches };
  const isReadingChanged = !saysTheSame(switches, reading);
  const isChanged = isPlanningChanged || isReadingChanged;

  const plan = (changes: Partial<PlanningFields>) => {
    setFaults({});
    setPlanningChanges({ ...planningChanges, ...changes });
  };

  const save = async () => {
    const found = isPlanningChanged && planning ? findFaults(planning) : {};
    setFaults(found);
    if (Object.keys(found).length > 0) return focus(REORDER_DAYS.find((name) => found[name]));
    const isSaved = await run(async () => {
      if (isPlanningChanged && canPlan && settings && planning) {
        const saved = await saveSettings(api, orgSettingsBody(settings, planning));
        page.setData((current) => current && { ...current, settings: saved });
        setPlanningChanges({});
      }
      if (isReadingChanged && reading && switches) {
        const result = await savePrescriptionSettings(api, reading, switches);
        page.setData((current) => current && { ...current, prescriptions: { result, failure: null } });
        setReadingChanges({ branchId, switches: {} });
      }
      return true;
    });
    if (isSaved) show(t('setup.ai.saved'), { tone: 'success' });
    // Somebody else may have saved first: their values are needed for the next try.
    else void page.reload();
  };

  const days = (name: ReorderDays) => {
    const { error: refused, ...input } = field(name);
    return {
      ...input,
      value: planning?.[name],
      onChangeText: (typed: string) => plan({ [name]: typed }),
      error: faults[name] ?? refused,
      keyboardType: 'number-pad' as const,
      suffix: t('setup.ai.reorder.days'),
    };
  };

  return (
    <DataScreen
      testID="ai-settings-screen"
      query={page}
      skeleton="form"
      maxWidth="splitForm"
      footer={
        (canPlan || branchId) && (
          <SaveBar
            title={t('setup.ai.save')}
            isChanged={isChanged}
            busy={busy}
            onSave={() => void save()}
            testID="ai-settings-save"
          />
        )
      }
    >
      {({ prescriptions }) => (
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
                        value={planning?.reorderLeadTimeDays}
                      />
                      <ReadOnlyField
                        label={t('setup.ai.reorder.review')}
                        value={planning?.reorderReviewDays}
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
                    value={planning?.customerInsightsEnabled ?? false}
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
                  settings={switches}
                  error={prescriptions.failure}
                  onRetry={() => void page.reload()}
                  onChange={(changes) =>
                    setReadingChanges({ branchId, switches: { ...ownSwitches, ...changes } })
                  }
                />
              )
            }
          />
        </>
      )}
    </DataScreen>
  );
}
