import { useEffect, useState } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { BillingPath } from '@/components/motion/BillingPath';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';

import { CreditNotesList } from './CreditNotesList';
import { SalesReturnDetail } from './SalesReturnDetail';

/** The credit notes on a phone. Where there is room they open beside the bills of the day. */
export function SalesReturnsScreen({ navigation }: ScreenProps<'SalesReturns'>) {
  const t = useT();
  const { twoPane, selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SalesReturnDetail', { id }),
  });
  const [beganWithRoom] = useState(twoPane);

  useEffect(() => {
    if (beganWithRoom) navigation.replace('Invoices', { creditNotes: true });
  }, [beganWithRoom, navigation]);

  if (beganWithRoom) return null;
  return (
    <BillingPath>
      <MasterDetail
        testID="credit-notes-screen"
        list={<CreditNotesList selectedId={selectedId} onOpen={open} />}
        detail={
          selectedId ? (
            <SalesReturnDetail key={selectedId} id={selectedId} navigation={navigation} embedded />
          ) : null
        }
        emptyDetail={{
          icon: 'keyboard-return',
          title: t('invoices.creditNotes.selectTitle'),
          body: t('invoices.creditNotes.selectBody'),
        }}
      />
    </BillingPath>
  );
}
