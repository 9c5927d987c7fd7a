/*
 * Shows what a branch sold on the prescriptions of each doctor, for a period the user picks. The
 * period and the current day give a date range, and the request for that range is handed to
 * useReportOnDemand. OnDemandAnswer takes the resulting report and renders its list of doctors
 * through the child function, or a line of text when the list is empty.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import { ListRow } from '@/components/lists/ListRow';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchDoctorSales, USUAL_PERIOD } from './doctorSales';
import { OnDemandAnswer, useReportOnDemand } from '../onDemand/ReportOnDemand';
import { ReportRows } from '../onDemand/ReportRows';
import { PeriodChoice } from '../periods/PeriodChoice';
import { itemsSoldRange } from '../periods/reportPeriod';

/** The doctors whose prescriptions the branch sells on, with the value of their bills. */
export function DoctorSalesCard({ branchId }: { branchId: string }) {
  const t = useT();
  const { api } = useAuth();
  const [period, setPeriod] = useState(USUAL_PERIOD);
  // Worked out from the current time on each render instead of being stored, so a card left open
  // past midnight takes the new day at its next render.
  const range = itemsSoldRange(period, todayIst(useNow()));
  // The two ends are listed rather than the range itself, since a range built anew on each render
  // would differ by reference even when its days are the same.
  const report = useReportOnDemand(() => fetchDoctorSales(api, branchId, range), [range.from, range.to]);

  return (
    <AppCard
      icon="doctor"
      title={t('reports.doctors.title')}
      subtitle={t('reports.doctors.subtitle')}
      testID="doctor-sales"
    >
      <PeriodChoice value={period} onChange={setPeriod} testID="doctors-period" />
      <OnDemandAnswer
        report={report}
        icon="account-search-outline"
        title={t('reports.doctors.show')}
        testID="doctors-show"
      >
        {(doctors) =>
          doctors.length === 0 ? (
            <Text variant="bodyMedium">{t('reports.doctors.none')}</Text>
          ) : (
            <ReportRows rows={doctors}>
              {({ doctorName, registrationNumber, bills, patients, value }) => (
                <ListRow
                  key={`${doctorName} ${registrationNumber}`}
                  title={doctorName}
                  description={[registrationNumber, t('reports.doctors.counts', { bills, patients })]
                    .filter(Boolean)
                    .join(' · ')}
                  trailing={<MoneyText amount={value} />}
                />
              )}
            </ReportRows>
          )
        }
      </OnDemandAnswer>
    </AppCard>
  );
}
