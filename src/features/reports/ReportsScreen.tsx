/*
 * Chooses which report tabs a user gets and draws the chosen one under a shared header. Access
 * filters the list of tabs, the chosen tab is looked up in what remains, and a locked screen
 * stands in when nothing does. The month and the GST choice live here rather than in the tabs,
 * because a tab is mounted anew on each switch and would lose them. A pull to refresh reaches the
 * tabs through RefreshedParts, except on the registers tab, which gets no refresh handler.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { SegmentedField } from '@/components/fields/SegmentedField';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useResponsive } from '@/components/layout/useResponsive';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { FadeInView } from '@/components/motion/FadeInView';
import { LockedScreen } from '@/components/states/LockedScreen';
import { todayIst } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import type { Access } from '@/session/access';
import { useAuth } from '@/session/useAuth';
import { layout, spacing } from '@/theme/tokens';

import { USUAL_GST_CHOICE, usualMonth } from './gstReturns/gstReturns';
import { GstTab } from './gstReturns/GstTab';
import { MonthChoice } from './periods/MonthChoice';
import { RefreshedParts, usePullToRefresh } from './pullToRefresh';
import { RegistersTab } from './RegistersTab';
import { SalesTab } from './sales/SalesTab';

interface ReportTab {
  value: 'gst' | 'registers' | 'sales';
  isOffered: (access: Access) => boolean;
  /** Whether the tab is about the month that is chosen above the tabs. */
  hasMonth: boolean;
}

/**
 * The order counts twice: it is the order of the tabs on screen, and the first one offered is
 * opened when no other is chosen.
 */
const REPORT_TABS: readonly ReportTab[] = [
  { value: 'gst', isOffered: ({ canOrgWide }) => canOrgWide('gst.reports'), hasMonth: true },
  {
    value: 'registers',
    // The registers and the sales are about one branch, so without a branch they aren't offered,
    // whatever the permissions say. The GST tab asks for an organisation-wide right instead.
    isOffered: ({ branch, can }) => branch !== null && can('reports.financial'),
    hasMonth: true,
  },
  {
    value: 'sales',
    isOffered: ({ branch, can }) => branch !== null && can('reports.view'),
    hasMonth: false,
  },
];

/** From this width on, cards stand in two columns. */
const TWO_COLUMNS_WIDTH = 600;
const LARGEST_FONT_SCALE = 1.5;

/** What the pharmacy has sold, bought and owes in GST, for its owner and its accountant. */
export function ReportsScreen({ route }: ScreenProps<'Reports'>) {
  const t = useT();
  const auth = useAuth();
  const { isTablet, contentWidth, fontScale } = useResponsive();
  const { parts, refreshing, refresh } = usePullToRefresh();
  // Read once when the screen mounts, so the day given to the month choice doesn't move if the
  // screen stays open past midnight.
  const [openedOn] = useState(() => todayIst());
  const [month, setMonth] = useState(usualMonth(openedOn));
  const [gst, setGst] = useState(USUAL_GST_CHOICE);
  // Stays false until the user presses a tab, so the first tab appears without the fade.
  const [hasSwitched, setHasSwitched] = useState(false);

  // Whoever opens the screen anew from elsewhere wants the tab that is named there.
  const [params, setParams] = useState(route.params);
  const [chosen, setChosen] = useState(params?.tab);
  // State is set during render, so React renders again with the new tab before it draws the
  // children. Remembering the params ends the loop, as the next pass finds them equal. Params that
  // name no tab leave the chosen one as it is.
  if (route.params !== params) {
    setParams(route.params);
    setChosen(route.params?.tab ?? chosen);
  }

  const tabs = REPORT_TABS.filter(({ isOffered }) => isOffered(auth));
  // A chosen tab that this user isn't offered falls back to the first one offered. Only an empty
  // list leaves tab undefined.
  const tab = tabs.find(({ value }) => value === chosen) ?? tabs[0];
  if (!tab) {
    return (
      <LockedScreen
        title={t('reports.screen.noneTitle')}
        body={t('reports.screen.noneBody')}
        testID="reports-screen"
      />
    );
  }

  // Larger text needs more room, so the limit grows with the font scale, held between 1 and 1.5. A
  // scale of 0.85 still asks for 600, 1.3 asks for 780, and 2 asks for 900 rather than 1200.
  const two =
    isTablet && contentWidth >= TWO_COLUMNS_WIDTH * Math.min(LARGEST_FONT_SCALE, Math.max(1, fontScale));
  const maxWidth = two ? layout.maxContentWidth : layout.formMaxWidth;
  const { branch } = auth;
  // A single tab without a month, such as sales alone, would leave the header frame empty.
  const hasHeader = tabs.length > 1 || tab.hasMonth;

  return (
    <ScreenContainer
      testID="reports-screen"
      maxWidth={maxWidth}
      refreshing={refreshing}
      onRefresh={tab.value === 'registers' ? undefined : refresh}
      header={
        hasHeader && (
          <ListHeaderFrame maxWidth={maxWidth}>
            {tabs.length > 1 && (
              <SegmentedField
                label={t('reports.screen.report')}
                hideLabel
                tight
                options={tabs.map(({ value }) => ({ value, label: t(`reports.screen.tabs.${value}`) }))}
                value={tab.value}
                onChange={(value) => {
                  setHasSwitched(true);
                  setChosen(value);
                }}
                testID="reports-tab"
              />
            )}
            {tab.hasMonth && (
              <MonthChoice today={openedOn} value={month} onChange={setMonth} testID="reports-month" />
            )}
          </ListHeaderFrame>
        )
      }
    >
      <RefreshedParts value={parts}>
        {/* What belongs to a branch begins anew in another one. */}
        <FadeInView
          key={`${tab.value} ${branch?.branchId}`}
          enabled={hasSwitched}
          duration="fast"
          style={styles.tab}
        >
          {tab.value === 'gst' && <GstTab month={month} choice={gst} onChoice={setGst} two={two} />}
          {branch && tab.value === 'registers' && <RegistersTab branch={branch} month={month} />}
          {branch && tab.value === 'sales' && <SalesTab branchId={branch.branchId} two={two} />}
        </FadeInView>
      </RefreshedParts>
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({ tab: { gap: spacing.lg } });
