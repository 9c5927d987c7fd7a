/*
 * Expected texts show the no-break space as "_". In "12 gift packs" the "g" is no unit, because a
 * letter follows it.
 */
import { wholeFigures } from './wholeFigures';

test.each([
  ['Levocetirizine 5 mg Tablets', 'Levocetirizine 5_mg Tablets'],
  ['Overdue since 29 Dec 2026 · 2 bills', 'Overdue since 29_Dec_2026 · 2 bills'],
  ['01 दिस॰ 2026, 04:05 PM तक', '01_दिस॰_2026, 04:05_PM तक'],
  ['HSN 30049011 is new', 'HSN_30049011 is new'],
  ['12 gift packs', '12 gift packs'],
])('no line break parts a figure from what it counts in "%s"', (text, whole) => {
  expect(wholeFigures(text)).toBe(whole.replaceAll('_', '\u00a0'));
});
