import { useState } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { pagePaths } from '@/components/lists/pagePaths';
import { usePagedList } from '@/components/lists/usePagedList';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { RECEIPTS, USUAL_FILTER, type ReceiptSummary } from './goodsReceipt';
import { ReceiptDetail } from './ReceiptDetail';
import { ReceiptList } from './ReceiptList';

/** The branch's supplier bills, first of all those that wait to be posted. */
export function ReceiptsScreen({ navigation, route }: ScreenProps<'Receipts'>) {
  const t = useT();
  const { branch } = useAuth();
  const { filter: askedFilter, hint: askedHint } = route.params ?? {};
  const asked = `${askedFilter} ${askedHint}`;
  const [openedFor, setOpenedFor] = useState(asked);
  const [filter, setFilter] = useState(askedFilter ?? USUAL_FILTER);
  const [hint, setHint] = useState(askedHint);
  if (openedFor !== asked) {
    setOpenedFor(asked);
    if (askedFilter) setFilter(askedFilter);
    if (askedHint) setHint(askedHint);
  }

  const status = filter === 'all' ? undefined : filter;
  const receipts = usePagedList<ReceiptSummary>(pagePaths(RECEIPTS, { branchId: branch?.branchId, status }), [
    filter,
  ]);
  const { selectedId, open, replace } = useMasterDetail({
    openAlone: (id) => navigation.navigate('ReceiptDetail', { id }),
  });

  return (
    <MasterDetail
      testID="receipts-split"
      list={
        <ReceiptList
          receipts={receipts}
          filter={filter}
          onFilter={setFilter}
          hint={hint}
          onDismissHint={() => setHint(undefined)}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('ReceiptForm')}
        />
      }
      detail={
        selectedId ? (
          <ReceiptDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            onChange={() => void receipts.query.reload()}
            onClose={() => replace(selectedId, null)}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'truck-delivery-outline',
        title: t('purchasing.receipts.selectTitle'),
        body: t('purchasing.receipts.selectBody'),
      }}
    />
  );
}
