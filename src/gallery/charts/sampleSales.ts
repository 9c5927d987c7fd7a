import { addDays } from '@/format/dates';

/** Stands for today in every sample; a Tuesday. */
export const TODAY = '2026-10-13';

const DAYS = 91;
const SUNDAY = 0;
const SATURDAY = 6;
/** The day that is still running has sold this part of its sales. */
const SO_FAR = 0.55;
const AVERAGE_BILL = 430;

export interface SampleDay {
  date: string;
  /** 0 for Sunday. */
  weekday: number;
  invoices: number;
  sales: number;
  refunds: number;
  netSales: number;
}

/** Three months of a shop's sales up to today: busy Saturdays, slow Sundays, now and then a closed day. */
export function sampleSales(scale: number): SampleDay[] {
  return Array.from({ length: DAYS }, (_, index) => {
    const date = addDays(TODAY, index - (DAYS - 1));
    const weekday = new Date(date).getUTCDay();
    const isClosed = index % 19 === 7;
    const raw = isClosed ? 0 : (4300 + 1100 * Math.sin(index / 5) + weekdayExtra(weekday)) * scale;
    const sales = Math.round((date === TODAY ? raw * SO_FAR : raw) * 100) / 100;
    return {
      date,
      weekday,
      invoices: Math.round(sales / AVERAGE_BILL),
      sales,
      refunds: 0,
      netSales: sales,
    };
  });
}

function weekdayExtra(weekday: number): number {
  if (weekday === SUNDAY) return -1700;
  return weekday === SATURDAY ? 1300 : 0;
}
