/*
 * Pins how each rounding rule treats paise, including the half rupee that goes up.
 */
import { roundBill } from './invoiceRounding';

test.each([
  ['NearestRupee', 7149, 7100],
  ['NearestRupee', 7150, 7200],
  ['DownToRupee', 7199, 7100],
  ['None', 7149, 7149],
] as const)('rounds a bill by the rule %s: %d to %d', (rule, paise, rounded) => {
  expect(roundBill(paise, rule)).toBe(rounded);
});
