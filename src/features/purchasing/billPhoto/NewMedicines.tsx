/*
 * Lets the user complete the medicines that the form's lines name without a product, then adds
 * them to the catalogue. NewMedicines derives the items from the lines and does the adding;
 * MedicinesDialog keeps what is typed as changes on top of those items and checks it;
 * MedicineFields shows one item and reports its changes upwards. The items are never copied into
 * state, so one that gets its product drops out of the dialog by itself. The outcome is told in
 * one snackbar.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import type { FormLines } from '@/components/forms/useFormLines';
import { FormGrid } from '@/components/layout/FormGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useAction } from '@/data/useAction';
import { useStore } from '@/data/useStore';
import { baseUnitOptions } from '@/features/catalog/products/baseUnitOptions';
import { discountError } from '@/features/catalog/products/discountError';
import { PRESCRIPTION_SCHEDULES, scheduleOptions } from '@/features/catalog/products/schedules';
import { firstNames } from '@/format/names';
import { parseDecimal } from '@/format/typed';
import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { BillPhoto } from './BillPhoto';
import {
  addMedicines,
  billAsSource,
  isScheduled,
  missingIn,
  newMedicines,
  type NewMedicineItem,
  type ScheduledItem,
} from './newMedicine';
import type { InvoiceFields } from '../receiptForm/receiptFields';
import type { ReceiptFormLine } from '../receiptForm/receiptLine';

interface NewMedicinesProps {
  photo: Pick<BillPhoto, 'isAddingMedicines' | 'setIsAddingMedicines' | 'closeSummary'>;
  lines: FormLines<ReceiptFormLine>;
  invoice: InvoiceFields;
  supplierName: string | undefined;
}

/** Completes the medicines that a bill names and the catalogue lacks, and adds them. */
export function NewMedicines({ photo, lines, invoice, supplierName }: NewMedicinesProps) {
  const t = useT();
  const { api, can, user } = useAuth();
  const { show } = useSnackbar();
  // Derived anew from the store, so the list shrinks while medicines are being added.
  const items = useStore(lines, (state) => newMedicines(state.lines));
  const { isAddingMedicines, setIsAddingMedicines, closeSummary } = photo;

  const add: MedicinesDialogProps['onAdd'] = async (added, discountPercent) => {
    // Adding works without the settings right too, but then no rates go along. The || also passes
    // over an empty display name, which ?? would keep.
    const rates = can('settings.manage')
      ? billAsSource(invoice, supplierName, user?.displayName || user?.username)
      : null;
    // If this rejects, nothing below runs: the dialog stays open with the items that are left, and
    // the error reaches the action in MedicinesDialog.
    const codes = await addMedicines(added, discountPercent, { api, lines, rates });
    // Needed even though an empty list hides the dialog: with the flag still set, it would come
    // back as soon as a line named another new medicine.
    setIsAddingMedicines(false);
    closeSummary();
    const count = added.length;
    // Taken from the store after the wait, because the products have been put into the lines
    // meanwhile.
    const products = lines.get().lines.map(({ product }) => product);
    // Drops lines without a product and products that have a code. Two batches of one product give
    // its name twice, which the Set below reduces to one.
    const withoutCode = products.flatMap((product) => (product && !product.hsnCode ? [product.name] : []));
    if (withoutCode.length > 0) {
      const text = t('purchasing.billPhoto.addedWithoutHsn', {
        count,
        names: firstNames([...new Set(withoutCode)]),
        filter: t('catalog.list.filterHsn'),
      });
      // Returns here so that the success message doesn't follow the warning.
      return show(text, { tone: 'warning' });
    }
    show(
      codes.length > 0
        ? t('purchasing.billPhoto.addedWithHsn', { count, codes: codes.join(', ') })
        : t('purchasing.billPhoto.added', { count }),
      { tone: 'success' },
    );
  };

  // Unmounting the dialog also discards its typed edits and discount, so it opens afresh the next
  // time.
  if (!isAddingMedicines || items.length === 0) return null;
  return <MedicinesDialog items={items} onAdd={add} onDismiss={() => setIsAddingMedicines(false)} />;
}

interface MedicinesDialogProps {
  items: readonly NewMedicineItem[];
  /** What was added leaves the items, also when a later one fails. */
  onAdd: (items: ScheduledItem[], discountPercent: number) => Promise<unknown>;
  onDismiss: () => void;
}

function MedicinesDialog({ items, onAdd, onDismiss }: MedicinesDialogProps) {
  const t = useT();
  const { run, busy, error } = useAction();
  // Holds only the changed fields, by item key. An item's key has to stay the same while others
  // leave the list, or its edits would be lost or land on another medicine.
  const [edits, setEdits] = useState<Record<string, Partial<NewMedicineItem>>>({});
  const [discount, setDiscount] = useState('');
  const [problem, setProblem] = useState<Message>(null);
  // Edits win over what the bill said. Edits of an item that has been added stay in the state but
  // no longer show, as rows are built from the items alone.
  const rows = items.map((item) => ({ ...item, ...edits[item.key] }));

  // Merges into earlier changes of the same item: units "10" followed by hsn "3004" leaves both
  // under its key. The updater form builds on the latest state, so two changes in quick succession
  // both count.
  const change = (key: string) => (changes: Partial<NewMedicineItem>) =>
    setEdits((all) => ({ ...all, [key]: { ...all[key], ...changes } }));

  const add = () => {
    const missing = missingIn(rows);
    // Set on each attempt, also when nothing is missing, so that the message of an earlier attempt
    // disappears.
    setProblem(missing);
    // The isScheduled check also narrows the rows to the ScheduledItem type that onAdd asks for. A
    // wrong discount needs no message here, since its field already shows one.
    if (missing || !rows.every(isScheduled) || discountError(discount)) return;
    // Goes through run so that the dialog shows its progress and error. A discount left blank
    // counts as 0 percent.
    void run(() => onAdd(rows, parseDecimal(discount) ?? 0));
  };

  return (
    <AppDialog
      visible
      scroll
      icon="package-variant-plus"
      title={t('purchasing.billPhoto.newTitle', { count: items.length })}
      confirmLabel={t('purchasing.billPhoto.addAll')}
      loading={busy}
      onConfirm={add}
      onDismiss={onDismiss}
      confirmTestID="new-medicines-add"
      cancelTestID="new-medicines-cancel"
      testID="new-medicines"
    >
      {rows.map((item, index) => (
        <MedicineFields key={item.key} item={item} index={index} onChange={change(item.key)} />
      ))}
      <AppTextInput
        label={t('purchasing.billPhoto.saleDiscount')}
        helper={t('purchasing.billPhoto.saleDiscountHint')}
        keyboardType="decimal-pad"
        value={discount}
        onChangeText={setDiscount}
        error={discountError(discount)}
        testID="new-medicines-discount"
      />
      <FormError message={problem || formMessage(error)} testID="new-medicines-problem" />
    </AppDialog>
  );
}

interface MedicineFieldsProps {
  item: NewMedicineItem;
  index: number;
  /**
   * Takes just the fields that changed; the dialog merges them with the earlier ones.
   */
  onChange: (changes: Partial<NewMedicineItem>) => void;
}

/**
 * The item already contains the edits, so the heading follows the name as it is typed. The
 * schedule's helper text depends on the choice: one found in PRESCRIPTION_SCHEDULES gets the
 * prescription text, while any other, or none yet, gets the general hint.
 */
function MedicineFields({ item, index, onChange }: MedicineFieldsProps) {
  const t = useT();
  // Counts from 0, while the heading counts from 1: "new-medicine-0" belongs to the medicine
  // headed "1.". The ids move up when an earlier item leaves the list.
  const id = `new-medicine-${index}`;
  return (
    <>
      <SectionHeader title={`${index + 1}. ${item.name}`} />
      <FormGrid>
        <FormGrid.Full>
          <AppTextInput
            label={t('purchasing.billPhoto.name')}
            value={item.name}
            onChangeText={(name) => onChange({ name })}
            testID={`${id}-name`}
          />
        </FormGrid.Full>
        <FormGrid.Full>
          <SelectField
            label={t('catalog.form.schedule')}
            icon="shield-check-outline"
            value={item.schedule}
            options={scheduleOptions(t)}
            onChange={(schedule) => onChange({ schedule })}
            helper={t(
              PRESCRIPTION_SCHEDULES.includes(item.schedule ?? '')
                ? 'purchasing.billPhoto.scheduleRx'
                : 'purchasing.billPhoto.scheduleHint',
            )}
            testID={`${id}-schedule`}
          />
        </FormGrid.Full>
        <SelectField
          label={t('purchasing.billPhoto.countedIn')}
          value={item.baseUnit}
          options={baseUnitOptions(t)}
          onChange={(baseUnit) => onChange({ baseUnit })}
          testID={`${id}-unit`}
        />
        <AppTextInput
          label={t('purchasing.billPhoto.packName')}
          value={item.packName}
          onChangeText={(packName) => onChange({ packName })}
          testID={`${id}-pack`}
        />
        <AppTextInput
          label={t('purchasing.billPhoto.units')}
          keyboardType="number-pad"
          value={item.units}
          onChangeText={(units) => onChange({ units })}
          testID={`${id}-units`}
        />
        <AppTextInput
          label="HSN"
          helper={t('purchasing.billPhoto.hsnHint')}
          keyboardType="number-pad"
          value={item.hsn}
          onChangeText={(hsn) => onChange({ hsn })}
          testID={`${id}-hsn`}
        />
      </FormGrid>
    </>
  );
}
