import type { ReportPeriod } from '../periods/reportPeriod';

/** The drug registers that the law asks for: two schedules, and narcotics of any schedule. */
export const REGISTER_KINDS = ['ScheduleH1', 'ScheduleX', 'Narcotic'] as const;
export type RegisterKind = (typeof REGISTER_KINDS)[number];

export const USUAL_REGISTER: { kind: RegisterKind; period: ReportPeriod } = {
  kind: 'ScheduleH1',
  period: 'month',
};
