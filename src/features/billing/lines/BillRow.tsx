import { memo, useRef } from 'react';
import type { View } from 'react-native';

import { ListSegment } from '@/components/lists/ListSegment';
import { useStore } from '@/data/useStore';
import { useAuth } from '@/session/useAuth';

import { CartLine } from './CartLine';
import { hasOffer } from '../counter/createSubstituteOffers';
import { useCounter } from '../counter/useCounter';
import { useQuote } from '../quote/useQuote';

interface BillRowProps {
  lineKey: string;
  /** From 0. */
  index: number;
}

/** One line of the bill on screen. It looks after itself, so that typing into it draws nothing else. */
export const BillRow = memo(function BillRow({ lineKey, index }: BillRowProps) {
  const { bills, raises, substitutes, replacing, changeLine, removeLine } = useCounter();
  const { branch } = useAuth();
  const line = useStore(bills, ({ shown }) => shown.lines.find(({ key }) => key === lineKey));
  const isLast = useStore(bills, ({ shown }) => shown.lines.length === index + 1);
  const flashKey = useStore(raises, (times) => times[lineKey] ?? 0);
  const priced = useQuote(({ priced }) => priced[lineKey]);
  const short = useQuote(({ shortProducts }) => shortProducts.includes(line?.product.id ?? ''));
  const isReplaceable = useStore(substitutes, (state) => hasOffer(state, line?.product.id ?? ''));
  const offer = useRef<View>(null);

  if (!line) return null;
  return (
    <ListSegment first={index === 0} last={isLast} inset={0}>
      <CartLine
        line={line}
        index={index}
        priced={priced?.batches ?? []}
        warnings={priced?.warnings ?? []}
        short={short}
        flashKey={flashKey}
        maxDiscountPercent={branch?.maxDiscountPercent ?? 0}
        onChange={changeLine}
        onRemove={removeLine}
        onSubstitutes={isReplaceable ? () => replacing.set({ lineKey, opener: offer }) : undefined}
        substitutesRef={offer}
      />
    </ListSegment>
  );
});
