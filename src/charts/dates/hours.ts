import { istHour } from '@/format/dates';

import { toFigure, type Figure } from '../drawing/figures';

interface Bill {
  createdAt?: string | null;
  payable?: Figure | null;
  total?: Figure | null;
}

export interface HourBucket {
  key: string;
  /** 0 to 23, by the clock in India. */
  hour: number;
  label: string;
  count: number;
  amount: number;
}

/** The name of an hour, "9 AM". Hours beyond midnight belong to the next day. */
export function hourLabel(hour: number): string {
  const ofDay = ((Math.floor(hour) % 24) + 24) % 24;
  return `${ofDay % 12 || 12} ${ofDay < 12 ? 'AM' : 'PM'}`;
}

/** The hour that begins at the given one: "9–10 AM", "11 AM–12 PM". */
export function hourRangeLabel(hour: number): string {
  const start = hourLabel(hour);
  const end = hourLabel(hour + 1);
  const sharesHalf = start.slice(-2) === end.slice(-2);
  return `${sharesHalf ? start.slice(0, -3) : start}–${end}`;
}

/** All 24 hours of a day with the bills that were made in them. */
export function bucketByHour(bills: readonly Bill[] | null | undefined): HourBucket[] {
  const hours = Array.from({ length: 24 }, (_, hour) => ({
    key: `h${hour}`,
    hour,
    label: hourLabel(hour),
    count: 0,
    amount: 0,
  }));
  for (const { createdAt, payable, total } of bills ?? []) {
    const bucket = hours[istHour(createdAt) ?? -1];
    if (!bucket) continue;
    bucket.count += 1;
    bucket.amount += toFigure(payable ?? total);
  }
  return hours;
}

/** The part of the day to show: from the first to the last busy hour, but at least so many hours. */
export function hourSpan(
  hours: readonly Pick<HourBucket, 'count'>[],
  least = 6,
): { first: number; last: number } | null {
  const isBusy = ({ count }: Pick<HourBucket, 'count'>) => count > 0;
  const firstBusy = hours.findIndex(isBusy);
  const lastBusy = hours.findLastIndex(isBusy);
  if (firstBusy === -1) return null;

  const length = Math.min(24, Math.max(1, least));
  const last = Math.max(lastBusy, Math.min(23, firstBusy + length - 1));
  const first = Math.min(firstBusy, last - length + 1);
  return { first, last };
}
