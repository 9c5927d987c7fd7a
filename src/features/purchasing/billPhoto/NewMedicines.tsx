import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { FormError } from '@/components/feedback/FormError';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useAction } from '@/data/useAction';
import { baseUnitOptions } from '@/features/catalog/products/baseUnits';
import { discountError } from '@/features/catalog/products/discountError';
import {
  PRESCRIPTION_SCHEDULES,
  scheduleOptions,
  type Schedule,
} from '@/features/catalog/products/schedules';
import { parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';

import type { MedicineRules } from './addMedicines';
import type { NewMedicineItem } from './newMedicine';

interface NewMedicinesProps {
  items: readonly NewMedicineItem[];
  /** What was added leaves the items, also when a later one fails. */
  onAdd: (items: NewMedicineItem[], rules: MedicineRules) => Promise<unknown>;
  onDismiss: () => void;
}

const WHOLE_NUMBER = /^[1-9]\d*$/;

/** Completes the medicines that a bill names and the catalogue lacks, and adds them. */
export function NewMedicines({ items, onAdd, onDismiss }: NewMedicinesProps) {
  const t = useT();
  const { run, busy, error } = useAction();
  const [edits, setEdits] = useState<Record<string, Partial<NewMedicineItem>>>({});
  const [schedule, setSchedule] = useState<Schedule | null>(null);
  const [discount, setDiscount] = useState('');
  const [problem, setProblem] = useState<Message>(null);
  const rows = items.map((item) => ({ ...item, ...edits[item.key] }));

  const change = (key: string) => (changes: Partial<NewMedicineItem>) =>
    setEdits((all) => ({ ...all, [key]: { ...all[key], ...changes } }));

  const add = () => {
    const isIncomplete = rows.some(({ name, units }) => !name.trim() || !WHOLE_NUMBER.test(units));
    setProblem(
      !schedule
        ? message('purchasing.billPhoto.needSchedule')
        : isIncomplete
          ? message('purchasing.billPhoto.needNameUnits')
          : null,
    );
    if (!schedule || isIncomplete || discountError(discount)) return;
    void run(() => onAdd(rows, { schedule, defaultDiscountPercent: parseDecimal(discount) ?? 0 }));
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
      <SelectField
        label={t('purchasing.billPhoto.schedule')}
        icon="shield-check-outline"
        value={schedule}
        options={scheduleOptions(t)}
        onChange={setSchedule}
        helper={t(
          PRESCRIPTION_SCHEDULES.includes(schedule ?? '')
            ? 'purchasing.billPhoto.scheduleRx'
            : 'purchasing.billPhoto.scheduleHint',
        )}
        testID="new-medicines-schedule"
      />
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
  onChange: (changes: Partial<NewMedicineItem>) => void;
}

function MedicineFields({ item, index, onChange }: MedicineFieldsProps) {
  const t = useT();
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
