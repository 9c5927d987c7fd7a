import type { ApiClient } from '@/api/createApiClient';
import { savedLines, type FormLine, type LineKind, type LineProblems } from '@/components/forms/useFormLines';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import { fetchProducts, type Product } from '@/features/catalog/products/product';
import { fetchActiveSuppliers, type SupplierSummary } from '@/features/suppliers/supplier';
import { isIsoDate } from '@/format/dates';
import type { Rupees } from '@/format/money';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';
import { newId } from '@/platform/newId';

import {
  fetchOrder,
  type OrderRequestLine,
  type OrderSuggestion,
  type PurchaseOrder,
  type PurchaseOrderInput,
} from './purchaseOrder';

/** The head of an order, as typed. */
export interface OrderFields {
  /** Empty while nobody is chosen. */
  supplierId: string;
  expectedOn: string;
  notes: string;
}

/** The usual delivery days that the form offers as buttons. */
export const USUAL_DELIVERY = ['tomorrow', 'in3days', 'in1week'] as const;

export type OrderFaults = Partial<Record<keyof OrderFields | 'lines', Message>>;

/** The first values of the head of an order: empty, or those of a draft that is edited. */
export function headOf(order: PurchaseOrder | undefined): OrderFields {
  return {
    supplierId: order?.supplierId ?? '',
    expectedOn: order?.expectedOn ?? '',
    notes: order?.notes ?? '',
  };
}

/** What is wrong with the typed head of an order, by field, in the order of the fields on screen. */
export function faultsOf({ supplierId, expectedOn }: OrderFields, lineCount: number): OrderFaults {
  const isDateWrong = expectedOn.trim() !== '' && !isIsoDate(expectedOn);
  return {
    ...(!supplierId && { supplierId: message('purchasing.orderForm.needSupplier') }),
    ...(isDateWrong && { expectedOn: message('purchasing.orderForm.needDate') }),
    ...(lineCount === 0 && { lines: message('purchasing.orderForm.needLines') }),
  };
}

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

export const LINE_KIND: LineKind<OrderFormLine> = {
  typed: ['quantity', 'rate'],
  namesOf: ({ product }) => [product.id],
};

interface LowStockMark extends Pick<OrderSuggestion, 'sellable' | 'minimumQuantity'> {
  /** The product's place among those that came on the order together. */
  position: number;
}

/** A new line for a product that somebody has picked. */
export function pickedLine(product: Product): OrderFormLine {
  const packId = defaultPack(activePacks(product))?.id ?? '';
  return { key: newId(), product, packId, quantity: '', rate: '', lowStock: null };
}

/** A line of a draft that is edited. */
function lineOf(line: OrderRequestLine, product: Product): OrderFormLine {
  const { packId, quantity, ratePerPack } = line;
  return {
    ...pickedLine(product),
    packId,
    quantity: decimalText(quantity),
    rate: decimalText(ratePerPack),
  };
}

/** What is wrong with a typed line of an order, in the order of its fields on screen. */
export function problemsOf({ quantity, rate }: OrderFormLine): LineProblems {
  return {
    ...(!((parseDecimal(quantity) ?? 0) > 0) && { quantity: message('purchasing.orderForm.needQuantity') }),
    ...(Number.isNaN(parseDecimal(rate)) && { rate: message('purchasing.orderForm.needRate') }),
  };
}

/** The order as the server takes it. Call it only after the checks. */
export function requestOf(
  branchId: string,
  { supplierId, expectedOn, notes }: OrderFields,
  lines: readonly OrderFormLine[],
): PurchaseOrderInput {
  return {
    branchId,
    supplierId,
    expectedOn: optional(expectedOn),
    notes: optional(notes),
    lines: lines.map(requestLine),
  };
}

function requestLine({ product, packId, quantity, rate }: OrderFormLine): OrderRequestLine {
  return {
    productId: product.id,
    packId,
    quantity: parseDecimal(quantity) ?? 0,
    ratePerPack: parseDecimal(rate),
  };
}

/** The form's name for a field of the request. */
export function fieldOf(name: string): string {
  return name === 'ratePerPack' ? 'rate' : name;
}

/** The value of the order so far. */
export function typedValue(lines: readonly OrderFormLine[]): Rupees {
  return lines.reduce((sum, { quantity, rate }) => {
    const value = (parseDecimal(quantity) ?? 0) * (parseDecimal(rate) ?? 0);
    return Number.isNaN(value) ? sum : sum + value;
  }, 0);
}

export interface OrderFormData {
  suppliers: SupplierSummary[];
  /** The draft that is edited, with the lines that the form begins with. */
  edited: { order: PurchaseOrder; lines: OrderFormLine[] } | null;
}

/** Loads all that the form needs before it can be shown. */
export async function loadForm(api: ApiClient, id: string | undefined): Promise<OrderFormData> {
  const [suppliers, edited] = await Promise.all([fetchActiveSuppliers(api), id ? loadDraft(api, id) : null]);
  return { suppliers, edited };
}

async function loadDraft(api: ApiClient, id: string): Promise<OrderFormData['edited']> {
  const order = await fetchOrder(api, id);
  const products = await fetchProducts(
    api,
    order.lines.map(({ productId }) => productId),
  );
  const lines = order.lines.flatMap((line) => {
    const product = products.get(line.productId);
    return product ? [lineOf(line, product)] : [];
  });
  return { order, lines: savedLines(lines) };
}
