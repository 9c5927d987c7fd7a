/*
 * Checks how instants and business dates are read, shown and counted in India's time zone.
 * Instants are shifted to UTC+05:30 first, while plain dates keep their day. Tables of inputs
 * cover each kind of text, including ones that are no date and give an empty text or null.
 */
import { setCurrentLanguage } from '@/i18n/translate';

import {
  addDays,
  dayNumber,
  dayParts,
  formatBusinessDate,
  formatDate,
  formatDateTime,
  formatDayLabel,
  formatRelative,
  formatTime,
  formatWeekLabel,
  isIsoDate,
  shortDate,
  todayIst,
} from './dates';
import { formatExpiry } from './expiry';

// The language outlives a test, so the Hindi one would otherwise change the names that later tests
// expect.
afterEach(() => setCurrentLanguage('en'));

// A text without a zone counts as UTC: 06:30 becomes 12:00 PM. At 18:30 UTC the next Indian day
// begins.
test.each([
  ['2026-10-12T04:30:00Z', '12 Oct 2026', '12 Oct 2026, 10:00 AM', '10:00 AM'],
  ['2026-10-12T10:35:00.1234567Z', '12 Oct 2026', '12 Oct 2026, 04:05 PM', '4:05 PM'],
  ['2026-10-12T16:05:00+05:30', '12 Oct 2026', '12 Oct 2026, 04:05 PM', '4:05 PM'],
  ['2025-03-07T06:30:00', '07 Mar 2025', '07 Mar 2025, 12:00 PM', '12:00 PM'],
  [Date.UTC(2025, 2, 7, 18, 30), '08 Mar 2025', '08 Mar 2025, 12:00 AM', '12:00 AM'],
  [new Date('2025-03-07T18:45:00Z'), '08 Mar 2025', '08 Mar 2025, 12:15 AM', '12:15 AM'],
  [null, '', '', ''],
  ['', '', '', ''],
  ['soon', '', '', ''],
])('the instant %p shows as the day and time in India', (instant, date, dateTime, time) => {
  expect([formatDate(instant), formatDateTime(instant), formatTime(instant)]).toEqual([date, dateTime, time]);
});

// The formatters differ in strictness: `formatBusinessDate` and `formatExpiry` accept 30 February
// because they only take the text apart, while the labels need a real day. An instant at 20:00 UTC
// is already 01:30 on Saturday in India.
test.each([
  ['2027-08-31', '31 Aug 2027', 'Tue, 31 Aug', 'Week of 31 Aug', '08/27'],
  ['2025-03-07', '07 Mar 2025', 'Fri, 7 Mar', 'Week of 7 Mar', '03/25'],
  ['2025-02-30', '30 Feb 2025', '', '', '02/25'],
  ['2025-03-07T20:00:00Z', '', 'Sat, 8 Mar', 'Week of 8 Mar', '03/25'],
  ['2026-09', '', '', '', '09/26'],
  ['7/3/2025', '', '', '', ''],
  [null, '', '', '', ''],
])('the day %p shows as date, day, week and expiry month', (day, date, dayLabel, weekLabel, expiry) => {
  expect([formatBusinessDate(day), formatDayLabel(day), formatWeekLabel(day), formatExpiry(day)]).toEqual([
    date,
    dayLabel,
    weekLabel,
    expiry,
  ]);
});

test('dates in Hindi have Hindi names and Western digits', () => {
  setCurrentLanguage('hi');
  expect(formatDateTime('2026-10-12T04:30:00Z')).toBe('12 अक्टू॰ 2026, 10:00 AM');
  expect(formatDayLabel('2025-03-07')).toBe('शुक्र, 7 मार्च');
  expect(shortDate('2025-03-07')).toBe('07 मार्च');
});

// Below 24 hours the elapsed time counts, after that the calendar days: 5 March at 23:00 is only
// 37 hours back but two days ago. The first row lies 30 seconds ahead and still reads "just now".
// Seven days back, the date takes over.
test.each([
  ['2025-03-07T12:00:30+05:30', 'just now', 'just now'],
  ['2025-03-07T11:59:31+05:30', 'just now', 'just now'],
  ['2025-03-07T11:59:00+05:30', '1 min ago', '1 minute ago'],
  ['2025-03-07T11:15:00+05:30', '45 min ago', '45 minutes ago'],
  ['2025-03-07T09:00:00+05:30', '3 h ago', '3 hours ago'],
  ['2025-03-06T12:30:00+05:30', '23 h ago', '23 hours ago'],
  ['2025-03-06T10:00:00+05:30', 'yesterday', 'yesterday'],
  ['2025-03-05T23:00:00+05:30', '2 days ago', '2 days ago'],
  ['2025-03-01T10:00:00+05:30', '6 days ago', '6 days ago'],
  ['2025-02-28T12:00:00+05:30', '28 Feb 2025', '28 Feb 2025'],
  ['', '', ''],
])('%p is %p at noon on 7 March', (instant, short, long) => {
  const now = '2025-03-07T12:00:00+05:30';
  expect(formatRelative(instant, { now })).toBe(short);
  expect(formatRelative(instant, { now, long: true })).toBe(long);
});

test('a business date keeps its day, an instant takes the day in India', () => {
  const saturday = { year: 2025, month: 2, day: 8, weekday: 6 };
  expect(dayParts('2025-03-08')).toEqual(saturday);
  expect(dayParts('2025-03-07T18:30:00Z')).toEqual(saturday);
  expect(dayParts('2025-13-01')).toBeNull();
});

// `Date.UTC` rolls 31 April over to 1 May, and the month no longer matches. It reads year 50 as
// 1950, so "0050" fails on the year.
test.each([
  ['2024-02-29', true],
  ['2023-02-29', false],
  ['2025-04-31', false],
  ['2025-00-10', false],
  ['0050-01-01', false],
  ['2025-4-1', false],
  ['2025-04-01T00:00:00Z', false],
  [null, false],
])('%p as a real day: %p', (text, isReal) => {
  expect(isIsoDate(text)).toBe(isReal);
});

test('the business day changes at midnight in India', () => {
  expect(todayIst('2025-03-07T18:29:00Z')).toBe('2025-03-07');
  expect(todayIst('2025-03-07T18:30:00Z')).toBe('2025-03-08');
});

// Days before 1970 are negative. The text must match from its first character, so a leading space
// gives null.
test.each([
  ['2024-03-05', 19787],
  ['1970-01-01', 0],
  ['1969-12-31', -1],
  ['2024-2-5', null],
  ['2024-02-30', null],
  [' 2024-02-05', null],
  ['2024-02-05T10:00:00Z', null],
  [undefined, null],
])('%p is day number %p', (date, day) => {
  expect(dayNumber(date)).toBe(day);
});

// The sum is made on day numbers, which takes care of leap days and the turn of the year.
test.each([
  ['2024-02-28', 1, '2024-02-29'],
  ['2024-12-31', 1, '2025-01-01'],
  ['2024-03-01', -1, '2024-02-29'],
  ['2024-02-30', 1, ''],
])('%s and %i days is %p', (date, days, result) => {
  expect(addDays(date, days)).toBe(result);
});
