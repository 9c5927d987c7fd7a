/*
 * Prints the results of the date, expiry, money and quantity formatters as lines of text. Apart
 * from the relative time, the inputs are constants chosen to show different sizes and forms.
 */
import { AppCard } from '@/components/cards/AppCard';
import { MoneyText } from '@/components/display/MoneyText';
import { Text } from '@/components/display/Text';
import {
  formatDate,
  formatDateTime,
  formatDayLabel,
  formatRelative,
  formatTime,
  formatWeekLabel,
} from '@/format/dates';
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatInrCompact, formatPercent, formatQuantity } from '@/format/money';
import { useNow } from '@/format/useNow';

const FIVE_MINUTES = 300_000;

export function FormatsSample() {
  // The same "now" sets the past moment and is the point it is compared with, so the gap is
  // exactly 300,000 ms whenever this renders.
  const now = useNow();
  // Each inner array becomes one line joined by dots. The order is fixed, which is why the index
  // can serve as the key.
  const lines = [
    [formatInr(-250), formatInr(0.004), formatQuantity(2.5), formatQuantity(1500)],
    [
      formatDate('2026-10-12T04:30:00Z'),
      formatDateTime('2026-10-12T10:35:00Z'),
      `Exp ${formatExpiry('2027-08-31')}`,
    ],
    [
      formatInrCompact(950),
      formatInrCompact(12_500),
      formatInrCompact(120_000),
      formatInrCompact(34_000_000),
      formatPercent(2.5),
    ],
    [
      formatTime('2026-10-13T05:12:00Z'),
      formatRelative(now.getTime() - FIVE_MINUTES, { now }),
      formatDayLabel('2026-10-13'),
      formatWeekLabel('2026-07-14'),
    ],
  ];
  return (
    <AppCard title="Formatting samples" subtitle="Indian number and date formats (sample values)">
      <MoneyText amount={123_456.5} variant="titleLarge" />
      {lines.map((formats, index) => (
        <Text key={index} variant="bodyMedium">
          {formats.join(' · ')}
        </Text>
      ))}
    </AppCard>
  );
}
