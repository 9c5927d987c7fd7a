/*
 * Shows one supplier, either as facts to read or as a form, and serves as the whole page for
 * adding one. The supplier and the list of states are loaded together; `isEditing` then chooses
 * between `SupplierForm` and `SupplierFacts`, which both work on that one loaded result. Changes
 * are passed to `onChange`, so that a list beside the page can follow. `SupplierFormScreen` wraps
 * the same component as a screen of its own.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { fetchGstStates } from '@/components/fields/address';
import type { GuardedNavigation } from '@/components/fields/useLeaveGuard';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import { hasScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { fetchSupplier, type Supplier, type SupplierPrefill } from './supplier';
import { SupplierFacts } from './SupplierFacts';
import { SupplierForm } from './SupplierForm';

/**
 * Closing goes through `leaveForm`, and the added supplier that `onClose` may carry is not used
 * here.
 */
export function SupplierFormScreen({ navigation, route }: ScreenProps<'SupplierForm'>) {
  // The screen may be opened without parameters; the empty object then leaves both values
  // undefined, which means a new supplier with nothing filled in.
  const { id, prefill } = route.params ?? {};
  return (
    <SupplierDetail
      id={id}
      prefill={prefill}
      navigation={navigation}
      onClose={() => leaveForm({ navigation, route })}
    />
  );
}

interface SupplierDetailProps {
  /** Without one it is a new supplier. */
  id?: string;
  /**
   * Passed on to the form only; the facts make no use of it.
   */
  prefill?: SupplierPrefill | null;
  navigation: RecordNavigation & GuardedNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
  /** The form for a new supplier has done its work, or was given up. */
  onClose: (added?: Supplier) => void;
  onUnsavedChange?: (isUnsaved: boolean) => void;
}

/** One supplier to read and to edit, or the form for a new one. */
export function SupplierDetail({
  id,
  prefill = null,
  navigation,
  embedded = false,
  onChange,
  onClose,
  onUnsavedChange,
}: SupplierDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  // With nothing to read yet, a new supplier starts in the form; an existing one starts with its
  // facts.
  const [isEditing, setIsEditing] = useState(!id);
  // Both requests run side by side, and a failure of either fails the page. For a new supplier the
  // null passes straight through `Promise.all`, so only the states are fetched.
  const page = useScreenData(async () => {
    const [supplier, states] = await Promise.all([id ? fetchSupplier(api, id) : null, fetchGstStates(api)]);
    return { supplier, states };
  }, [id]);
  // The name is undefined until the supplier has loaded. An embedded page passes false, because
  // the title belongs to the list.
  useHeaderTitle(navigation, id ? page.data?.supplier?.name : t('suppliers.form.addTitle'), !embedded);

  if (page.data && isEditing) {
    // Cancel has three cases: an existing supplier goes back to its facts, a new one beside a list
    // is given up through `onClose()`, and a new one on its own screen gets no cancel button.
    return (
      <SupplierForm
        query={page}
        supplier={page.data.supplier}
        prefill={prefill}
        states={page.data.states}
        navigation={navigation}
        onSaved={(added) => {
          onChange?.();
          // The form has already reloaded the page after changing an existing supplier, so the
          // facts can simply come back. Only a new one is handed to `onClose`.
          if (id) setIsEditing(false);
          else onClose(added);
        }}
        onCancel={id ? () => setIsEditing(false) : embedded ? () => onClose() : undefined}
        onUnsavedChange={onUnsavedChange}
      />
    );
  }

  const canOpenAccount = can('purchases.view') && hasScreen('SupplierAccount');
  const canManage = can('suppliers.manage');
  // Reached for reading, and also while a form still waits for its data, hence the two skeletons
  // and widths. Without an id there is no footer.
  return (
    <DataScreen
      testID="supplier-detail"
      query={page}
      skeleton={id ? 'detail' : 'form'}
      refreshable
      maxWidth={id ? 'list' : 'form'}
      footer={
        id &&
        (canOpenAccount || canManage) && (
          <StickyActionBar>
            {canOpenAccount && (
              <AppButton
                variant={canManage ? 'secondary' : 'tonal'}
                icon="book-open-outline"
                title={t('suppliers.form.viewAccount')}
                onPress={() => navigation.navigate('SupplierAccount', { supplierId: id })}
                testID="supplier-account"
              />
            )}
            {canManage && (
              <AppButton
                variant="tonal"
                icon="pencil-outline"
                title={t('suppliers.form.edit')}
                onPress={() => setIsEditing(true)}
                testID="supplier-edit"
              />
            )}
          </StickyActionBar>
        )
      }
    >
      {({ supplier, states }) =>
        supplier && (
          <SupplierFacts
            supplier={supplier}
            states={states}
            onChanged={(changed) => {
              show(t(changed.isActive ? 'suppliers.form.activated' : 'suppliers.form.deactivated'));
              // Puts the answer on the page at once, before the reload has come back. The check
              // leaves a page without data as it is.
              page.setData((shown) => shown && { ...shown, supplier: changed });
              void page.reload();
              onChange?.();
            }}
            onRefused={() => void page.reload()}
          />
        )
      }
    </DataScreen>
  );
}
