import { EmptySection } from '@/features/home/EmptySection';

export function BillingScreen() {
  return <EmptySection section="Billing" />;
}
