/*
 * Lists the branches of a business with their billing status and leads to the form of each. One
 * request brings open and closed branches together, and the screen splits them: the open ones are
 * counted in a summary and shown first, the closed ones wait behind a button. Both lists use the
 * same grid and cards, but only the open ones enter with motion and can be brought into sight by
 * the route. The form is opened with an id to edit a branch and without one to add it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { ChartLegend } from '@/charts/ChartLegend';
import type { ChartSegment } from '@/charts/shares/series';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { TableChip } from '@/components/display/TableChip';
import { Text } from '@/components/display/Text';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { Fab } from '@/components/layout/Fab';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { Collapsible } from '@/components/motion/Collapsible';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useScreenData } from '@/data/useScreenData';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BRANCH_STATUS, branchStatus, fetchBranches, type BranchSummary } from './branch';
import { CodeTile } from './CodeTile';

/** Every branch of the business, and what it lacks before it can bill. */
export function BranchesScreen({ navigation, route }: ScreenProps<'Branches'>) {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  // Inactive branches have to be asked for; without them the section of closed ones would have
  // nothing to show.
  const branches = useScreenData(() => fetchBranches(api, { includeInactive: true }));
  // Closed branches start out folded away.
  const [showsClosed, setShowsClosed] = useState(false);
  // Decides on the add button and also on the text of the empty state, which differs for those who
  // can add a branch.
  const canAdd = canOrgWide('branches.manage');
  const open = (id: string) => navigation.navigate('BranchForm', { id });

  return (
    <DataScreen
      testID="branches-screen"
      query={branches}
      refreshable
      maxWidth="list"
      fab={
        canAdd && (
          <Fab
            icon="store-plus-outline"
            label={t('setup.branches.add')}
            onPress={() => navigation.navigate('BranchForm')}
            testID="branch-add"
          />
        )
      }
    >
      {(loaded) => {
        // Each branch lands in exactly one of the two lists, in the order in which it was loaded.
        const active = loaded.filter(({ isActive }) => isActive);
        const closed = loaded.filter(({ isActive }) => !isActive);
        // Looks at all that was loaded, not just the active ones. A business with only closed
        // branches gets no empty state, but the button that unfolds them.
        if (loaded.length === 0) {
          return (
            <EmptyState
              icon="storefront-outline"
              title={t('setup.branches.emptyTitle')}
              body={t(canAdd ? 'setup.branches.emptyBodyAdmin' : 'setup.branches.emptyBody')}
            />
          );
        }
        // The summary counts active branches only, so it is left out when there are none. A
        // `branchId` in the route reaches just the grid of active branches; a closed one asked for
        // that way stays folded.
        return (
          <>
            {active.length > 0 && <Summary active={active} />}
            <BranchGrid branches={active} enters wantedId={route.params?.branchId} onOpen={open} />
            {closed.length > 0 && (
              <View>
                <DisclosureButton
                  title={t('setup.branches.inactiveCount', { count: closed.length })}
                  accessibilityLabel={t('setup.branches.inactiveA11y', { count: closed.length })}
                  expanded={showsClosed}
                  onPress={() => setShowsClosed(!showsClosed)}
                  testID="branches-inactive"
                />
                <Collapsible expanded={showsClosed} style={styles.closed}>
                  <BranchGrid branches={closed} onOpen={open} />
                </Collapsible>
              </View>
            )}
          </>
        );
      }}
    </DataScreen>
  );
}

/** How many branches can bill. */
function Summary({ active }: { active: readonly BranchSummary[] }) {
  const t = useT();
  // Takes the server's word for it: `profileComplete` comes with each branch and isn't worked out
  // here.
  const ready = active.filter(({ profileComplete }) => profileComplete).length;
  // With 5 active branches of which 3 are complete, the line counts 5 in all, 3 ready and 2 to set
  // up. The two parts always add up to the first number.
  const headline = [
    t('setup.branches.count', { count: active.length }),
    t('setup.branches.readyCount', { count: ready }),
    t('setup.branches.setupCount', { count: active.length - ready }),
  ].join(' · ');
  // The values are the same as in the headline, so the bar and the text can't disagree.
  const segments: ChartSegment[] = [
    { key: 'ready', label: t('setup.branches.ready'), value: ready, color: 'success' },
    {
      key: 'setup',
      label: t('setup.branches.needSetupLegend'),
      value: active.length - ready,
      color: 'warning',
    },
  ];
  // A bar for a single branch would be all one colour, so it takes two to show it. A part of zero
  // is left out of the legend. The headline also serves as the spoken label of the bar.
  return (
    <AppCard testID="branches-summary">
      <Text variant="titleMedium">{headline}</Text>
      {active.length > 1 && (
        <>
          <StackedBar segments={segments} valueType="count" accessibilityLabel={headline} />
          <ChartLegend items={segments.filter(({ value }) => Number(value) > 0)} format="count" />
        </>
      )}
    </AppCard>
  );
}

interface BranchGridProps {
  branches: readonly BranchSummary[];
  /** The cards come in one after the other. */
  enters?: boolean;
  /** The id of the branch that has to come into sight. */
  wantedId?: string;
  /**
   * Gets the id of the branch, not the card's index.
   */
  onOpen: (id: string) => void;
}

/**
 * Left out, `enters` is false and `wantedId` undefined, as for the closed branches: no motion, and
 * no card that matches.
 */
function BranchGrid({ branches, enters = false, wantedId, onOpen }: BranchGridProps) {
  // `times` is 1 for the wanted branch alone and 0 for the others. The key sits on the outermost
  // element of the loop, so a card stays with its branch when the list is renewed.
  return (
    <ResponsiveGrid minItemWidth={300} maxColumns={2}>
      {branches.map((branch, index) => (
        <ComesIntoSight atTop key={branch.id} times={branch.id === wantedId ? 1 : 0}>
          <BranchCard
            branch={branch}
            enterIndex={enters ? index : undefined}
            onPress={() => onOpen(branch.id)}
          />
        </ComesIntoSight>
      ))}
    </ResponsiveGrid>
  );
}

interface BranchCardProps {
  branch: BranchSummary;
  /**
   * The place in the order of entering, or undefined for a card that should just be there.
   */
  enterIndex: number | undefined;
  onPress: () => void;
}

function BranchCard({ branch, enterIndex, onPress }: BranchCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // `stateName` comes from the server and is put through `localizeWord` before it is shown.
  const { code, name, stateName, gstin, isActive } = branch;
  // A branch without a GSTIN says so in words, in the quieter colour. The whole card is pressable,
  // and its test id is built from the branch's code, not from its id.
  return (
    <AppCard enterIndex={enterIndex} onPress={onPress} testID={`branch-${code}`}>
      <View style={styles.card}>
        <View style={styles.head}>
          <CodeTile code={code} muted={!isActive} />
          <View style={styles.names}>
            <Text variant="titleMedium" numberOfLines={2}>
              {name}
            </Text>
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {localizeWord('stateName', stateName)}
            </Text>
          </View>
        </View>
        {gstin ? (
          <Text variant="bodyMedium" style={styles.figures}>{`GSTIN ${gstin}`}</Text>
        ) : (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {t('setup.branches.noRegistration')}
          </Text>
        )}
        <TableChip table={BRANCH_STATUS} value={branchStatus(branch)} />
      </View>
    </AppCard>
  );
}

/**
 * `card` aligns its children to the left so the status chip keeps its own width. `head` has to
 * stretch against that, or `names` would have no free width to fill. Tabular figures give the
 * digits of a GSTIN equal widths, so they line up from card to card.
 */
const styles = StyleSheet.create({
  closed: { paddingTop: spacing.sm },
  card: { gap: spacing.sm, alignItems: 'flex-start' },
  head: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  names: { flex: 1 },
  figures: { fontVariant: ['tabular-nums'] },
});
