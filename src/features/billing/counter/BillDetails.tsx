/*
 * Shows how the server's quote adds up and lets the seller change the price basis and the
 * delivery. Both choices are written to the bill on screen, not to the quote; the amounts change
 * when a new quote arrives. The card can therefore stand without a quote, when the device is
 * offline or a delivery has been added, and each part checks for itself whether it has something
 * to show.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { STATUS_ICONS } from '@/components/display/icons';
import { Text } from '@/components/display/Text';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { useStore } from '@/data/useStore';
import type { Rupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { REPLACED_BY_TYPING } from '@/platform/controls';
import { useIsOffline } from '@/platform/useIsOffline';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { useCounter } from './useCounter';
import { newDelivery } from '../bill/addToBill';
import type { BillDelivery } from '../bill/bill';
import { isChargeWrong } from '../bill/saleRequest';
import { DimWhenOutdated } from '../quote/DimWhenOutdated';
import type { SaleQuote } from '../quote/saleQuote';
import { useQuote } from '../quote/useQuote';

/** How the amount to pay is made up, and what else can be agreed on: the price basis, a delivery. */
export function BillDetails() {
  const t = useT();
  // Without this right the amounts can still be read, but the price basis and the delivery can't
  // be changed.
  const canSell = useAuth().can('sales.create');
  const isOffline = useIsOffline();
  const { bills } = useCounter();
  // Keeps the card, and with it the charge field, on screen when there is no quote. If it vanished
  // then, a charge such as "free" could never be corrected.
  const hasDelivery = useStore(bills, ({ shown }) => shown.delivery !== null);
  const quote = useQuote((state) => state.quote);

  // A charge that is half typed has no price, and has to be typed to its end.
  if (!quote && !isOffline && !hasDelivery) return null;
  return (
    <AppCard title={t('billing.details.title')} testID="billing-details">
      {canSell && quote && <PriceBasis quote={quote} />}
      {isOffline && (
        <InlineBanner
          tone="warning"
          icon={STATUS_ICONS.noNetwork}
          message={t('billing.details.offline')}
          testID="billing-offline"
        />
      )}
      {quote && <Updating />}
      {quote && (
        <DimWhenOutdated>
          <Amounts quote={quote} />
        </DimWhenOutdated>
      )}
      {canSell && <Delivery usualCharge={quote?.deliveryChargeDefault ?? null} />}
    </AppCard>
  );
}

/**
 * Says that the price is on its way. It is drawn on its own, so that the card around it stays as it is at every
 * change.
 */
function Updating() {
  const t = useT();
  const { colors } = useAppTheme();
  // Read here and not in the card, so that the start and end of pricing redraw this text alone.
  const isPricing = useQuote((state) => state.isPricing);
  if (!isPricing) return null;
  return (
    <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
      {t('billing.details.updating')}
    </Text>
  );
}

function PriceBasis({ quote }: { quote: SaleQuote }) {
  const t = useT();
  const { bills } = useCounter();
  const priceAt = useStore(bills, ({ shown }) => shown.priceAt);
  // A quote already made at the sell price keeps the choice on screen even if that price is no
  // longer offered; otherwise there would be no way back to MRP.
  if (!quote.sellPriceAvailable && !quote.atSellPrice) return null;
  // What the seller chose comes first, and until then the basis of the quote is shown. The control
  // thus moves at once when pressed, without waiting for the next quote.
  return (
    <SegmentedField
      label={t('billing.priceAt.label')}
      value={priceAt ?? (quote.atSellPrice ? 'sell' : 'mrp')}
      options={[
        { value: 'mrp', label: t('billing.priceAt.mrp') },
        { value: 'sell', label: t('billing.priceAt.sell') },
      ]}
      onChange={(chosen) => bills.changeShown(() => ({ priceAt: chosen }))}
      testID="billing-price-at"
    />
  );
}

/**
 * Each amount is taken from the quote as it stands and nothing is added up here. A sale within one
 * state shows its tax as CGST and SGST, any other as IGST.
 */
function Amounts({ quote }: { quote: SaleQuote }) {
  const t = useT();
  // The discount total is a positive figure and is shown as a deduction: 12 appears as -12.
  // Rounding can go either way, so that row is left out at exactly 0 and not below it.
  const { deliveryCharge, discountTotal, roundOff } = quote;
  return (
    <>
      <AmountRow label={t('billing.details.taxable')} amount={quote.taxableTotal} />
      {quote.supplyType === 'IntraState' ? (
        <>
          <AmountRow label="CGST" amount={quote.cgstTotal} />
          <AmountRow label="SGST" amount={quote.sgstTotal} />
        </>
      ) : (
        <AmountRow label="IGST" amount={quote.igstTotal} />
      )}
      {discountTotal > 0 && <AmountRow label={t('billing.details.discount')} amount={-discountTotal} />}
      {deliveryCharge && (
        <AmountRow
          label={t('billing.delivery.chargeRow', { rate: deliveryCharge.ratePercent })}
          amount={deliveryCharge.amount}
        />
      )}
      {roundOff !== 0 && <AmountRow label={t('billing.details.roundOff')} amount={roundOff} />}
    </>
  );
}

interface DeliveryProps {
  /** Null when the business charges nothing for deliveries. */
  usualCharge: Rupees | null;
}

/**
 * Has two states: the charge field once the bill has a delivery, before that a button which adds
 * one at the usual charge.
 */
function Delivery({ usualCharge }: DeliveryProps) {
  const t = useT();
  const { bills } = useCounter();
  const delivery = useStore(bills, ({ shown }) => shown.delivery);
  // An empty field isn't wrong: it is read as no charge. Text such as "free" is, and toSale makes
  // no request while it stands there.
  const isWrong = useStore(bills, ({ shown }) => isChargeWrong(shown));
  const change = (changed: BillDelivery) => bills.changeShown(() => ({ delivery: changed }));

  // The delivery on the bill decides, not the usual charge, so the field stays even when the
  // quote, and the usual charge with it, is gone.
  if (delivery) {
    return (
      <AppTextInput
        label={t('billing.delivery.charge')}
        {...REPLACED_BY_TYPING}
        value={delivery.charge}
        onChangeText={(charge) => change({ charge })}
        keyboardType="decimal-pad"
        prefix="₹"
        error={isWrong ? t('billing.delivery.chargeNumber') : null}
        helper={t('billing.delivery.helper')}
        testID="billing-delivery-charge"
      />
    );
  }
  // Also the case while there is no quote, since the usual charge is known from the quote alone.
  if (usualCharge === null) return null;
  return (
    <AppButton
      variant="text"
      ownLine
      icon="moped-outline"
      title={t('billing.delivery.add')}
      onPress={() => change(newDelivery(usualCharge))}
      testID="billing-delivery-add"
    />
  );
}
