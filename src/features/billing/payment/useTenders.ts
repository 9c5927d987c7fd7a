import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { sameInputs } from '@/data/sameInputs';
import { useScreenData } from '@/data/useScreenData';
import { fetchPaymentMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { getLastPaymentMethod } from './lastPaymentMethod';
import {
  newTender,
  offeredMethods,
  remainingOf,
  usualMethod,
  withMore,
  type Buyer,
  type TenderRow,
} from './tenders';

interface TendersOptions extends Buyer {
  payable: number;
}

/** What a bill can be paid with, and the parts in which it is paid, as they are typed. */
export function useTenders({ payable, hasCustomer, loyaltyValue }: TendersOptions) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { data: known, error: failure } = useScreenData(async () => {
    const [all, lastId] = await Promise.all([fetchPaymentMethods(api), getLastPaymentMethod()]);
    return { all, lastId };
  });
  const methods = known ? offeredMethods(known.all, { hasCustomer, loyaltyValue }) : null;
  const [rows, setRows] = useState<TenderRow[]>([]);
  /** What the bill cost when its payment was last whole. */
  const [agreed, setAgreed] = useState(payable);
  const remaining = remainingOf(payable, rows);

  const basis = [known, hasCustomer, loyaltyValue];
  const [begunWith, setBegunWith] = useState<readonly unknown[]>([]);
  if (known && methods && !sameInputs(begunWith, basis)) {
    setBegunWith(basis);
    const isStillOffered = ({ methodId }: TenderRow) => methods.some(({ id }) => id === methodId);
    // One tender for the whole bill. What is typed already stays, as long as it can be paid so.
    if (rows.length === 0 || !rows.every(isStillOffered)) {
      const usual = usualMethod(methods, known.lastId);
      setRows(usual ? [newTender(usual.id, payable)] : []);
      setAgreed(payable);
    }
  }

  if (remaining === 0 && agreed !== payable) setAgreed(payable);
  const adjusted = withMore(payable - agreed, rows, methods ?? []);

  return {
    /** Null until they are known. */
    methods,
    failure,
    rows,
    remaining,
    /** The bill costs something else since it was to be paid so. */
    priceChange: agreed === payable ? null : { was: agreed, now: payable },
    /** Has the difference paid, too; undefined where that is for the cashier to sort out. */
    takeNewPrice:
      adjusted &&
      (() => {
        setRows(adjusted);
        setAgreed(payable);
      }),

    change: (key: string, patch: Partial<TenderRow>) =>
      setRows((shown) => shown.map((row) => (row.key === key ? { ...row, ...patch } : row))),

    /** Another tender for what is still to pay, with a method that isn't in use yet. */
    split(): void {
      const unused = methods?.find(({ id }) => rows.every(({ methodId }) => methodId !== id));
      const method = unused ?? methods?.[0];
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
