import { formatBusinessDate } from '@/format/dates';
import type { Translate } from '@/i18n/translate';

import type { PrescriptionReading, ReadField } from './prescriptionReading';

/** The details that a read prescription can fill in on the bill. */
export type CardPrefill = Partial<Record<'doctorName' | 'registration' | 'patientName', string>>;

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

function dateText(t: Translate, { value, text }: ReadField): string {
  const date = formatBusinessDate(value);
  return text && text !== value ? t('prescriptions.fields.dateWritten', { date, text }) : date;
}
