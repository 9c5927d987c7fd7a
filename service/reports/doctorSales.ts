import { mostValuableFirst, type DoctorSalesRow } from '@/features/reports/doctors/doctorSales';
import type { ReportRange } from '@/features/reports/periods/reportPeriod';

import { daysOf } from './reportPeriod';
import { billsAndReturns, keptFor } from './salesDay';
import { sumInPaise, toRupees } from '../money/amounts';
import type { State } from '../records/state';
import { isKept, type Invoice } from '../sales/salesInvoice';

/** The doctors whose prescriptions a branch sold on, by the value of what their patients have kept. */
export function doctorSales(state: State, branchId: string, period: ReportRange): DoctorSalesRow[] {
  const bills = daysOf(period)
    .flatMap((day) => billsAndReturns(state, branchId, day).posted)
    .filter(({ doctorName, lines }) => doctorName && lines.some(isKept));
  // Two doctors can have one name. Not every bill needs the registration number: then it is the name's latest one.
  const numbers = new Map(
    bills.filter(registration).map((bill) => [written(bill.doctorName), registration(bill)]),
  );
  const byDoctor = new Map<string, Invoice[]>();
  for (const bill of bills) {
    const name = written(bill.doctorName);
    const doctor = registration(bill) || (numbers.get(name) ?? name);
    const known = byDoctor.get(doctor) ?? [];
    if (known.push(bill) === 1) byDoctor.set(doctor, known);
  }
  return mostValuableFirst([...byDoctor.values()].map((ofDoctor) => rowOf(state, ofDoctor)));
}

function rowOf(state: State, bills: Invoice[]): DoctorSalesRow {
  const numbers = bills.map(({ doctorRegistrationNumber }) => doctorRegistrationNumber);
  const patients = bills.map(({ patientName, customerId }) => written(patientName ?? customerId));
  return {
    doctorName: bills.at(-1)?.doctorName ?? '',
    registrationNumber: numbers.findLast(Boolean) ?? null,
    bills: bills.length,
    patients: new Set(patients).size,
    value: toRupees(sumInPaise(bills.map((bill) => keptFor(state, bill)))),
  };
}

/** A registration number by its digits: "MMC-48213" and "48213" are one. Who doesn't know it types "0" or "NA". */
function registration({ doctorRegistrationNumber }: Invoice): string {
  return (doctorRegistrationNumber ?? '').replace(/\D/g, '').replace(/^0+/, '');
}

/** A name in one form, however it was typed. */
function written(name: string | null): string {
  return (name ?? '')
    .toLowerCase()
    .replace(/[\s.]+/g, ' ')
    .trim();
}
