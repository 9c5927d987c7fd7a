/*
 * Lets the user choose a branch, loads its readiness report and leads from an open check to the
 * screen where it is put right. ReadinessScreen holds the chosen branch id; Checklist fetches and
 * lays out the report for it, with the summary and the chooser on one side and the areas on the
 * other. A pressed check comes back through onFix to fix, which may first switch the working
 * branch and then navigates. Choosing a branch to check does not by itself change the branch in
 * which the user works.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { SuccessMark } from '@/components/display/SuccessMark';
import { Text } from '@/components/display/Text';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SelectField } from '@/components/fields/SelectField';
import { Columns } from '@/components/layout/Columns';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useCrowded } from '@/components/layout/useCrowded';
import { useTwoColumns } from '@/components/layout/useTwoColumns';
import { useBranchSwitch } from '@/components/session/useBranchSwitch';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import type { BranchAccess } from '@/session/access';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { AreaSection } from './AreaSection';
import {
  countChecks,
  fetchReadiness,
  fixScreenOf,
  groupChecks,
  type ReadinessCheck,
  type ReadinessReport,
} from './readiness';
import { ReadinessRing } from './ReadinessRing';

interface ReadinessScreenProps {
  /**
   * Just the two calls used here: navigate for the fixes, setOptions for the title.
   */
  navigation: {
    navigate: (route: string, params?: object, options?: { pop: boolean }) => void;
    setOptions: (options: { title: string }) => void;
  };
}

/** The checklist of a branch before it goes live. Each check leads to where it can be put right. */
export function ReadinessScreen({ navigation }: ReadinessScreenProps) {
  const t = useT();
  const { branch: selected, branches } = useAuth();
  // The working branch is only the starting value. If it changes later, the checklist stays on the
  // branch chosen here.
  const [branchId, setBranchId] = useState(selected?.branchId);
  // Looked up from the id on each render, so it is undefined when nothing is chosen or when the id
  // is not among the user's branches. Both cases lead to the empty state below.
  const branch = branches.find((candidate) => candidate.branchId === branchId);
  useHeaderTitle(
    navigation,
    branch ? t('setup.readiness.titleCode', { code: branch.code }) : t('setup.readiness.title'),
  );

  // The same chooser goes into both outcomes, so a branch can be picked before there is a
  // checklist and changed afterwards.
  const choice = <BranchChoice branches={branches} value={branchId} onChange={setBranchId} />;
  return branch ? (
    <Checklist branch={branch} choice={choice} navigation={navigation} />
  ) : (
    <ScreenContainer testID="readiness-screen" maxWidth="list">
      {choice}
      <EmptyState
        icon="storefront-outline"
        title={t('setup.readiness.chooseTitle')}
        body={t(branches.length > 1 ? 'setup.readiness.chooseBody' : 'setup.readiness.noBranch')}
      />
    </ScreenContainer>
  );
}

/**
 * The branch is required here: the parent renders the checklist only once one has been found.
 */
interface ChecklistProps extends Pick<ReadinessScreenProps, 'navigation'> {
  branch: BranchAccess;
  choice: React.ReactNode;
}

/**
 * Kept apart from ReadinessScreen so that its data hook runs only when there is a branch to ask
 * about; hooks cannot be called conditionally within one component.
 */
function Checklist({ branch, choice, navigation }: ChecklistProps) {
  const { api } = useAuth();
  const hasColumns = useTwoColumns();
  const switchTo = useBranchSwitch();
  // The branch id is listed as a dependency because the request is made for that branch: choosing
  // another one needs a new report.
  const report = useScreenData(() => fetchReadiness(api, branch.branchId), [branch.branchId]);

  // Runs in a fixed order: find the screen, switch the branch if the screen depends on it, then
  // navigate. Navigating first would open the screen while the old branch is still selected.
  const fix = async ({ key }: ReadinessCheck) => {
    const screen = fixScreenOf(key);
    // A key without a screen does nothing. CheckRow already keeps such rows from being pressed.
    if (!screen) return;
    // Without the switch, the stock of the new branch would be booked into the one where the user works.
    if (screen.ofSelectedBranch && !(await switchTo(branch))) return;
    // Screens for all branches are told which one was checked; the others get their fixed
    // parameters, if they have any. So "numbering.SalesInvoice" passes the branch id, "catalog"
    // passes screen 'Products', and "printer" passes nothing.
    const params = screen.ofAllBranches ? { branchId: branch.branchId } : screen.params;
    // The sections are there once: a second counter would have the same open bills.
    navigation.navigate(screen.route, params, { pop: screen.route === 'Sections' });
  };

  // The chooser is also given as errorAbove, since the copy in the left column exists only once a
  // report has loaded. Without it, a failed load would leave no way to another branch.
  return (
    <DataScreen
      testID="readiness-screen"
      query={report}
      skeleton="detail"
      refreshable
      maxWidth={hasColumns ? 'content' : 'list'}
      errorAbove={choice}
    >
      {(loaded) => (
        <Columns
          two={hasColumns}
          shares={[1, 2]}
          left={
            <>
              {choice}
              <ReadinessHero report={loaded} />
            </>
          }
          right={groupChecks(loaded.checks).map((area) => (
            <AreaSection key={area.name} area={area} onFix={(check) => void fix(check)} />
          ))}
        />
      )}
    </DataScreen>
  );
}

/**
 * Everything except branches is spread unchanged into the chips or the select field, so value and
 * onChange must suit both.
 */
interface BranchChoiceProps {
  branches: readonly BranchAccess[];
  value: string | undefined;
  onChange: (branchId: string) => void;
}

/**
 * The limit is inclusive: four branches still appear as chips, five become a select field.
 */
const MOST_CHIPS = 4;

/** Few branches stand side by side; more are picked from a list. */
function BranchChoice({ branches, ...choice }: BranchChoiceProps) {
  const t = useT();
  // With one branch or none there is nothing to choose, so no control is shown.
  if (branches.length < 2) return null;
  if (branches.length > MOST_CHIPS) {
    return (
      <SelectField
        {...choice}
        label={t('setup.readiness.branch')}
        icon="storefront-outline"
        options={branches.map(({ branchId, name, code }) => ({
          value: branchId,
          label: `${name} (${code})`,
        }))}
        testID="readiness-branch"
      />
    );
  }
  // Chips show the bare name, where the list adds the code, and give screen readers a fuller label
  // that says what pressing does.
  return (
    <ChoiceChips
      {...choice}
      options={branches.map(({ branchId, name }) => ({
        value: branchId,
        label: name,
        accessibilityLabel: t('setup.readiness.checkBranch', { name }),
      }))}
      testID="readiness-branch"
    />
  );
}

/** Whether the branch can bill, and how far it has come. */
function ReadinessHero({ report }: { report: ReadinessReport }) {
  const t = useT();
  const { colors } = useAppTheme();
  const isCrowded = useCrowded();
  const { branchName: name, ready, warnings, blockers, checks } = report;
  // These figures come from the checks themselves, whereas the headline uses the totals sent with
  // the report.
  const counts = countChecks(checks);

  // Blockers come first: with 1 blocker and 3 warnings the headline speaks of 1. Warnings are
  // mentioned only once the branch is ready.
  function headline(): string {
    if (!ready) return t('setup.readiness.notReady', { name, count: blockers });
    return warnings > 0
      ? t('setup.readiness.readyWithTodo', { name, count: warnings })
      : t('setup.readiness.ready', { name });
  }

  // The card's variant and the mark over the ring both hang on ready, so a branch with open
  // warnings can still get the success look.
  return (
    <AppCard variant={ready ? 'tonal' : 'elevated'} tone="success" testID="readiness-summary">
      <View style={styles.line}>
        {!isCrowded && (
          <View>
            <ReadinessRing
              counts={counts}
              size={96}
              thickness={10}
              isReady={ready}
              accessibilityLabel={t('setup.readiness.ringA11y', counts)}
            />
            {ready && (
              <View style={styles.mark}>
                <SuccessMark label={t('setup.readiness.readyToBill')} />
              </View>
            )}
          </View>
        )}
        <View style={styles.texts}>
          <Text variant="titleMedium">{headline()}</Text>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('setup.readiness.counts', counts)}
          </Text>
        </View>
      </View>
    </AppCard>
  );
}

/**
 * texts takes the width left beside the ring, or the whole line when the ring is hidden.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  mark: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  texts: { flex: 1, gap: spacing.xs },
});
