/*
 * Checks how the details of a read prescription are shown and how they are laid over the bill's
 * prescription card. The functions get plain objects and return new values, so a case needs no
 * server or screen. Texts come from the real translations, which is why the expected labels are
 * English.
 */
import { t } from '@/i18n/translate';

import { headerFields, isAnotherPrescription, prefillFrom, withPrefill } from './prescriptionDetails';

const nothing = { matched: 0, ambiguous: 0, unmatched: 0 };

test('the details fill only what was read into the prescription card', () => {
  const patientName = { value: 'Meera Joshi', confidence: 'High' };
  expect(prefillFrom({ ...nothing, patientName })).toEqual({ patientName: 'Meera Joshi' });
  expect(prefillFrom(null)).toEqual({});
});

// The written form is added only when it differs from the value, so "2026-03-05" stands alone
// although it was read.
test.each([
  ['5/3/26', '05 Mar 2026 (written 5/3/26)'],
  ['2026-03-05', '05 Mar 2026'],
  [null, '05 Mar 2026'],
])('a date written as %p shows as "%s"', (text, shown) => {
  const date = { value: '2026-03-05', confidence: 'Medium', text };
  const fields = headerFields(t, { ...nothing, date });
  expect(fields.map(({ label, field }) => [label, field?.value])).toEqual([
    ['Doctor', undefined],
    ['Registration number', undefined],
    ['Patient', undefined],
    ['Date', shown],
  ]);
});

const rao = { doctorName: 'Dr Rao', registration: 'MMC-1', patientName: 'Asha' };

// "Dr Shah" empties MMC-1, which belongs to Dr Rao; another patient leaves the doctor's details
// alone.
test.each([
  [{ doctorName: 'DR. RAO' }, { ...rao, doctorName: 'DR. RAO' }, false],
  [{ doctorName: 'Dr Shah' }, { ...rao, doctorName: 'Dr Shah', registration: '' }, true],
  [{ registration: 'MMC-2' }, { ...rao, doctorName: '', registration: 'MMC-2' }, true],
  [{ patientName: 'Bina' }, { ...rao, patientName: 'Bina' }, true],
])('%j is laid over the card without mixing two doctors', (read, card, isAnother) => {
  expect(withPrefill(rao, read)).toEqual(card);
  expect(isAnotherPrescription(rao, read)).toBe(isAnother);
});
