import type { IconName } from '@/components/display/icons';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

/** Every document that has a number, in the order in which it is offered. */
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
 * The documents that every branch numbers, in the order in which its numbering is listed, each under the letters with
 * which its standard numbers begin.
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
