import type { LikelyFigure, MethodCandidate } from '@/features/insights/forecasts/forecast';

import { withoutOneOff } from './forecastHistory';

/** What comes next, by the method that would have been closest in the past. */
export interface Outlook {
  method: string;
  wapePercent: number | null;
  /** What sells on fewer than half of the days follows an average rate, not the days before. */
  isRare: boolean;
  candidates: MethodCandidate[];
  /** One for each day ahead. */
  days: LikelyFigure[];
  total: LikelyFigure;
}

/** Says what a day will bring, counted from 0 for the first one after the past. */
type Method = (past: number[]) => (ahead: number) => number;

interface Tested {
  code: string;
  method: Method;
  wapePercent: number | null;
  /** How far a single day, and a whole tested span, usually was from what was expected. */
  dayError: number;
  spanError: number;
}

const WEEK = 7;
const MONTH = 28;
const LEAST_PAST = 14;
const MOST_TESTS = 8;
/** Four out of five cases lie within so many standard errors. */
const LIKELY = 1.28;
const SMOOTHING = 0.1;

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);
const mean = (values: number[]) => (values.length > 0 ? sum(values) / values.length : 0);

const average =
  (days: number): Method =>
  (past) => {
    const level = mean(past.slice(-days));
    return () => level;
  };

/** Of two that are equally close, the first one is taken. */
const METHODS: Record<string, Method> = {
  moving_average_7: average(WEEK),
  moving_average_28: average(MONTH),
  seasonal_naive: (past) => (ahead) => past[past.length - WEEK + (ahead % WEEK)] ?? 0,
};

const METHODS_OF_RARE: Record<string, Method> = {
  croston_sba: rateOfSales,
  moving_average_28: average(MONTH),
};

interface OutlookOptions {
  /** Brings figures to the unit in which they are counted, so that the days add up to the total. */
  round: (figure: number) => number;
  /** Judges a method by each single day, not only by the sum of them. */
  byDay?: boolean;
}

/** Forecasts the next days from the past ones, which are given with the latest last. */
export function outlookOf(
  sold: number[],
  daysAhead: number,
  { round, byDay = false }: OutlookOptions,
): Outlook {
  const past = withoutOneOff(sold);
  const isRare = past.filter((value) => value > 0).length * 2 < past.length;
  // The single days of a rare seller tell nothing, nor do its weeks.
  const span = isRare ? MONTH : WEEK;
  const tested = Object.entries(isRare ? METHODS_OF_RARE : METHODS).map(([code, method]) =>
    testOnPast(past, code, method, span, byDay && !isRare),
  );
  const errorOf = ({ wapePercent }: Tested) => wapePercent ?? Infinity;
  const best = tested.reduce((closest, other) => (errorOf(other) < errorOf(closest) ? other : closest));

  const expected = best.method(past);
  const around = (value: number, error: number): LikelyFigure => ({
    value,
    low: round(Math.max(0, value - LIKELY * error)),
    high: round(value + LIKELY * error),
  });
  const days = Array.from({ length: daysAhead }, (_, ahead) =>
    around(round(Math.max(0, expected(ahead))), best.dayError),
  );
  const total = round(sum(days.map(({ value }) => value)));
  return {
    method: best.code,
    wapePercent: best.wapePercent,
    isRare,
    candidates: tested.map(({ code: method, wapePercent }) => ({ method, wapePercent })),
    days,
    total: around(total, best.spanError * Math.sqrt(daysAhead / span)),
  };
}

/** Lets a method forecast past weeks from what was known before them, and compares. */
function testOnPast(past: number[], code: string, method: Method, span: number, byDay: boolean): Tested {
  let tests = 0;
  let sold = 0;
  let missed = 0;
  let daySquares = 0;
  let spanSquares = 0;
  for (let known = past.length - span; known >= LEAST_PAST && tests < MOST_TESTS; known -= WEEK) {
    const expected = method(past.slice(0, known));
    let spanError = 0;
    for (let ahead = 0; ahead < span; ahead += 1) {
      const real = past[known + ahead] ?? 0;
      const error = real - expected(ahead);
      sold += real;
      spanError += error;
      daySquares += error ** 2;
      if (byDay) missed += Math.abs(error);
    }
    if (!byDay) missed += Math.abs(spanError);
    spanSquares += spanError ** 2;
    tests += 1;
  }
  if (sold <= 0) {
    const usual = mean(past);
    const dayError = Math.sqrt(mean(past.map((value) => (value - usual) ** 2)));
    return { code, method, wapePercent: null, dayError, spanError: dayError * Math.sqrt(span) };
  }
  return {
    code,
    method,
    wapePercent: Math.round((1000 * missed) / sold) / 10,
    dayError: Math.sqrt(daySquares / (tests * span)),
    spanError: Math.sqrt(spanSquares / tests),
  };
}

/**
 * Croston's method with the correction of Syntetos and Boylan: how much at a time, and how often. What nobody has
 * bought for longer than usual sells only as often as that.
 */
function rateOfSales(past: number[]): () => number {
  const sales = past.filter((value) => value > 0);
  if (sales.length === 0) return () => 0;
  // The past begins with a sale: a first gap of one day would count for months.
  let size = mean(sales);
  let gap = past.length / sales.length;
  let since = 0;
  for (const value of past) {
    since += 1;
    if (value <= 0) continue;
    size += SMOOTHING * (value - size);
    gap += SMOOTHING * (since - gap);
    since = 0;
  }
  const rate = ((1 - SMOOTHING / 2) * size) / Math.max(gap, since);
  return () => rate;
}
