/*
 * Checks how hours are named, how bills are counted by Indian time, and which part of the day is
 * shown.
 */
import { bucketByHour, hourLabel, hourRangeLabel, hourSpan } from './hours';

// Hours 24 and -1 wrap round to the neighbouring day. A range names AM or PM twice only where it
// crosses noon or midnight.
test.each([
  [0, '12 AM', '12–1 AM'],
  [9, '9 AM', '9–10 AM'],
  [11, '11 AM', '11 AM–12 PM'],
  [12, '12 PM', '12–1 PM'],
  [23, '11 PM', '11 PM–12 AM'],
  [24, '12 AM', '12–1 AM'],
  [-1, '11 PM', '11 PM–12 AM'],
])('hour %i is %s, %s', (hour, label, range) => {
  expect([hourLabel(hour), hourRangeLabel(hour)]).toEqual([label, range]);
});

// India is 5:30 ahead of UTC, so 18:45Z is already 00:15 there. In hour 23, 250.5 + 50 + 0 makes
// 300.5: a payable of 0 counts as it is and doesn't fall back to the total.
test('bills fall into the hour that the clock in India showed', () => {
  const hours = bucketByHour([
    { createdAt: '2024-03-05T18:45:00Z', payable: 100 },
    { createdAt: '2024-03-05T18:29:59Z', payable: '250.5', total: 300 },
    { createdAt: '2024-03-05T23:10:00+05:30', total: 50 },
    { createdAt: '2024-03-05T23:15:00+05:30', payable: 0, total: 50 },
    { createdAt: '2024-03-05', payable: 999 },
    { createdAt: 'soon', payable: 999 },
  ]);

  expect(hours).toHaveLength(24);
  expect(hours.filter(({ count }) => count > 0)).toEqual([
    { key: 'h0', hour: 0, label: '12 AM', count: 1, amount: 100 },
    { key: 'h23', hour: 23, label: '11 PM', count: 3, amount: 300.5 },
  ]);
});

// Room is added after the first busy hour, then before it once the day ends: 22 with six hours
// would reach 27, so the span becomes 18 to 23.
test.each([
  [[10], 6, [10, 15]],
  [[22, 23], 6, [18, 23]],
  [[9, 17], 6, [9, 17]],
  [[9, 10], 1, [9, 10]],
  [[12], 30, [0, 23]],
])(
  'with bills in the hours %p and at least %i hours, the hours %p are shown',
  (busy, least, [first, last]) => {
    const hours = Array.from({ length: 24 }, (_, hour) => ({ count: busy.includes(hour) ? 1 : 0 }));
    expect(hourSpan(hours, least)).toEqual({ first, last });
  },
);

test('a day without bills has no busy hours', () => {
  expect(hourSpan(bucketByHour([]))).toBeNull();
});
