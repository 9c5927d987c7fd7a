/*
 * Shows five notes, one per tone, each with a short fixed sentence as its child, so that the tones
 * can be compared side by side in one card.
 */
import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';

export function InfoNotesSample() {
  return (
    <AppCard title="Info notes" subtitle="Every InfoNote tone">
      <InfoNote tone="info">Rates for this supplier include GST.</InfoNote>
      <InfoNote tone="warning">Two batches expire within 30 days.</InfoNote>
      <InfoNote tone="error">This batch is past its expiry date.</InfoNote>
      <InfoNote tone="success">Stock count matches the books.</InfoNote>
      <InfoNote tone="neutral">Counts are rounded to whole strips.</InfoNote>
    </AppCard>
  );
}
