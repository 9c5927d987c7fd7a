/*
 * Shows the financial years of the business and lets those with the right to it close or reopen
 * one. The loaded list is split into the current year, drawn as a card with its progress, and the
 * others, drawn as a timeline. A button on either only asks: it hands its year to the shared
 * record action, whose dialog must be confirmed before anything is sent. Once the change is done
 * or refused the list is loaded again, so what is shown comes from the server and not from a local
 * guess.
 */
import { StyleSheet, View } from 'react-native';

import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Timeline } from '@/components/cards/Timeline';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { DataScreen } from '@/components/states/DataScreen';
import { useRecordAction } from '@/data/useRecordAction';
import { useScreenData } from '@/data/useScreenData';
import { formatBusinessDate, formatPeriod, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  closeYear,
  daysOf,
  fetchFinancialYears,
  isOpen,
  reopenYear,
  splitYears,
  type FinancialYear,
} from './financialYear';

/**
 * Shared by the status chips and the timeline's nodes, so that a year looks the same in both. The
 * keys are the two values of a year's status.
 */
const LOOKS = {
  Open: { icon: 'lock-open-variant-outline', tone: 'success' },
  Closed: { icon: 'lock-outline', tone: 'neutral' },
} as const;

/** The years of the business's books. In a closed one nothing new can be dated. */
export function FinancialYearsScreen() {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // The same query feeds the screen, the reload after a change and the check of its outcome below.
  const years = useScreenData(() => fetchFinancialYears(api));
  // One action serves both directions. Which one is meant follows from the status of the year that
  // was asked about, so that object must keep the status it had when the button was pressed.
  const change = useRecordAction({
    // An open year is closed and any other is reopened. The idempotency key goes along with the
    // request, so that a repeat with the same key can be told from a second change.
    send: (year: FinancialYear, { idempotencyKey }) =>
      (isOpen(year) ? closeYear : reopenYear)(api, year, idempotencyKey),
    // The year here is the one from before the change: if it was open, it has just been closed,
    // and the message says so. Reading the status the other way round would announce the opposite.
    onDone: (_changed, year) => {
      show(t(isOpen(year) ? 'setup.years.closedSnack' : 'setup.years.reopenedSnack', { code: year.code }), {
        tone: 'success',
      });
      void years.reload();
    },
    onRefused: years.reload,
    // Tells from the loaded list whether the change took place: the same year now has another
    // status than when it was asked about. If 2026 was asked about while Open and the list has it
    // as Closed, this is true. Without loaded data it is undefined.
    outcome: (year) =>
      years.data?.some((now) => now.startYear === year.startYear && now.status !== year.status),
    byWhomever: true,
  });
  const { asked } = change;
  // False as well while nothing is asked, in which case the dialog's texts fall back to those for
  // reopening.
  const closes = asked !== undefined && isOpen(asked);
  // Without this right there is no handler, and without a handler neither the current year's card
  // nor the timeline draws a button.
  const ask = canOrgWide('settings.manage') ? change.ask : undefined;

  return (
    <DataScreen testID="financial-years-screen" query={years} skeleton="detail" refreshable maxWidth="list">
      {(loaded) => {
        // There may be no current year. Then its card is left out and the heading speaks of all
        // years, not of the others.
        const { current, others } = splitYears(loaded);
        return (
          <>
            {current && <CurrentYear year={current} onChange={ask} />}
            <InfoNote>{t('setup.years.note')}</InfoNote>
            {others.length > 0 && (
              <View style={styles.others}>
                <SectionHeader title={t(current ? 'setup.years.others' : 'setup.years.all')} />
                <Timeline
                  nodeOffset={20}
                  items={others.map((year) => {
                    const { icon, tone } = LOOKS[isOpen(year) ? 'Open' : 'Closed'];
                    return { key: year.code, nodeIcon: icon, tone, year };
                  })}
                  renderItem={({ year }) => (
                    <AppCard
                      title={year.code}
                      subtitle={formatPeriod(year.startDate, year.endDate)}
                      right={<YearStatus year={year} />}
                      actions={ask && <YearButton year={year} onPress={ask} />}
                      testID={`fy-${year.code}`}
                    />
                  )}
                />
              </View>
            )}
            <ConfirmDialog
              {...change.dialog}
              destructive={closes}
              title={t(closes ? 'setup.years.confirmClose' : 'setup.years.confirmReopen', {
                code: asked?.code,
              })}
              message={t(closes ? 'setup.years.closeBody' : 'setup.years.reopenBody')}
              confirmLabel={t(closes ? 'setup.years.close' : 'setup.years.reopen')}
            >
              {closes && asked.isCurrent && (
                <InfoNote tone="warning">{t('setup.years.currentWarning')}</InfoNote>
              )}
            </ConfirmDialog>
          </>
        );
      }}
    </DataScreen>
  );
}

interface YearProps {
  year: FinancialYear;
  /** Without it one may only look. */
  onChange?: (year: FinancialYear) => void;
}

/**
 * The progress bar counts today as gone. For a year from 1 April 2026 to 31 March 2027, on 1 April
 * 1 of 365 days has gone and 364 are left; on 31 March none are left and the label changes to that
 * of the last day.
 */
function CurrentYear({ year, onChange }: YearProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Today is the date in India, whatever time zone the device is set to.
  const { gone, left, total } = daysOf(year, todayIst(useNow()));
  const date = formatBusinessDate(year.endDate);
  return (
    <AppCard
      icon="calendar-check-outline"
      title={t('setup.years.fy', { code: year.code })}
      subtitle={t('setup.years.current')}
      right={<YearStatus year={year} />}
      actions={onChange && <YearButton year={year} onPress={onChange} />}
      testID={`fy-${year.code}`}
    >
      <View style={styles.current}>
        <Text variant="bodyLarge">{formatPeriod(year.startDate, year.endDate)}</Text>
        <ProgressBar
          value={total > 0 ? gone / total : 0}
          tone={isOpen(year) ? 'primary' : 'outline'}
          label={left > 0 ? t('setup.years.daysLeft', { count: left, date }) : t('setup.years.lastDay')}
          accessibilityLabel={t('setup.years.progressA11y', { gone, total, left })}
        />
        {!isOpen(year) && (
          <Text variant="bodyMedium" style={{ color: colors.error }}>
            {t('setup.years.closedNote')}
          </Text>
        )}
      </View>
    </AppCard>
  );
}

function YearStatus({ year }: { year: FinancialYear }) {
  const t = useT();
  return isOpen(year) ? (
    <StatusChip size="sm" {...LOOKS.Open} label={t('setup.years.open')} />
  ) : (
    <StatusChip size="sm" variant="outline" {...LOOKS.Closed} label={t('setup.years.closed')} />
  );
}

/**
 * Passes the whole year on, not just its code, because the action needs the status to choose
 * between closing and reopening.
 */
function YearButton({ year, onPress }: { year: FinancialYear; onPress: (year: FinancialYear) => void }) {
  const t = useT();
  const closes = isOpen(year);
  return (
    <AppButton
      size="sm"
      variant={closes ? 'destructive' : 'tonal'}
      icon={closes ? 'calendar-lock-outline' : 'lock-open-variant-outline'}
      title={t(closes ? 'setup.years.close' : 'setup.years.reopen')}
      onPress={() => onPress(year)}
      testID={`fy-${closes ? 'close' : 'reopen'}-${year.code}`}
    />
  );
}

const styles = StyleSheet.create({
  others: { gap: spacing.md },
  current: { gap: spacing.md },
});
