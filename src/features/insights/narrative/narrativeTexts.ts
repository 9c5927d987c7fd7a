import { formatBusinessDate, formatPeriod } from '@/format/dates';
import { formatInr, formatPercent, formatQuantity } from '@/format/money';
import { plural } from '@/format/words';
import { t } from '@/i18n/translate';

import type { BusinessNarrative, NarrativeFigure } from './narrative';

/** A figure with its unit; without it when we don't know the unit. */
export function figureValue({ value, unit }: NarrativeFigure): string {
  switch (unit) {
    case 'Rupees':
      return formatInr(value);
    case 'Percent':
      return formatPercent(value);
    case 'Days':
      return plural(value, 'insights.units.day');
    case 'BaseUnits':
      return t('insights.units.baseUnits', { value: formatQuantity(value) });
    case 'Packs':
      return t('insights.units.packs', { value: formatQuantity(value) });
    default:
      return formatQuantity(value);
  }
}

/** Says who wrote the week's text. */
export function narrativeLabel({ source, asOf }: BusinessNarrative): string {
  return source === 'Ai'
    ? t('insights.data.narrativeAi', { date: formatBusinessDate(asOf) })
    : t('insights.data.narrativeSummary');
}

export function periodText({ period }: BusinessNarrative['facts']): string {
  return period ? formatPeriod(period.from, period.to) : '';
}

/** Why the text isn't the AI's own; null when it is, or when nobody expected that. */
export function fallbackNote({ source, fallbackReason }: BusinessNarrative): string | null {
  if (source === 'Ai' || !fallbackReason || fallbackReason === 'NotRequested') return null;
  const isSetUp = fallbackReason !== 'NotConfigured' && fallbackReason !== 'NotSupported';
  return t(isSetUp ? 'insights.narrative.notAvailable' : 'insights.narrative.notSetUp');
}
