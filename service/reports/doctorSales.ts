import { mostValuableFirst, type DoctorSalesRow } from '@/features/reports/doctors/doctorSales';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { daysOf } from './reportPeriod';
import { billsAndReturns } from './salesDay';
import { sumInPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import type { Invoice } from '../sales/salesInvoice';

/** The doctors whose prescriptions a branch sold on, by the value of their bills. */
export function doctorSales(state: State, branchId: string, period: ReportRange): DoctorSalesRow[] {
  const byDoctor = new Map<string, Invoice[]>();
  for (const day of daysOf(period)) {
    for (const bill of billsAndReturns(state, branchId, day).posted) {
      if (!bill.doctorName) continue;
      const doctor = written(bill.doctorName);
      const bills = byDoctor.get(doctor) ?? [];
      if (bills.push(bill) === 1) byDoctor.set(doctor, bills);
    }
  }
  return mostValuableFirst([...byDoctor.values()].map(rowOf));
}

/** Not every bill needs the registration number: the doctor's latest one counts. */
function rowOf(bills: Invoice[]): DoctorSalesRow {
  const numbers = bills.map(({ doctorRegistrationNumber }) => doctorRegistrationNumber);
  const patients = bills.map(({ patientName, customerId }) => written(patientName ?? customerId ?? ''));
  return {
    doctorName: bills.at(-1)?.doctorName ?? '',
    registrationNumber: numbers.findLast(Boolean) ?? null,
    bills: bills.length,
    patients: new Set(patients).size,
    value: toRupees(sumInPaise(bills.map(({ payable }) => payable))),
  };
}

/** A doctor's name in one form, however it was typed. */
function written(name: string): string {
  return name
    .toLowerCase()
    .replace(/[\s.]+/g, ' ')
    .trim();
}
