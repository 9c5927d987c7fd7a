/*
 * Lets the user pick a register and a period, and prints that register for one branch. Both
 * choices live in this card's state and start from USUAL_REGISTER. A press on the button turns the
 * period into two dates, builds the query and hands the page's path and a title to the print
 * function of useReportFile. The same hook gives the progress that the button shows and the error
 * under it.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { FilterChips } from '@/components/lists/FilterChips';
import { todayIst } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';

import { USUAL_REGISTER, REGISTER_KINDS } from './drugRegister';
import { useReportFile } from '../onDemand/useReportFile';
import { PeriodChoice } from '../periods/PeriodChoice';
import { itemsSoldRange } from '../periods/reportPeriod';

/** Prints the registers of medicines that are easily misused. */
export function ControlledRegisterCard({ branchId }: { branchId: string }) {
  const t = useT();
  const [kind, setKind] = useState(USUAL_REGISTER.kind);
  const [period, setPeriod] = useState(USUAL_REGISTER.period);
  // The text joins branch, register and period, so it differs as soon as one of the three does.
  const { print, printing, error } = useReportFile(`${branchId} ${kind} ${period}`);

  const printRegister = () => {
    // Today's date is read at the press, not at render, so a card that stays open past midnight
    // doesn't print an old range.
    const { from, to } = itemsSoldRange(period, todayIst());
    const query = `branchId=${branchId}&from=${from}&to=${to}&kind=${kind}`;
    return print(
      `/api/v1/reports/controlled-register/print/html?${query}`,
      `${kind} register ${from} to ${to}`,
    );
  };

  return (
    <AppCard
      icon="book-lock-outline"
      title={t('reports.register.title')}
      subtitle={t('reports.register.subtitle')}
      testID="drug-registers"
    >
      <FilterChips
        options={REGISTER_KINDS.map((value) => ({ value, label: t(`reports.register.kinds.${value}`) }))}
        value={kind}
        onChange={setKind}
        accessibilityLabel={t('reports.register.kind')}
        testID="register-kind"
      />
      <PeriodChoice value={period} onChange={setPeriod} testID="register-period" />
      <ButtonsRow>
        <AppButton
          icon="printer-outline"
          title={t('reports.register.print')}
          loading={printing}
          onPress={printRegister}
          testID="register-print"
        />
      </ButtonsRow>
      <FormError message={formMessage(error)} />
    </AppCard>
  );
}
