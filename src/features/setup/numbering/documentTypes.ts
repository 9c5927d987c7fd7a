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

/** Those that every branch needs, in the order in which its numbering is listed. */
export const STANDARD_TYPES: readonly DocumentType[] = [
  'SalesInvoice',
  'CreditNote',
  'PaymentReceipt',
  'GoodsReceipt',
  'PurchaseReturn',
  'SupplierPayment',
  'PurchaseOrder',
  'StockAdjustment',
  'StockTransfer',
];
