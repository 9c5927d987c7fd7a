import type { ApiClient } from '@/api/createApiClient';
import type { IconName } from '@/components/display/icons';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

import type { BranchSummary } from '../branches/branch';
import { currentStartYear } from '../years/financialYear';

/** The documents that have numbers with their icons, in the order in which they are offered. */
export const DOCUMENT_TYPE_ICONS = {
  SalesInvoice: 'receipt-text-outline',
  CreditNote: 'file-undo-outline',
  DebitNote: 'file-document-edit-outline',
  PaymentReceipt: 'cash-plus',
  GoodsReceipt: 'truck-delivery-outline',
  PurchaseReturn: 'package-variant-closed-remove',
  StockTransfer: 'swap-horizontal',
  StockAdjustment: 'scale-balance',
  SupplierPayment: 'cash-minus',
  PurchaseOrder: 'clipboard-list-outline',
} as const satisfies Record<string, IconName>;

export type DocumentType = keyof typeof DOCUMENT_TYPE_ICONS;

const TYPES = Object.keys(DOCUMENT_TYPE_ICONS) as DocumentType[];

export const DOCUMENT_TYPES = labelTable(TYPES, (type) => `setup.documentType.${uncapitalized(type)}`);

export function documentTypeOptions(t: Translate) {
  return TYPES.map((value) => ({ value, label: t(`setup.documentType.${uncapitalized(value)}`) }));
}

/**
 * The letters with which the standard numbers of each document begin. These are the documents that every
 * branch numbers, in the order of the list.
 */
export const DOCUMENT_CODES = {
  SI: 'SalesInvoice',
  CN: 'CreditNote',
  RC: 'PaymentReceipt',
  GR: 'GoodsReceipt',
  PR: 'PurchaseReturn',
  SP: 'SupplierPayment',
  PO: 'PurchaseOrder',
  SA: 'StockAdjustment',
  ST: 'StockTransfer',
} as const satisfies Record<string, DocumentType>;

export type DocumentCode = keyof typeof DOCUMENT_CODES;

export const STANDARD_TYPES: readonly DocumentType[] = Object.values(DOCUMENT_CODES);

/** How one branch numbers one kind of document. */
export interface NumberingSeries {
  id: string;
  branchId: string;
  branchCode: string;
  documentType: DocumentType;
  /** With {BRANCH}, {FY} or {FYSHORT} in it; the running number follows. */
  prefixTemplate: string;
  /** Digits of the running number. */
  padWidth: number;
  /** False once it is retired; then it issues no more numbers. */
  isActive: boolean;
  nextNumberThisYear: string;
  issuedThisYear: number;
}

/** The longest number of a document that GST law allows. */
export const MAX_NUMBER_LENGTH = 16;
/** The length from which a number is shown as nearly too long. */
export const LONG_NUMBER = 14;

/** The digits of the running number in standard numbers. */
export const STANDARD_WIDTH = 5;
export const MAX_WIDTH = 9;
export const USUAL_WIDTHS = [3, 4, 5, 6];

/** The parts of a prefix besides letters and digits. */
export const PREFIX_TOKENS = ['{BRANCH}', '{FY}', '{FYSHORT}', '/', '-'] as const;

/** The first values of the form for a numbering. */
export const USUAL_FORMAT = {
  documentType: 'SalesInvoice',
  prefixTemplate: '{BRANCH}/{FY}/',
  padWidth: 4,
} as const;

/** A typed prefix in capitals, since numbers that differ only in case would be taken for each other. */
export function typedPrefix(text: string): string {
  return text.trim().toUpperCase();
}

export function isPrefix(template: string): boolean {
  return /^([A-Z0-9/-]|\{(BRANCH|FY|FYSHORT)\})+$/.test(template);
}

/** The beginning of a document's number: "{BRANCH}/{FY}/" gives "KTD/26-27/"; {FYSHORT} gives "2627". */
export function prefixOf(template: string, branchCode: string, startYear: number): string {
  const [from, to] = [startYear, startYear + 1].map((year) => String(year % 100).padStart(2, '0'));
  return template
    .replaceAll('{BRANCH}', branchCode)
    .replaceAll('{FYSHORT}', `${from}${to}`)
    .replaceAll('{FY}', `${from}-${to}`);
}

/** The first number that a new series gives in the financial year that begins in `startYear`. */
export function previewNumber(
  template: string,
  branchCode: string,
  padWidth: number,
  startYear: number,
): string {
  return prefixOf(template, branchCode, startYear) + '1'.padStart(padWidth, '0');
}

/**
 * The number with which a new numbering begins this year. One that was retired goes on where it stopped, if branch,
 * document and prefix are the same.
 */
export function firstNumberOf(
  { branchId, documentType, prefixTemplate, padWidth }: NumberingInput,
  branchCode: string,
  known: readonly NumberingSeries[],
): string {
  const retired = known.find(
    (series) =>
      series.branchId === branchId &&
      series.documentType === documentType &&
      series.prefixTemplate === prefixTemplate,
  );
  const prefix = prefixOf(prefixTemplate, branchCode, currentStartYear());
  const count = retired ? Number(retired.nextNumberThisYear.slice(prefix.length)) : 1;
  return prefix + String(count).padStart(padWidth, '0');
}

/** The standard prefix of a branch's documents: the longest that leaves room for the running number. */
export function standardTemplate(document: string, branchCode: string, padWidth: number): string {
  const shortest = `${document}/{FYSHORT}/`;
  const longer = [
    `${document}/{BRANCH}/{FYSHORT}/`,
    `${document}{BRANCH}/{FYSHORT}/`,
    `${document}{BRANCH}{FYSHORT}`,
  ];
  const fits = (template: string) => prefixOf(template, branchCode, 0).length + padWidth <= MAX_NUMBER_LENGTH;
  return longer.find(fits) ?? shortest;
}

/** The number of this year's first bill in a branch with standard numbers. */
export function firstInvoiceNumber(branchCode: string): string {
  const template = standardTemplate('SI', branchCode, STANDARD_WIDTH);
  return previewNumber(template, branchCode, STANDARD_WIDTH, currentStartYear());
}

/** The numbering of one branch, and the documents that still lack one. */
export interface BranchNumbering {
  branchId: string;
  code: string;
  /** Null for a branch that isn't in the list. */
  name: string | null;
  series: NumberingSeries[];
  /** Only a branch where somebody works has to number everything. */
  missing: DocumentType[] | null;
}

/** The numberings by branch, also for branches that are no longer in the list. */
export function groupByBranch(
  branches: readonly Pick<BranchSummary, 'id' | 'code' | 'name' | 'isActive'>[],
  series: readonly NumberingSeries[],
): BranchNumbering[] {
  const unlisted = series.filter(({ branchId }) => !branches.some(({ id }) => id === branchId));
  const seriesOf = (branchId: string) =>
    series.filter((one) => one.branchId === branchId).sort((one, other) => placeOf(one) - placeOf(other));
  return [
    ...branches.map(({ id, code, name, isActive }) => ({
      branchId: id,
      code,
      name,
      series: seriesOf(id),
      missing: isActive === false ? null : missingTypes(seriesOf(id)),
    })),
    ...[...new Map(unlisted.map(({ branchId, branchCode }) => [branchId, branchCode]))].map(
      ([branchId, code]) => ({ branchId, code, name: null, series: seriesOf(branchId), missing: null }),
    ),
  ];
}

/** What a retired series numbered has no numbers any more. */
function missingTypes(series: readonly NumberingSeries[]): DocumentType[] {
  return STANDARD_TYPES.filter(
    (type) => !series.some(({ documentType, isActive }) => isActive && documentType === type),
  );
}

function placeOf({ documentType }: NumberingSeries): number {
  const place = STANDARD_TYPES.indexOf(documentType);
  return place < 0 ? STANDARD_TYPES.length : place;
}

export function fetchNumbering(api: ApiClient): Promise<NumberingSeries[]> {
  return api.get('/api/v1/document-numbering');
}

type NumberingInput = Pick<NumberingSeries, 'branchId' | 'documentType' | 'prefixTemplate' | 'padWidth'>;

export function addNumbering(
  api: ApiClient,
  numbering: NumberingInput,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/document-numbering', numbering, { idempotencyKey });
}

/**
 * Numbers every usual document that the branch doesn't number yet, and gives the numberings that were added.
 */
export function addStandardNumbering(
  api: ApiClient,
  branchId: string,
  idempotencyKey: string,
): Promise<NumberingSeries[]> {
  return api.post('/api/v1/document-numbering/standard', { branchId }, { idempotencyKey });
}

export function retireNumbering(
  api: ApiClient,
  { id }: NumberingSeries,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/document-numbering/${id}/retire`, undefined, { idempotencyKey });
}
