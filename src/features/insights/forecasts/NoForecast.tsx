/*
 * Turns a missing forecast into a compact empty state, where the kind of forecast picks the title
 * and insufficientText words the body from the history.
 */
import { EmptyState } from '@/components/states/EmptyState';
import { useT } from '@/i18n/useLanguage';

import type { ForecastHistory } from './forecast';
import { insufficientText } from './forecastTexts';

interface NoForecastProps {
  /**
   * May be undefined, which is passed on to insufficientText unchanged.
   */
  history: ForecastHistory | undefined;
  what: 'sales' | 'demand';
  testID?: string;
}

/** Says that too little has been sold for a forecast. */
export function NoForecast({ history, what, testID }: NoForecastProps) {
  const t = useT();
  return (
    <EmptyState
      compact
      tone="neutral"
      icon="chart-timeline-variant"
      title={t(what === 'sales' ? 'insights.forecast.noSalesForecast' : 'insights.forecast.noDemandForecast')}
      body={insufficientText(history)}
      testID={testID}
    />
  );
}
