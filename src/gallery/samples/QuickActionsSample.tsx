/*
 * Shows action tiles in their grid and row layouts. The first grid mixes the options: a
 * description, the primary variant, a badge and a disabled tile. Two full-width rows follow, one
 * of them locked, and then a second grid with a minimum item width and longer descriptions, where
 * wrapping text can be seen. The tiles share one empty handler and no state is kept.
 */
import { AppCard } from '@/components/cards/AppCard';
import { QuickActionTile } from '@/components/cards/QuickActionTile';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';

/**
 * Passed to the disabled and locked tiles too, so they differ from the others by their flags and
 * not by a missing handler.
 */
const nothing = () => {};

export function QuickActionsSample() {
  return (
    <AppCard title="Quick actions">
      <ResponsiveGrid>
        <QuickActionTile
          icon="receipt-text-plus-outline"
          label="Start a bill"
          description="Scan or search"
          onPress={nothing}
        />
        <QuickActionTile
          icon="truck-delivery-outline"
          label="Receive goods"
          variant="primary"
          tone="indigo"
          onPress={nothing}
        />
        <QuickActionTile icon="scale-balance" label="Approvals" tone="slate" badge={3} onPress={nothing} />
        <QuickActionTile icon="chart-box-outline" label="Reports" tone="plum" disabled onPress={nothing} />
      </ResponsiveGrid>
      <QuickActionTile
        layout="row"
        icon="account-group-outline"
        label="Who owes money"
        description="Customers with a balance"
        tone="rose"
        onPress={nothing}
      />
      <QuickActionTile
        layout="row"
        icon="office-building-cog-outline"
        label="Business details"
        description="Name, GSTIN and addresses"
        tone="slate"
        locked
        onPress={nothing}
      />
      <ResponsiveGrid minItemWidth={200}>
        <QuickActionTile
          icon="truck-outline"
          label="Suppliers"
          description="Distributors you buy from, with their GSTIN and terms"
          tone="indigo"
          onPress={nothing}
        />
        <QuickActionTile
          icon="account-group-outline"
          label="Customers"
          description="Accounts, payments received, who owes money"
          tone="rose"
          onPress={nothing}
        />
      </ResponsiveGrid>
    </AppCard>
  );
}
