import { formatBusinessDate } from '@/format/dates';
import { plainName } from '@/format/names';
import type { Translate } from '@/i18n/translate';

import type { PrescriptionReading, ReadField } from './prescriptionReading';
import type { BillPrescription } from '../bill/bill';

/** The details that a read prescription can fill in on the bill. */
export type CardPrefill = Partial<BillPrescription>;

/** The details of a prescription in the order in which they are checked; null for what was not found. */
export function headerFields(t: Translate, reading: PrescriptionReading | null) {
  const { doctorName, doctorRegistrationNumber, patientName, date } = reading ?? {};
  return [
    { key: 'doctorName', label: t('prescriptions.fields.doctor'), field: doctorName ?? null },
    {
      key: 'registration',
      label: t('prescriptions.fields.registration'),
      field: doctorRegistrationNumber ?? null,
    },
    { key: 'patientName', label: t('prescriptions.fields.patient'), field: patientName ?? null },
    {
      key: 'date',
      label: t('prescriptions.fields.date'),
      field: date ? { ...date, value: dateText(t, date) } : null,
    },
  ];
}

/**
 * The details that were read from a prescription. Others are left out, so that the cashier's own entries
 * stay.
 */
export function prefillFrom(reading: PrescriptionReading | null): CardPrefill {
  const card = {
    doctorName: reading?.doctorName?.value,
    registration: reading?.doctorRegistrationNumber?.value,
    patientName: reading?.patientName?.value,
  };
  return Object.fromEntries(Object.entries(card).filter(([, value]) => value));
}

/**
 * The details on the card with those that were read laid over them. Of another doctor nothing stays: whose number it
 * is goes into a register.
 */
export function withPrefill(card: BillPrescription, read: CardPrefill): BillPrescription {
  const isAnotherDoctor = replaces('doctorName', card, read) || replaces('registration', card, read);
  return { ...card, ...(isAnotherDoctor && { doctorName: '', registration: '' }), ...read };
}

/** Whether what was read names another doctor or patient than the card. */
export function isAnotherPrescription(card: BillPrescription, read: CardPrefill): boolean {
  return (['doctorName', 'registration', 'patientName'] as const).some((name) => replaces(name, card, read));
}

function replaces(detail: keyof BillPrescription, card: BillPrescription, read: CardPrefill): boolean {
  const [before, after] = [plainName(card[detail]), plainName(read[detail])];
  return before !== '' && after !== '' && before !== after;
}

function dateText(t: Translate, { value, text }: ReadField): string {
  const date = formatBusinessDate(value);
  return text && text !== value ? t('prescriptions.fields.dateWritten', { date, text }) : date;
}
