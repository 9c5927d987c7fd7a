import { monthRange, type ReportRange } from '@/features/reports/periods/reportPeriod';
import { dayNumber, dayText, isIsoDate, todayIst } from '@/format/dates';

import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A year with its leap day: nothing is reported of more at once. */
const MAX_REPORT_DAYS = 366;

/**
 * The first and the last day of the report that a request asks for. A period that isn't over yet ends today.
 */
export function checkPeriod(
  { from = '', to: last = '' }: Partial<Record<string, string>>,
  { now }: Pick<Service, 'now'>,
): ReportRange {
  const today = todayIst(now());
  const to = last < today ? last : today;
  if (!isIsoDate(from) || !isIsoDate(last) || from > to) {
    const isLate = isIsoDate(from) && from > today;
    const detail = isLate ? "The period can't end after today." : fieldMessage('theEndDateMustBeOn');
    refuse('report.period_invalid', { detail });
  }
  if (daysOf({ from, to }).length > MAX_REPORT_DAYS) {
    refuse('report.period_too_long', { values: { maxSummaryDays: MAX_REPORT_DAYS } });
  }
  return { from, to };
}

/**
 * The first and the last day of the month that a GST return is asked for, such as "2025-03". Refused before
 * the month has begun.
 */
export function checkMonth(month: string, { now }: Pick<Service, 'now'>): ReportRange {
  if (!isIsoDate(`${month}-01`)) {
    refuse('validation_failed', { errors: { month: [fieldMessage('monthMustBeYyyyMm')] } });
  }
  const period = monthRange(month);
  if (period.from > todayIst(now())) refuse('gst_report.month_future');
  return period;
}

/** Every day of a period, the first one first. */
export function daysOf({ from, to }: ReportRange): string[] {
  const first = dayNumber(from) ?? 0;
  const count = (dayNumber(to) ?? 0) - first + 1;
  return Array.from({ length: Math.max(0, count) }, (_, day) => dayText(first + day));
}
