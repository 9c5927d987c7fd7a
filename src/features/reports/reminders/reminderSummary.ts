import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

import type { ReportPeriod } from '../periods/reportPeriod';

interface ReminderCounts {
  messages: number;
  /** Who bought again soon after being reminded. */
  customersBack: number;
  /** What they bought for. */
  sales: Rupees;
}

export interface WonBackSale {
  invoiceId: string;
  customerName: string;
  productName: string;
  sentOn: string;
  boughtOn: string;
  invoiceNumber: string;
  payable: Rupees;
}

/** The reminders of a period, and the sales that followed them. */
export interface ReminderSummary {
  total: ReminderCounts;
  refill: ReminderCounts;
  stopped: ReminderCounts;
  wonBack: WonBackSale[];
}

export const USUAL_PERIOD: ReportPeriod = 'month';

export function fetchReminderSummary(api: ApiClient, from: string, to: string): Promise<ReminderSummary> {
  return api.get(`/api/v1/customers/reminders/summary?from=${from}&to=${to}`);
}
