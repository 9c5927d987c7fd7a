import { View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { spacing } from '@/theme/tokens';

import { SampleLabel } from '../SampleLabel';

const SIZES = ['body', 'title', 'headline', 'display'] as const;

const TONES = [
  { tone: 'muted', amount: 760 },
  { tone: 'success', amount: 9200 },
  { tone: 'warning', amount: 4820.5 },
  { tone: 'error', amount: 12_500 },
  { tone: 'auto', amount: -250 },
] as const;

export function AmountsSample() {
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
    </AppCard>
  );
}
