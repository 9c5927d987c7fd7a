/** An amount of money as records, answers and screens hold it. A plain number fits, an amount in paise doesn't. */
export type Rupees = number & { readonly unit?: 'rupees' };

/** An amount of money as sums are worked out: whole, and so exact. */
export type Paise = number & { readonly unit?: 'paise' };

/** A number as the server or a field gives it; texts are read as plain decimals. */
type Figure = number | string | null | undefined;

interface InrOptions {
  symbol?: boolean;
  decimals?: number;
}

const LAKH = 1e5;
const CRORE = 1e7;
/** From here on `toFixed` writes an exponent instead of digits. */
const PLAIN_DIGITS_END = 1e21;

/** Rupees in Indian grouping, "-₹1,23,456.50"; the empty text for what is no amount. */
export function formatInr(amount: Figure, { symbol = true, decimals = 2 }: InrOptions = {}): string {
  const value = toNumber(amount);
  if (!Number.isFinite(value)) return '';
  const text = fixed(Math.abs(value), decimals);
  return `${signOf(value, text)}${symbol ? '₹' : ''}${grouped(text)}`;
}

/** Rupees for tight places: "₹950", "₹12.5K", "₹1.2L", "₹3.4Cr". */
export function formatInrCompact(amount: Figure): string {
  const value = toNumber(amount);
  if (!Number.isFinite(value)) return '';
  const text = compact(Math.abs(value));
  return `${value < 0 && text !== '0' ? '-' : ''}₹${text}`;
}

/** A quantity in Indian grouping with up to three decimals, or more where told, without its unit. */
export function formatQuantity(quantity: Figure, decimals = 3): string {
  const value = toNumber(quantity);
  if (!Number.isFinite(value)) return '';
  const text = fixed(Math.abs(value), decimals).replace(/\.?0+$/, '');
  return `${signOf(value, text)}${grouped(text)}`;
}

/** A percentage with up to one decimal; the empty text counts as 0. */
export function formatPercent(percent: Figure): string {
  const value = percent === '' ? 0 : toNumber(percent);
  return Number.isFinite(value) ? `${toOneDecimal(value)}%` : '';
}

/** The exact sum of amounts in rupees, without a stray 0.00000001; what is no amount counts as 0. */
export function sumOfRupees(amounts: readonly Figure[]): Rupees {
  const paise = amounts.map((amount) => Math.round(toNumber(amount) * 100) || 0);
  return paise.reduce((sum, part) => sum + part, 0) / 100;
}

function toNumber(figure: Figure): number {
  if (typeof figure === 'number') return figure;
  return figure?.trim() ? Number(figure) : NaN;
}

/** Rounds the exact value of the double, a half going up: 0.125 gives 0.13, but 1.005 gives 1.00. */
function fixed(magnitude: number, decimals: number): string {
  if (magnitude < PLAIN_DIGITS_END) return magnitude.toFixed(decimals);
  const digits = BigInt(magnitude).toString();
  return decimals > 0 ? `${digits}.${'0'.repeat(decimals)}` : digits;
}

function toOneDecimal(value: number): number {
  return Math.round(value * 10) / 10;
}

function signOf(value: number, roundedMagnitude: string): string {
  return value < 0 && Number(roundedMagnitude) !== 0 ? '-' : '';
}

/** Sets commas into the whole part: before the last three digits, then before every two. */
function grouped(text: string): string {
  const point = text.indexOf('.');
  let comma = (point === -1 ? text.length : point) - 3;
  if (comma <= 0) return text;
  let result = text.slice(comma);
  for (; comma > 0; comma -= 2) result = `${text.slice(Math.max(comma - 2, 0), comma)},${result}`;
  return result;
}

/** Each unit is left for the next one when rounding reaches it: 99,950 is 1L, not 100K. */
function compact(magnitude: number): string {
  const rupees = Math.round(magnitude);
  if (rupees < 1000) return String(rupees);
  const thousands = toOneDecimal(magnitude / 1000);
  if (thousands < 100) return `${thousands}K`;
  const lakhs = toOneDecimal(magnitude / LAKH);
  if (lakhs < 100) return `${lakhs}L`;
  const crores = toOneDecimal(magnitude / CRORE);
  return `${crores < 100 ? crores : grouped(fixed(Math.round(crores), 0))}Cr`;
}
