import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { useT } from '@/i18n/useLanguage';

import { newTender, remainingOf, type TenderRow } from './tenders';

/** The parts in which a bill is paid, as they are typed. */
export function useTenders(payable: number) {
  const t = useT();
  const { show } = useSnackbar();
  const [rows, setRows] = useState<TenderRow[]>([]);
  const remaining = remainingOf(payable, rows);

  return {
    rows,
    remaining,

    /** One tender for the whole bill. */
    startWith: (method: PaymentMethod | undefined) => setRows(method ? [newTender(method.id, payable)] : []),

    change: (key: string, patch: Partial<TenderRow>) =>
      setRows((shown) => shown.map((row) => (row.key === key ? { ...row, ...patch } : row))),

    /** Another tender for what is still to pay, with a method that isn't in use yet. */
    split(methods: readonly PaymentMethod[]): void {
      const unused = methods.find(({ id }) => rows.every(({ methodId }) => methodId !== id));
      const method = unused ?? methods[0];
      if (method) setRows([...rows, newTender(method.id, remaining)]);
    },

    remove(row: TenderRow): void {
      const position = rows.indexOf(row);
      setRows(rows.filter((other) => other !== row));
      const putBack = (left: TenderRow[]) =>
        left.some(({ key }) => key === row.key)
          ? left
          : [...left.slice(0, position), row, ...left.slice(position)];
      show(t('billing.payment.removed', { n: position + 1 }), {
        actionLabel: t('billing.counter.undo'),
        onAction: () => setRows(putBack),
      });
    },
  };
}
