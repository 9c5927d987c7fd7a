import { newId } from '@/api/newId';
import type { FormLine, LineProblems } from '@/components/forms/useFormLines';
import { activePacks, defaultPack, type Product } from '@/features/catalog/products/product';
import { decimalText, parseDecimal } from '@/format/typed';
import { message } from '@/i18n/message';

import type { OrderRequestLine, OrderSuggestion } from './purchaseOrder';

/** One product of an order, as typed. */
export interface OrderFormLine extends FormLine {
  product: Product;
  /** Empty when the product has none in use. */
  packId: string;
  /** Packs. */
  quantity: string;
  /** Per pack; may stay empty. */
  rate: string;
  /** Where low stock has put it on the order. */
  lowStock: LowStockMark | null;
}

interface LowStockMark extends Pick<OrderSuggestion, 'sellable' | 'minimumQuantity'> {
  /** Its place among those that came with it. */
  position: number;
}

/** A product that somebody has picked. */
export function pickedLine(product: Product): OrderFormLine {
  const packId = defaultPack(activePacks(product))?.id ?? '';
  return { key: newId(), product, packId, quantity: '', rate: '', lowStock: null };
}

/** A line of a draft that is edited. */
export function lineOf(line: OrderRequestLine, product: Product): OrderFormLine {
  const { packId, quantity, ratePerPack } = line;
  return {
    ...pickedLine(product),
    packId,
    quantity: decimalText(quantity),
    rate: decimalText(ratePerPack),
  };
}

export function suggestedLine(
  { packId, suggestedPacks, lastRatePerPack, sellable, minimumQuantity }: OrderSuggestion,
  product: Product,
  position: number,
): OrderFormLine {
  return {
    ...pickedLine(product),
    packId: packId ?? '',
    quantity: decimalText(suggestedPacks),
    rate: decimalText(lastRatePerPack),
    lowStock: { sellable, minimumQuantity, position },
  };
}

/** In the order of the fields on screen. */
export function problemsOf({ quantity, rate }: OrderFormLine): LineProblems {
  return {
    ...(!((parseDecimal(quantity) ?? 0) > 0) && { quantity: message('purchasing.orderForm.needQuantity') }),
    ...(Number.isNaN(parseDecimal(rate)) && { rate: message('purchasing.orderForm.needRate') }),
  };
}

export function requestLine({ product, packId, quantity, rate }: OrderFormLine): OrderRequestLine {
  return {
    productId: product.id,
    packId,
    quantity: parseDecimal(quantity) ?? 0,
    ratePerPack: parseDecimal(rate),
  };
}

/** What the form calls a field of the request. */
export function fieldOf(name: string): string {
  return name === 'ratePerPack' ? 'rate' : name;
}

/** What the order comes to so far, in rupees. */
export function typedValue(lines: readonly OrderFormLine[]): number {
  return lines.reduce((sum, { quantity, rate }) => {
    const value = (parseDecimal(quantity) ?? 0) * (parseDecimal(rate) ?? 0);
    return Number.isNaN(value) ? sum : sum + value;
  }, 0);
}
