import { StatusChip } from '@/components/display/StatusChip';

/** Marks the gallery's figures as made up. */
export function SampleChip() {
  return <StatusChip size="sm" tone="warning" label="Sample data" />;
}
