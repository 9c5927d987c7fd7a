import { palette } from './palette';
import { radius } from './tokens';

/** The colours of the parts of a whole, in the order in which they are given out. */
export const SERIES = ['chart1', 'chart2', 'chart3', 'chart4'] as const;

/** The colour of a payment kind in all charts. Kinds without an entry take what is free. */
export const PAYMENT_COLORS: Partial<Record<string, (typeof SERIES)[number]>> = {
  Cash: 'chart1',
  Upi: 'chart2',
  Credit: 'chart3',
  Card: 'chart4',
};

/** Colours and measures that all charts share. */
export function chart(dark: boolean) {
  const colors = dark ? palette.dark : palette.light;
  return {
    seriesKeys: SERIES,
    series: SERIES.map((key) => colors[key]),
    other: colors.chartOther,
    grid: colors.chartGrid,
    track: colors.chartTrack,
    maxSeries: 4,
    /** With more bars than this a screen reader hears the summary only. */
    maxDailyBars: 31,
    weeklyBars: 13,
    /** A narrower card shows a stacked bar in place of the ring. */
    donutMinWidth: 480,
    barMaxWidth: 24,
    barRadius: radius.xs,
    /** Height of the stub that stands for zero, and the least height of any bar. */
    zeroStub: 2,
    segmentGap: 2,
    minSegment: 3,
    donutGapDegrees: 2,
    gridWidth: 1,
    dimOthers: 0.45,
    calloutMs: 4000,
  };
}
