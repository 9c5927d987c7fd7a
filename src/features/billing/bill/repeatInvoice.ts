import type { ApiClient } from '@/api/createApiClient';
import { activePacks } from '@/features/catalog/products/pack';
import { fetchProduct, type Product } from '@/features/catalog/products/product';
import { fetchCustomer, type Customer } from '@/features/customers/customer';
import { fetchInvoice, returnableUnits, type InvoiceLine } from '@/features/sales/invoices/salesInvoice';

import { newLine } from './addToBill';
import type { BillLine } from './bill';
import { quantityPlus } from './quantity';

interface RepeatedSale extends RepeatedLines {
  /** The number of the past invoice. */
  number: string;
  customer: Customer | null;
}

interface RepeatedLines {
  lines: BillLine[];
  /** What can no longer be sold, by name. */
  skipped: string[];
}

type SoldLine = Pick<
  InvoiceLine,
  | 'productId'
  | 'productName'
  | 'saleUnitName'
  | 'unitsPerSaleUnit'
  | 'quantity'
  | 'baseUnits'
  | 'returnedUnits'
>;

/** Loads a past bill to sell the same again, with the products and the customer as they are now. */
export async function repeatInvoice(api: ApiClient, invoiceId: string): Promise<RepeatedSale> {
  const invoice = await fetchInvoice(api, invoiceId);
  const productIds = [...new Set(invoice.lines.map(({ productId }) => productId))];
  const [customer, ...products] = await Promise.all([
    invoice.customerId ? fetchCustomer(api, invoice.customerId) : null,
    ...productIds.map((id) => fetchProduct(api, id).catch(() => null)),
  ]);
  const known = new Map(products.flatMap((product) => (product ? [[product.id, product]] : [])));
  return { number: invoice.number, customer, ...repeatLines(invoice.lines, known) };
}

/**
 * The lines of a past invoice with today's products; what came from several batches is one line again, and what came
 * back whole is none.
 */
export function repeatLines(
  soldLines: readonly SoldLine[],
  products: ReadonlyMap<string, Product>,
): RepeatedLines {
  const lines: BillLine[] = [];
  const skipped = new Set<string>();

  for (const sold of soldLines.filter((line) => returnableUnits(line) > 0)) {
    const product = products.get(sold.productId);
    if (!product?.isActive) {
      skipped.add(sold.productName);
      continue;
    }
    const { mode, packId, quantity } = repeatedAmount(sold, product);
    const same = lines.findIndex(
      (line) => line.product.id === product.id && line.mode === mode && line.packId === packId,
    );
    const before = lines[same];
    if (before) lines[same] = { ...before, quantity: quantityPlus(before.quantity, quantity) };
    else lines.push({ ...newLine(product), mode, packId, quantity: String(quantity) });
  }
  return { lines: lines.map(inWholePacks), skipped: [...skipped] };
}

/** A pack was sold whole, also where three batches have each given 0.333 of it. */
function inWholePacks(line: BillLine): BillLine {
  return line.mode === 'pack' ? { ...line, quantity: String(Math.round(Number(line.quantity))) } : line;
}

/** In the same packs as then, or in loose units when those packs are no longer what they were. */
function repeatedAmount({ saleUnitName, unitsPerSaleUnit, quantity, baseUnits }: SoldLine, product: Product) {
  const pack = activePacks(product).find(
    ({ name, unitsPerPack }) => name === saleUnitName && unitsPerPack === unitsPerSaleUnit,
  );
  return pack
    ? { mode: 'pack' as const, packId: pack.id, quantity }
    : { mode: 'loose' as const, packId: null, quantity: baseUnits };
}
