/*
 * Checks the texts made from rupees, quantities and percentages, one table per formatter, each row
 * giving the input and the exact text expected. Rounding comes before the sign and the unit are
 * chosen, so the rows crowd around zero, halves and the steps to K, L and Cr.
 */
import { formatInr, formatInrCompact, formatPercent, formatQuantity } from './money';

/**
 * Percentages are tested apart, since `formatPercent` reads '' as 0.
 */
const NO_FIGURES = [undefined, null, '', ' ', 'ten', '1,200', NaN, Infinity];

test.each([
  [1234567.891, {}, '₹12,34,567.89'],
  [12345678.9, {}, '₹1,23,45,678.90'],
  [123, {}, '₹123.00'],
  [100000, { decimals: 0 }, '₹1,00,000'],
  [123456789, { decimals: 0 }, '₹12,34,56,789'],
  [1e21, {}, '₹1,00,00,00,00,00,00,00,00,00,000.00'],
  [-1234.5, {}, '-₹1,234.50'],
  [-0.004, {}, '₹0.00'],
  [0, {}, '₹0.00'],
  [' 12.5 ', {}, '₹12.50'],
  [1234.5, { symbol: false }, '1,234.50'],
])('%p is written as rupees with Indian grouping (%p)', (amount, options, text) => {
  expect(formatInr(amount, options)).toBe(text);
});

test.each([
  [0.125, 2, '₹0.13'],
  [1.005, 2, '₹1.00'],
  [2.675, 2, '₹2.67'],
  [0.005, 2, '₹0.01'],
  [2.5, 0, '₹3'],
])('%p at %p decimals rounds its exact value, a true half up', (amount, decimals, text) => {
  expect(formatInr(amount, { decimals })).toBe(text);
});

// 99950 is 99.95 thousand, which rounds to 100 and so moves on to lakhs: 0.9995 rounds to 1,
// "₹1L".
test.each([
  [0, '₹0'],
  [-0.3, '₹0'],
  [0.5, '₹1'],
  [999.4, '₹999'],
  [999.5, '₹1K'],
  [1049, '₹1K'],
  [1050, '₹1.1K'],
  [9999, '₹10K'],
  [12500, '₹12.5K'],
  [99949, '₹99.9K'],
  [99950, '₹1L'],
  [120000, '₹1.2L'],
  [1234567, '₹12.3L'],
  [9994999, '₹99.9L'],
  [9995000, '₹1Cr'],
  [34000000, '₹3.4Cr'],
  [9999999999, '₹1,000Cr'],
  [12345678900, '₹1,235Cr'],
  [-1500, '-₹1.5K'],
])('%p is shortened to %p', (amount, text) => {
  expect(formatInrCompact(amount)).toBe(text);
});

test.each([
  [2, '2'],
  [100, '100'],
  ['10.10', '10.1'],
  [12.3456, '12.346'],
  [0.0625, '0.063'],
  [1500, '1,500'],
  [1234567.0004, '12,34,567'],
  [-0.0004, '0'],
  [-2.5, '-2.5'],
])('the quantity %p is written %p', (quantity, text) => {
  expect(formatQuantity(quantity)).toBe(text);
});

// `Math.round` takes halves towards plus infinity: 122.5 gives 123, but -122.5 gives -122.
test.each([
  [2.5, '2.5%'],
  [12.25, '12.3%'],
  [-12.25, '-12.2%'],
  [0.05, '0.1%'],
  [-0.05, '0%'],
  [99.95, '100%'],
  [1234567.89, '1234567.9%'],
  ['', '0%'],
  [null, ''],
  [NaN, ''],
])('the percentage %p is written %p', (percent, text) => {
  expect(formatPercent(percent)).toBe(text);
});

test.each(NO_FIGURES)('%p is no amount and no quantity: nothing is shown', (figure) => {
  expect([formatInr(figure), formatInrCompact(figure), formatQuantity(figure)]).toEqual(['', '', '']);
});
