import { useState } from 'react';

import { BillingPath } from '@/components/motion/BillingPath';
import { BranchPicker } from '@/components/session/BranchPicker';
import { EmptyState } from '@/components/states/EmptyState';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { Counter } from './counter/Counter';

interface BillingScreenProps {
  navigation: { setParams: (params: { repeatInvoiceId: undefined }) => void };
  route: { params?: { repeatInvoiceId?: string } };
}

/** Where a cashier sells. Another user or branch finds another counter, with that one's bills. */
export function BillingScreen({ navigation, route }: BillingScreenProps) {
  const { user, branch } = useAuth();
  if (!user || !branch) return <NoBranch />;
  const { branchId } = branch;
  return (
    <BillingPath>
      <Counter
        key={`${user.id}:${branchId}`}
        userId={user.id}
        branchId={branchId}
        repeatInvoiceId={route.params?.repeatInvoiceId}
        onRepeated={() => navigation.setParams({ repeatInvoiceId: undefined })}
      />
    </BillingPath>
  );
}

function NoBranch() {
  const t = useT();
  const [isChoosing, setIsChoosing] = useState(false);
  return (
    <>
      <EmptyState
        icon="storefront-outline"
        title={t('billing.counter.noBranchTitle')}
        body={t('billing.counter.noBranchBody')}
        actionLabel={t('billing.counter.noBranchAction')}
        onAction={() => setIsChoosing(true)}
        actionTestID="billing-empty-action"
      />
      <BranchPicker visible={isChoosing} onDismiss={() => setIsChoosing(false)} />
    </>
  );
}
