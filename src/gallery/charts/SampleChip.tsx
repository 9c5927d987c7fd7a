import { StatusChip } from '@/components/display/StatusChip';

/** Nobody should take the figures of the gallery for a pharmacy's. */
export function SampleChip() {
  return <StatusChip size="sm" tone="warning" label="Sample data" />;
}
