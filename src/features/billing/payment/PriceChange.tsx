import { InfoNote } from '@/components/feedback/InfoNote';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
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
  const amount = formatInr(now);
  return (
    <ComesIntoSight key={now} times={1}>
      <InfoNote
        tone="warning"
        accessibilityRole="alert"
        accessibilityLiveRegion="assertive"
        action={onTake && { label: t('billing.payment.takeNewPrice', { amount }), onPress: onTake }}
        testID="pay-price-changed"
      >
        {t('billing.payment.priceChanged', { now: amount, was: formatInr(was) })}
      </InfoNote>
    </ComesIntoSight>
  );
}
