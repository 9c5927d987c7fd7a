/*
 * Lists financial years on a timeline, each drawn as an outlined card with a status chip.
 */
import { AppCard } from '@/components/cards/AppCard';
import { Timeline } from '@/components/cards/Timeline';
import { StatusChip } from '@/components/display/StatusChip';

const YEARS = [
  { code: '2025-26', dates: '1 Apr 2025 – 31 Mar 2026', isOpen: true },
  { code: '2024-25', dates: '1 Apr 2024 – 31 Mar 2025', isOpen: false },
];

const NODE_OFFSET = 20;

/** A timeline whose entries are cards. */
export function YearTimelineSample() {
  // One flag decides the look: 2025-26 is open and gets the success tone, an open lock and "Still
  // open"; 2024-25 gets neutral, a closed lock and "Closed". The spread keeps code and dates
  // available to renderItem.
  const items = YEARS.map((year) => ({
    ...year,
    key: year.code,
    tone: year.isOpen ? ('success' as const) : ('neutral' as const),
    nodeIcon: year.isOpen ? 'lock-open-variant-outline' : 'lock-outline',
  }));
  return (
    <Timeline
      nodeOffset={NODE_OFFSET}
      items={items}
      renderItem={({ code, dates, isOpen, tone }) => (
        <AppCard
          variant="outlined"
          title={`FY ${code}`}
          subtitle={dates}
          right={<StatusChip size="sm" tone={tone} label={isOpen ? 'Still open' : 'Closed'} />}
        />
      )}
    />
  );
}
