/*
 * Pins the minute at which each greeting starts in India: 22:30 UTC is 04:00 there, 06:30 is 12:00
 * and 11:30 is 17:00.
 */
import { t } from '@/i18n/translate';

import { greetingLine } from './HomeHeader';

it.each([
  ['2025-03-14T22:29:00Z', 'Good evening, Asha'],
  ['2025-03-14T22:30:00Z', 'Good morning, Asha'],
  ['2025-03-15T06:30:00Z', 'Good afternoon, Asha'],
  ['2025-03-15T11:30:00Z', 'Good evening, Asha'],
])('at %s it says "%s"', (instant, greeting) => {
  expect(greetingLine(t, { displayName: 'Asha Nair', username: 'asha' }, new Date(instant))).toBe(greeting);
});
