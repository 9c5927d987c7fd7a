import { useState } from 'react';

import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { newId } from '@/platform/newId';

import { SupplierDetail } from './SupplierDetail';
import { SupplierList, useSupplierList } from './SupplierList';

/** Each new supplier's form is one of its own, so that a late answer never closes the next one. */
const NEW = 'new ';

/** The distributors that the pharmacy buys from; on a tablet with the page of the chosen one beside the list. */
export function SuppliersScreen({ navigation }: ScreenProps<'Suppliers'>) {
  const t = useT();
  const suppliers = useSupplierList();
  const { twoPane, selectedId, open, replace } = useMasterDetail({
    openAlone: (id) => navigation.navigate('SupplierForm', { id }),
  });
  const isAdding = selectedId?.startsWith(NEW) ?? false;

  /** Whose page holds what isn't saved yet. */
  const [unsavedId, setUnsavedId] = useState<string | null>(null);
  /** Waits for the answer whether that may be lost. */
  const [heldId, setHeldId] = useState<string | null>(null);

  const openSupplier = (id: string) => {
    if (id === selectedId) return;
    if (selectedId && selectedId === unsavedId) setHeldId(id);
    else open(id);
  };
  const discard = () => {
    setHeldId(null);
    if (heldId) open(heldId);
  };
  const add = () => (twoPane ? openSupplier(NEW + newId()) : navigation.navigate('SupplierForm'));

  return (
    <>
      <MasterDetail
        testID="suppliers-split"
        list={
          <SupplierList
            suppliers={suppliers}
            openId={selectedId}
            onOpen={openSupplier}
            onAdd={isAdding ? undefined : add}
          />
        }
        detail={
          selectedId ? (
            <SupplierDetail
              key={selectedId}
              id={isAdding ? undefined : selectedId}
              navigation={navigation}
              embedded
              onChange={() => void suppliers.query.reload()}
              onClose={(added) => replace(selectedId, added?.id ?? null)}
              onUnsavedChange={(isUnsaved) =>
                setUnsavedId((now) => (isUnsaved ? selectedId : now === selectedId ? null : now))
              }
            />
          ) : null
        }
        emptyDetail={{
          icon: 'truck-outline',
          title: t('suppliers.list.chooseTitle'),
          body: t('suppliers.list.chooseBody'),
        }}
      />
      <AppDialog
        destructive
        visible={heldId !== null}
        title={t('common.form.discardTitle')}
        message={t('suppliers.list.unsaved')}
        confirmLabel={t('common.actions.discard')}
        cancelLabel={t('common.actions.keepEditing')}
        onConfirm={discard}
        onDismiss={() => setHeldId(null)}
      />
    </>
  );
}
