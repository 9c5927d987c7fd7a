import { formatBusinessDate, isIsoDate } from '@/format/dates';

interface Batch {
  batchId?: string | null;
  status?: string | null;
  expiryDate?: string | null;
}

export interface MonthBucket {
  /** "2025-03" */
  key: string;
  label: string;
  count: number;
}

export interface ExpiryBuckets {
  expired: number;
  months: MonthBucket[];
  /** Batches that expire after the last of the months. */
  later: number;
}

/** Counts each batch once, in the month in which it expires, beginning with the month of the start date. */
export function bucketByMonth(
  batches: readonly Batch[] | null | undefined,
  startDate: string,
  monthCount = 4,
): ExpiryBuckets {
  const firstMonth = monthNumber(startDate);
  const months = firstMonth === null ? [] : emptyMonths(firstMonth, monthCount);
  const counted = new Set<string>();
  let expired = 0;
  let later = 0;

  for (const { batchId, status, expiryDate } of batches ?? []) {
    if (batchId && counted.has(batchId)) continue;
    if (status === 'Expired') {
      expired += 1;
    } else {
      const month = monthNumber(expiryDate);
      if (month === null || firstMonth === null) continue;
      // A batch past its date that the server hasn't marked yet needs attention first of all.
      const bucket = months[Math.max(0, month - firstMonth)];
      if (bucket) bucket.count += 1;
      else later += 1;
    }
    if (batchId) counted.add(batchId);
  }
  return { expired, months, later };
}

/** Months since the year 0. */
function monthNumber(date: string | null | undefined): number | null {
  if (!date || !isIsoDate(date)) return null;
  const [year = 0, month = 0] = date.split('-').map(Number);
  return year * 12 + month - 1;
}

function emptyMonths(first: number, count: number): MonthBucket[] {
  return Array.from({ length: Math.max(0, Math.floor(count)) }, (_, index) => {
    const month = first + index;
    const key = `${Math.floor(month / 12)}-${String((month % 12) + 1).padStart(2, '0')}`;
    const [, label = ''] = formatBusinessDate(`${key}-01`).split(' ');
    return { key, label, count: 0 };
  });
}
