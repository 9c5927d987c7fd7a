/*
 * Checks the texts and chips of a candidate as a user reads them, through the real translations.
 * No component is rendered; plain values go in, and the words and their order are compared.
 */
import { t } from '@/i18n/translate';

import { excludedText, expiryText, groupsText, mrpText, stockText } from './candidateTexts';
import { flagChips, sourceChips } from './substitute';

// Covers one price, a range and no price, with and without a pack; the row with 0 shows that a
// price of zero is not taken for a missing one.
test.each([
  [42, 42, 'Strip', 'MRP ₹42.00 per Strip'],
  [42, null, null, 'MRP ₹42.00'],
  [42, 45.5, 'Strip', 'MRP ₹42.00 – ₹45.50 per Strip'],
  [42, 45.5, null, 'MRP ₹42.00 – ₹45.50'],
  [0, 0, null, 'MRP ₹0.00'],
  [null, null, 'Strip', 'No MRP on record'],
])('an MRP from %p to %p for a %s reads "%s"', (mrpPerPackLow, mrpPerPackHigh, packName, text) => {
  expect(mrpText({ mrpPerPackLow, mrpPerPackHigh, packName })).toBe(text);
});

test('stock, expiry and what is not shown are said in short', () => {
  expect(stockText({ sellableUnits: 1, baseUnit: 'Tablet' })).toBe('1 tablet in stock');
  expect(stockText({ sellableUnits: 1200, baseUnit: 'Tablet' })).toBe('1,200 tablets in stock');
  expect(expiryText({ nearestExpiry: '2026-10-31' })).toBe('Earliest expiry 10/26');
  // The middle count is 0 and must leave no trace in the sentence.
  const excluded = { outOfStock: 2, lessStrictSchedule: 0, inactive: 1 };
  expect(excludedText(excluded)).toBe('Not shown: 2 out of stock here, 1 deactivated.');
  expect(excludedText({ outOfStock: 0, lessStrictSchedule: 0, inactive: 0 })).toBeNull();
  expect(groupsText({ approvedGroups: 2, groupsAwaitingApproval: 1 })).toBe(
    '2 approved groups · 1 group awaiting pharmacist approval',
  );
  expect(groupsText({})).toBeNull();
});

test('a candidate shows what to mind before why it is offered', () => {
  const groups = [
    { id: '1', name: 'Fever' },
    { id: '2', name: 'Pain' },
  ];
  // The prescription flag is passed first yet comes out after the schedule, since the chips have a
  // fixed order. "New" is unknown and gives no chip.
  const flags = flagChips(t, { flags: ['PrescriptionRequired', 'ScheduleH1', 'New'], reviewRequired: true });
  // Sources keep the order in which they are passed, and one approved source becomes a chip for
  // each named group.
  const sources = sourceChips(t, { sources: ['ApprovedGroup', 'ExactComposition', 'New'], groups });
  expect([...flags, ...sources].map(({ label }) => label)).toEqual([
    'Schedule H1',
    'Prescription',
    'Manual review',
    'Group: Fever',
    'Group: Pain',
    'Same composition',
  ]);
  // Without named groups one general chip stands in for them.
  expect(sourceChips(t, { sources: ['ApprovedGroup'], groups: [] })).toMatchObject([
    { label: 'Approved group' },
  ]);
});
