/*
 * Renders one customer as a pressable row with a button that calls the mobile number. The call is
 * offered twice, as that button and as an accessibility action of the row, and both are left out
 * for a customer without a number.
 */
import { memo } from 'react';

import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { ListRow } from '@/components/lists/ListRow';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { formatMobile } from '@/format/phone';
import { useT } from '@/i18n/useLanguage';

import { callNumber } from '../callNumber';
import type { CustomerSummary } from '../customer';

interface CustomerRowProps {
  customer: CustomerSummary;
  /** The page stands beside the list. */
  isOpen: boolean;
  onOpen: (id: string) => void;
}

/**
 * `memo` compares props by identity, so the parent has to pass a stable `onOpen` to spare
 * unchanged rows a render.
 */
export const CustomerRow = memo(function CustomerRow({ customer, isOpen, onOpen }: CustomerRowProps) {
  const t = useT();
  const { id, name, mobile, gstin } = customer;
  const call = () => callNumber(mobile ?? '');
  const callLabel = t('customers.list.callA11y', { name });
  const chip = gstin && <StatusChip size="sm" tone="info" label="GST" />;
  const isRoomy = useRoomyRows();

  // The chip has one place at a time: at the end of a roomy row, else below the text.
  return (
    <RowWithButtons
      selected={isOpen}
      buttons={mobile && <AppIconButton icon="phone-outline" accessibilityLabel={callLabel} onPress={call} />}
    >
      <ListRow
        leading={{ avatar: name }}
        title={name}
        description={[formatMobile(mobile), gstin].filter(Boolean).join(' · ')}
        below={!isRoomy && chip}
        trailing={isRoomy && chip}
        selected={isOpen}
        onPress={() => onOpen(id)}
        accessibilityActions={mobile ? [{ name: 'call', label: callLabel }] : undefined}
        onAccessibilityAction={call}
        testID={`customer-${id}`}
      />
    </RowWithButtons>
  );
});
