/*
 * Vets a requested return against its bill and then prices it. The bill and the shape of the list
 * are checked first, then every line is matched to a line of the bill, and only when all of them
 * pass are the earlier refunds summed and handed with the lines to the pricing. Nothing is stored
 * here, so the same check can serve a mere quote.
 */
import type { ReturnLineRequest, ReturnQuoteRequest } from '@/features/sales/returns/returnRequest';
import { formatQuantity } from '@/format/money';

import type { Invoice, InvoiceLine } from './invoice';
import { priceReturn, type ReturnPrice } from './priceReturn';
import { sumInPaise } from '../money/amounts';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { settingsOf } from '../setup/settings';
import { exactQuantity, isQuantity } from '../stock/quantity';

/** What comes back of a line of the bill. */
export interface Returned {
  line: InvoiceLine;
  /**
   * In base units, like the sold and returned counts of the bill's line, not in packs.
   */
  units: number;
  restock: boolean;
}

const MAX_LINES = 300;

/** What comes back, if it can, and what it is worth now. */
export function checkReturn(
  { state }: Service,
  { organizationId }: Branch,
  invoice: Invoice,
  { lines }: ReturnQuoteRequest,
): ReturnPrice<Returned> {
  if (invoice.status === 'Cancelled') {
    refuse('sales_return.invoice_cancelled', { values: { invoiceNumber: invoice.number } });
  }
  if (!Array.isArray(lines) || lines.length === 0 || lines.length > MAX_LINES) {
    refuse('sales_return.lines_invalid', { values: { maxLines: MAX_LINES } });
  }
  // Each line is checked alone against what is left of it, so two requests for the same line could
  // each pass and together exceed it.
  if (new Set(lines.map((line) => line.invoiceLineNumber)).size < lines.length) {
    refuse('sales_return.duplicate_line');
  }
  const returned = lines.map((line) => checkLine(line, invoice));
  const earlier = sumInPaise(state.salesReturns.where({ invoiceId: invoice.id }).map(({ refund }) => refund));
  const { invoiceRounding } = settingsOf(state, organizationId);
  return priceReturn(invoice, returned, earlier, invoiceRounding);
}

function checkLine({ invoiceLineNumber, units, restock }: ReturnLineRequest, invoice: Invoice): Returned {
  const { number, lines } = invoice;
  const line =
    lines.find(({ lineNumber }) => lineNumber === invoiceLineNumber) ??
    refuse('sales_return.line_not_found', { values: { number, lineNumber: invoiceLineNumber } });
  const { lineNumber, baseUnits, returnedUnits } = line;
  if (!isQuantity(units) || units <= 0) {
    refuse('sales_return.quantity_invalid', { values: { lineNumber } });
  }
  // With 10 units sold and 4 already back, 6 are left: a request for 6 passes, one for 7 is
  // refused.
  const left = exactQuantity(baseUnits - returnedUnits);
  if (units > left) {
    const values = { lineNumber, left: formatQuantity(left), baseUnits: formatQuantity(baseUnits) };
    refuse('sales_return.exceeds_sold', { values });
  }
  // Goods go back to stock unless the request says false outright; a missing value counts as true.
  return { line, units, restock: restock !== false };
}
