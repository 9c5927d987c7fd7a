/*
 * Shows status chips made in two ways. The first group passes tone, icon and label directly, and
 * the last of them leaves out tone and icon to show the defaults. The second group gives TableChip
 * a table and a status value, and the table supplies the look.
 */
import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { statusTable } from '@/components/display/statusTexts';
import { TableChip } from '@/components/display/TableChip';

import { SampleLabel } from '../SampleLabel';
import { WrappedRow } from '../WrappedRow';

/**
 * Labels here are dotted text keys, unlike the plain words given to StatusChip below.
 */
const TRANSFERS = statusTable({
  InTransit: { label: 'stock.transferStatus.inTransit', tone: 'warning', icon: 'truck-fast-outline' },
  Received: { label: 'stock.transferStatus.received', tone: 'success', icon: 'check-circle-outline' },
  Cancelled: {
    label: 'stock.transferStatus.cancelled',
    tone: 'neutral',
    icon: 'cancel',
    variant: 'outline',
  },
});

/**
 * The table's own keys are listed first, then 'HeldAtCustoms', which is deliberately absent from
 * it, to show how TableChip treats a value it can't find. Adding that key to the table would
 * defeat the sample and repeat a React key.
 */
export function StatusSample() {
  return (
    <AppCard title="Status">
      <WrappedRow>
        <StatusChip tone="success" icon="check" label="In stock" />
        <StatusChip tone="warning" icon="clock-alert-outline" label="Expires in 45 days" />
        <StatusChip tone="error" icon="close-octagon-outline" label="Expired" />
        <StatusChip tone="info" label="Schedule H" />
        <StatusChip tone="primary" icon="truck-delivery-outline" label="Partly received" />
        <StatusChip label="Inactive" />
      </WrappedRow>
      <SampleLabel>TableChip: from a table, the last value unknown to it</SampleLabel>
      <WrappedRow>
        {[...Object.keys(TRANSFERS), 'HeldAtCustoms'].map((status) => (
          <TableChip key={status} table={TRANSFERS} value={status} />
        ))}
      </WrappedRow>
    </AppCard>
  );
}
