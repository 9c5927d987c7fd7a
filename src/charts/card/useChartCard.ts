import { createContext, use } from 'react';

/** What a chart card tells the chart in it. */
export interface ChartCardValue {
  width: number;
  /** After how many milliseconds the card itself appears. */
  entranceDelay: number;
  accessibilitySummary?: string;
}

export const ChartCardContext = createContext<ChartCardValue | null>(null);

export function useChartCard(): ChartCardValue | null {
  return use(ChartCardContext);
}
