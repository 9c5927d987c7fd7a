import type { ApiClient } from '@/api/createApiClient';
import type { PaymentMethod } from '@/features/setup/paymentMethods/paymentMethod';
import { formatQuantity, type Rupees } from '@/format/money';
import { optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';

import type { CreditNote } from '../creditNotes/creditNote';
import { returnableUnits, type InvoiceLine, type SalesInvoice } from '../invoices/salesInvoice';

/** The reasons for a return, in the order in which they are offered. */
export const RETURN_REASONS = ['NotNeeded', 'WrongItem', 'Damaged', 'PrescriptionChanged', 'Other'] as const;

export type ReturnReason = (typeof RETURN_REASONS)[number];

/** The reason with which a return begins. */
export const USUAL_REASON: ReturnReason = 'NotNeeded';

/**
 * Whether goods that come back for this reason go back on the shelf, unless somebody decides otherwise for a
 * line.
 */
export function isSoldAgain(reason: ReturnReason): boolean {
  return reason !== 'Damaged';
}

/** Whether a reason needs an explanation in the notes. */
export function needsNotes(reason: ReturnReason): boolean {
  return reason === 'Other';
}

export function isReturnReason(reason: string): reason is ReturnReason {
  return (RETURN_REASONS as readonly string[]).includes(reason);
}

/** The name of a reason; one that we don't know is shown as it came. */
export function returnReasonLabel(t: Translate, reason: string): string {
  return isReturnReason(reason) ? t(`invoices.returnReason.${reason}`) : reason;
}

/** The units that come back of one line of a bill, as the server takes them. */
export interface ReturnLineRequest {
  invoiceLineNumber: number;
  /** In the product's base unit. */
  units: number;
  /** Whether the goods go back on the shelf; else they are written off. */
  restock: boolean;
}

/** The most lines that the server takes back at once. */
export const MOST_RETURNED_LINES = 300;

export interface ReturnQuoteRequest {
  invoiceId: string;
  lines: ReturnLineRequest[];
}

/** The present worth of a return. */
export interface ReturnQuote {
  /** The value of the goods. */
  total: Rupees;
  /** What rounding adds to it; negative when it takes off. */
  roundOff: Rupees;
  /** What goes back as loyalty points, since it was paid with them; missing where the server doesn't tell it. */
  asPoints?: Rupees;
  /** The money that is due back. */
  refund: Rupees;
}

export interface SalesReturnRequest extends ReturnQuoteRequest {
  reason: string;
  notes: string | null;
  refunds: ReturnRefund[];
  /** What the cashier saw; the server refuses when it has changed meanwhile. */
  expectedRefund: Rupees;
}

/** One way in which money goes back, with its amount. */
export interface ReturnRefund {
  paymentMethodId: string;
  amount: Rupees;
  reference: string | null;
  tendered: null;
}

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

/**
 * Changes the reason of a return. Damaged goods don't go back on the shelf; when the reason changes once
 * more, that stays so until somebody decides otherwise for a line.
 */
export function chooseReason(draft: ReturnDraft, reason: ReturnReason, lines: InvoiceLine[]): ReturnDraft {
  const chosen = { ...draft, reason };
  if (isSoldAgain(reason)) return chosen;
  return lines.reduce(
    (changed, { lineNumber }) => changeLine(changed, lineNumber, { restock: false }),
    chosen,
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

/** The lines that come back; blank and wrong ones are left out. */
export function returnLines({ lines }: SalesInvoice, draft: ReturnDraft): ReturnLineRequest[] {
  return lines.flatMap((line) => {
    const { units: typed, restock = true } = draft.lines[line.lineNumber] ?? {};
    const units = parseDecimal(typed) ?? 0;
    const comesBack = units > 0 && unitsProblem(line, typed) === null;
    return comesBack ? [{ invoiceLineNumber: line.lineNumber, units, restock }] : [];
  });
}

/**
 * The methods with which the money of a bill can go back. A walk-in customer has no account for it; what was bought on
 * account goes back there also when nothing more is sold on credit.
 */
export function refundMethods<Method extends Pick<PaymentMethod, 'kind' | 'isActive'>>(
  { customerId, creditAmount }: Pick<SalesInvoice, 'customerId' | 'creditAmount'>,
  methods: readonly Method[],
): Method[] {
  const accounts = methods.filter(({ kind }) => kind === 'Credit');
  const account = accounts.find(({ isActive }) => isActive) ?? (creditAmount > 0 ? accounts[0] : undefined);
  return methods.filter((method) =>
    method.kind === 'Credit'
      ? method === account && customerId != null
      : method.isActive && method.kind !== 'Points',
  );
}

/** The chosen method, or the one that suits the bill; undefined when the chosen one is no longer there. */
export function refundMethod(
  { creditAmount }: SalesInvoice,
  offered: readonly PaymentMethod[],
  chosenId: string | null,
): PaymentMethod | undefined {
  if (chosenId !== null) return offered.find(({ id }) => id === chosenId);
  const first = (wanted: string) => offered.find(({ kind }) => kind === wanted);
  return (creditAmount > 0 ? first('Credit') : undefined) ?? first('Cash') ?? offered[0];
}

/** The first thing that is missing before the money of a sales return can go back. */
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

export function quoteReturn(api: ApiClient, request: ReturnQuoteRequest): Promise<ReturnQuote> {
  return api.post('/api/v1/sales/returns/quote', request, { asks: true });
}

export function saveReturn(
  api: ApiClient,
  request: SalesReturnRequest,
  idempotencyKey: string,
): Promise<CreditNote> {
  return api.post('/api/v1/sales/returns', request, { idempotencyKey });
}
