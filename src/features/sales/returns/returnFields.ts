import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatQuantity } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';

import { isSoldAgain, needsNotes, USUAL_REASON, type ReturnReason } from './returnReasons';
import type { ReturnLineRequest, ReturnQuote, SalesReturnRequest } from './returnRequest';
import { returnableUnits, type InvoiceLine, type SalesInvoice } from '../invoices/salesInvoice';

/** A return as it is typed. */
export interface ReturnDraft {
  reason: ReturnReason;
  notes: string;
  /** By the number of the line. */
  lines: Readonly<Record<number, DraftLine | undefined>>;
  /** Null until the user has chosen. */
  methodId: string | null;
  reference: string;
}

export interface DraftLine {
  /** As typed, in the product's base unit. */
  units?: string;
  /** Without an answer the goods go back on the shelf. */
  restock?: boolean;
}

export const BLANK_RETURN: ReturnDraft = {
  reason: USUAL_REASON,
  notes: '',
  lines: {},
  methodId: null,
  reference: '',
};

export function changeLine(draft: ReturnDraft, lineNumber: number, change: DraftLine): ReturnDraft {
  return { ...draft, lines: { ...draft.lines, [lineNumber]: { ...draft.lines[lineNumber], ...change } } };
}

/** Whoever goes back from damaged goods to another reason decides for each line. */
export function chooseReason(draft: ReturnDraft, reason: ReturnReason, lines: InvoiceLine[]): ReturnDraft {
  const chosen = { ...draft, reason };
  if (isSoldAgain(reason)) return chosen;
  return lines.reduce(
    (changed, { lineNumber }) => changeLine(changed, lineNumber, { restock: false }),
    chosen,
  );
}

export function isReturnBegun({ reason, notes, lines, methodId, reference }: ReturnDraft): boolean {
  const isTouched = (line?: DraftLine) => Boolean(line?.units?.trim()) || line?.restock !== undefined;
  return (
    reason !== USUAL_REASON ||
    [notes, reference].some((text) => text.trim() !== '') ||
    methodId !== null ||
    Object.values(lines).some(isTouched)
  );
}

/** What is wrong with the units typed for a line. */
export function unitsProblem(line: InvoiceLine, typed: string | undefined): Message {
  const units = parseDecimal(typed);
  if (units === null) return null;
  if (Number.isNaN(units)) return message('invoices.returns.unitsNumber');
  const left = returnableUnits(line);
  return units > left ? message('invoices.returns.unitsMax', { max: formatQuantity(left) }) : null;
}

/** What comes back; lines that are blank or wrong stay out. */
export function returnLines({ lines }: SalesInvoice, draft: ReturnDraft): ReturnLineRequest[] {
  return lines.flatMap((line) => {
    const { units: typed, restock = true } = draft.lines[line.lineNumber] ?? {};
    const units = parseDecimal(typed) ?? 0;
    const comesBack = units > 0 && unitsProblem(line, typed) === null;
    return comesBack ? [{ invoiceLineNumber: line.lineNumber, units, restock }] : [];
  });
}

/** What is still missing before the money can go back. */
export function missingIn(
  { reason, notes, reference }: ReturnDraft,
  { refund }: ReturnQuote,
  method: PaymentMethod | undefined,
): Message {
  if (needsNotes(reason) && !notes.trim()) return message('invoices.returns.otherNeedsNotes');
  if (refund <= 0) return null;
  if (!method) return message('invoices.returns.chooseMethod');
  return method.requiresReference && !reference.trim()
    ? message('invoices.returns.enterReference', { method: localizeWord('method', method.name) })
    : null;
}

export function requestOf(
  invoice: SalesInvoice,
  draft: ReturnDraft,
  { refund }: ReturnQuote,
  method: PaymentMethod | undefined,
): SalesReturnRequest {
  const { reason, notes, reference } = draft;
  const tender = { amount: refund, reference: optional(reference), tendered: null };
  return {
    invoiceId: invoice.id,
    reason,
    notes: optional(notes),
    lines: returnLines(invoice, draft),
    refunds: refund > 0 && method ? [{ paymentMethodId: method.id, ...tender }] : [],
    expectedRefund: refund,
  };
}
