import { useState } from 'react';

import { useSnackbar } from '@/components/feedback/useSnackbar';
import { sameInputs } from '@/data/keepUnchanged';
import { useScreenData } from '@/data/useScreenData';
import { fetchPaymentMethods } from '@/features/setup/paymentMethods/paymentMethod';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { getLastPaymentMethod, usualMethod } from './lastPaymentMethod';
import { offeredMethods, type Buyer } from './offeredMethods';
import { newPart, remainingOf, withAnother, withMore, type PaymentPart } from './paymentParts';

interface PaymentPartsOptions extends Buyer {
  payable: number;
}

/** What a bill can be paid with, and the parts in which it is paid, as they are typed. */
export function usePaymentParts({ payable, hasCustomer, loyaltyValue }: PaymentPartsOptions) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { data: known, error: failure } = useScreenData(async () => {
    const [all, lastId] = await Promise.all([fetchPaymentMethods(api), getLastPaymentMethod()]);
    return { all, lastId };
  });
  const methods = known ? offeredMethods(known.all, { hasCustomer, loyaltyValue }) : null;
  const [rows, setRows] = useState<PaymentPart[]>([]);
  /** What the bill cost when its payment was last whole. */
  const [agreed, setAgreed] = useState(payable);
  const remaining = remainingOf(payable, rows);

  const basis = [known, hasCustomer, loyaltyValue];
  const [begunWith, setBegunWith] = useState<readonly unknown[]>([]);
  if (known && methods && !sameInputs(begunWith, basis)) {
    setBegunWith(basis);
    const isStillOffered = ({ methodId }: PaymentPart) => methods.some(({ id }) => id === methodId);
    // One part for the whole bill. What is typed already stays, as long as it can be paid so.
    if (rows.length === 0 || !rows.every(isStillOffered)) {
      const usual = usualMethod(methods, known.lastId);
      setRows(usual ? [newPart(usual.id, payable)] : []);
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

    change: (key: string, patch: Partial<PaymentPart>) =>
      setRows((shown) => shown.map((row) => (row.key === key ? { ...row, ...patch } : row))),

    split: () => setRows(withAnother(remaining, rows, methods ?? [])),

    remove(row: PaymentPart): void {
      const position = rows.indexOf(row);
      setRows(rows.filter((other) => other !== row));
      const putBack = (left: PaymentPart[]) =>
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
