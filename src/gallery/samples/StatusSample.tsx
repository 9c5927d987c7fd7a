import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';

import { WrappedRow } from '../WrappedRow';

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
    </AppCard>
  );
}
