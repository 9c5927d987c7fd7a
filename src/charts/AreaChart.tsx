import { LineChart, type LineChartProps } from './LineChart';

/** A line chart that is always filled down to zero, for balances. */
export function AreaChart(props: LineChartProps) {
  return <LineChart {...props} area />;
}
