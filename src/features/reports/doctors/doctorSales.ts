/*
 * Fetches one branch's sales per doctor between two dates, and puts such rows in order with the
 * highest value first.
 */
import type { ApiClient } from '@/api/createApiClient';
import type { Rupees } from '@/format/money';

import type { ReportPeriod, ReportRange } from '../periods/reportPeriod';

/** The bills that a doctor's prescriptions have brought. */
export interface DoctorSalesRow {
  doctorName: string;
  registrationNumber: string | null;
  bills: number;
  patients: number;
  value: Rupees;
}

export const USUAL_PERIOD: ReportPeriod = 'month';

export function mostValuableFirst(doctors: readonly DoctorSalesRow[]): DoctorSalesRow[] {
  // Sorting works in place, so the copy keeps the caller's array as it was; rows of equal value
  // keep their order.
  return [...doctors].sort((a, b) => b.value - a.value);
}

export function fetchDoctorSales(
  api: ApiClient,
  branchId: string,
  { from, to }: ReportRange,
): Promise<DoctorSalesRow[]> {
  return api.get(`/api/v1/reports/doctors?branchId=${branchId}&from=${from}&to=${to}`);
}
