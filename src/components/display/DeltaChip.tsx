import type { StyleProp, ViewStyle } from 'react-native';

import { formatPercent } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import { StatusChip } from './StatusChip';

interface DeltaChipProps {
  /** A share: 0.12 is a rise of 12%. */
  value: number | string | null | undefined;
  /** What the figure is compared with, as in "vs last week". */
  label?: string;
  goodWhen?: 'up' | 'down';
  style?: StyleProp<ViewStyle>;
}

const LEAST_CHANGE = 0.005;

/** How a figure has changed. A bad change is stated, not alarmed about. */
export function DeltaChip({ value, label, goodWhen = 'up', style }: DeltaChipProps) {
  const t = useT();
  const change = Number(value ?? NaN);
  if (!Number.isFinite(change)) return null;
  const after = label ? ` ${label}` : '';
  if (Math.abs(change) < LEAST_CHANGE) {
    return (
      <StatusChip
        size="sm"
        icon="trending-neutral"
        label={t('common.delta.noChange', { after })}
        style={style}
      />
    );
  }
  const direction = change > 0 ? 'up' : 'down';
  const percent = Math.abs(change) * 100;
  const amount = formatPercent(percent < 10 ? percent : Math.round(percent));
  return (
    <StatusChip
      size="sm"
      tone={direction === goodWhen ? 'success' : 'neutral'}
      icon={direction === 'up' ? 'trending-up' : 'trending-down'}
      label={`${direction === 'up' ? '▲' : '▼'} ${amount}${after}`}
      accessibilityLabel={t(`common.delta.${direction}`, { amount, after })}
      style={style}
    />
  );
}
