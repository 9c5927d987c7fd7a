/*
 * Checks the wording and tone that dueInfo gives a date, counted from 5 March 2025.
 */
import { dueInfo } from './orderTexts';

it.each([
  ['2025-03-02', 'Late by 3 days', 'error'],
  ['2025-03-05', 'Due today', 'warning'],
  ['2025-03-06', 'Due tomorrow', 'info'],
  ['2025-03-10', 'Due in 5 days', 'info'],
])('says of what is due on %s: "%s"', (date, label, tone) => {
  expect(dueInfo(date, '2025-03-05')).toMatchObject({ label, tone });
});
