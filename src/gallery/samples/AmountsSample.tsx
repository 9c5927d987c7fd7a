/*
 * Shows amounts of money in the ways the app draws them: by size, by tone, as labelled rows and
 * inside a translated sentence. The size and tone blocks are built by mapping over the constant
 * lists below, so a new entry there adds a block here. The amounts are fixed and nothing is
 * loaded.
 */
import { View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { figureLine, figureParts } from '@/components/display/figureLine';
import { MoneyText } from '@/components/display/MoneyText';
import { UpdatedCaption } from '@/components/display/UpdatedCaption';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SampleLabel } from '../SampleLabel';

const SIZES = ['body', 'title', 'headline', 'display'] as const;

/**
 * The tone doubles as the React key, so it must not repeat. The "auto" entry is the one with a
 * negative amount.
 */
const TONES = [
  { tone: 'muted', amount: 760 },
  { tone: 'success', amount: 9200 },
  { tone: 'warning', amount: 4820.5 },
  { tone: 'error', amount: 12_500 },
  { tone: 'auto', amount: -250 },
] as const;

/**
 * Worked out once, when the module is first loaded: 5 * 60,000 ms is five minutes earlier. Later
 * renders keep the same moment, so its age grows while the app stays open.
 */
const LOADED_AT = new Date(Date.now() - 5 * 60_000);

export function AmountsSample() {
  const t = useT();
  const theme = useAppTheme();
  return (
    <AppCard title="Amounts" subtitle="MoneyText sizes and tones (sample values)">
      {SIZES.map((size) => (
        <View key={size}>
          <SampleLabel>size {size}</SampleLabel>
          <MoneyText amount={53_570} size={size} />
        </View>
      ))}
      <ResponsiveGrid minItemWidth={120} gap={spacing.md}>
        {TONES.map(({ tone, amount }) => (
          <View key={tone}>
            <SampleLabel>tone {tone}</SampleLabel>
            <MoneyText amount={amount} size="title" tone={tone} />
          </View>
        ))}
      </ResponsiveGrid>
      <View>
        <SampleLabel>AmountRow</SampleLabel>
        <AmountRow label="Before GST" amount={1000} />
        <AmountRow label="GST" amount={120} />
        <AmountRow strong label="To pay" amount={1120} />
      </View>
      <View>
        <SampleLabel>figureLine</SampleLabel>
        {figureLine(theme, figureParts(t('stock.home.expiryLine'), { expired: 3, soon: 12 }))}
      </View>
      <UpdatedCaption at={LOADED_AT} suffix={t('stock.home.pullToRefresh')} />
    </AppCard>
  );
}
