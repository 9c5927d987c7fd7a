import type { StatusTone } from '@/components/display/statusTone';
import { labelTable } from '@/i18n/labelTable';
import { t, type Translate } from '@/i18n/translate';

/** From the least strict to the strictest. */
const ALL = ['NotScheduled', 'ScheduleG', 'ScheduleH', 'ScheduleH1', 'ScheduleX'] as const;

/** The schedules of medicines, which say how strictly the law lets them be sold. */
export type Schedule = (typeof ALL)[number];

interface ScheduleMeta {
  tone: StatusTone;
  /** The mark on medicines that need a prescription, the same in every language. */
  shortLabel: 'Rx' | null;
  /** Looked up when it is read. */
  description: string;
}

export const SCHEDULES = labelTable(ALL, (schedule) => `catalog.schedules.${schedule}`);

/** The schedules of medicines that are sold only on prescription. */
export const PRESCRIPTION_SCHEDULES: readonly string[] = ['ScheduleH', 'ScheduleH1', 'ScheduleX'];

/** A number for a schedule by which two can be compared: the stricter one is higher. */
export function strictnessOf(schedule: Schedule): number {
  return ALL.indexOf(schedule);
}

interface Confirmed {
  schedule?: string | null;
  pharmacistConfirmationRequired?: boolean;
}

/** Whether a pharmacist must confirm a medicine that was only heard or read. */
export function needsPharmacist(medicine: Confirmed | null | undefined): boolean {
  const isScheduled = PRESCRIPTION_SCHEDULES.includes(medicine?.schedule ?? '');
  return isScheduled || Boolean(medicine?.pharmacistConfirmationRequired);
}

export const SCHEDULE_META: Readonly<Record<Schedule, ScheduleMeta>> = {
  NotScheduled: meta('NotScheduled', 'neutral'),
  ScheduleG: meta('ScheduleG', 'info'),
  ScheduleH: meta('ScheduleH', 'warning', 'Rx'),
  ScheduleH1: meta('ScheduleH1', 'warning', 'Rx'),
  ScheduleX: meta('ScheduleX', 'warning', 'Rx'),
};

export function scheduleOptions(translate: Translate) {
  return ALL.map((value) => ({
    value,
    label: translate(`catalog.schedules.${value}`),
    description: translate(`catalog.scheduleMeta.${value}`),
  }));
}

function meta(schedule: Schedule, tone: StatusTone, shortLabel: 'Rx' | null = null): ScheduleMeta {
  return {
    tone,
    shortLabel,
    get description() {
      return t(`catalog.scheduleMeta.${schedule}`);
    },
  };
}
