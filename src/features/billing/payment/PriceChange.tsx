import { useEffect, useEffectEvent, useRef } from 'react';
import { View } from 'react-native';

import { InfoNote } from '@/components/feedback/InfoNote';
import { useReveal } from '@/components/layout/useReveal';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

interface PriceChangeProps {
  /** Rupees. */
  was: number;
  now: number;
  /** Undefined where the cashier has to sort out who pays the difference. */
  onTake?: () => void;
}

/** Says that the bill costs something else than the customer was told. */
export function PriceChange({ was, now, onTake }: PriceChangeProps) {
  const t = useT();
  const note = useRef<View>(null);
  const reveal = useReveal();
  const show = useEffectEvent(() => reveal(note.current));
  useEffect(() => show(), [now]);

  return (
    <View ref={note} collapsable={false}>
      <InfoNote
        tone="warning"
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        action={
          onTake && { label: t('billing.payment.takeNewPrice', { amount: formatInr(now) }), onPress: onTake }
        }
        testID="pay-price-changed"
      >
        {t('billing.payment.priceChanged', { now: formatInr(now), was: formatInr(was) })}
      </InfoNote>
    </View>
  );
}
