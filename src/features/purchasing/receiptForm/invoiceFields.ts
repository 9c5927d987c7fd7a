import { isIsoDate } from '@/format/dates';
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import { sellPercent, type SellSetting } from './sellPrice';
import type { GoodsReceipt, GoodsReceiptRequest } from '../receipts/goodsReceipt';

/** The head of a supplier's bill, as typed; what is empty wasn't chosen or entered. */
export interface InvoiceFields extends SellSetting {
  supplierId: string;
  invoiceNumber: string;
  /** As printed, with GST. */
  supplierTotal: string;
  invoiceDate: string;
  /** Empty for the place where the branch receives. */
  locationId: string;
  notes: string;
}

export type InvoiceProblems = Partial<Record<keyof InvoiceFields, Message>>;

export function newInvoice(today: string): InvoiceFields {
  return {
    supplierId: '',
    invoiceNumber: '',
    supplierTotal: '',
    invoiceDate: today,
    locationId: '',
    notes: '',
    sellOn: false,
    sellOff: '',
  };
}

/** The head of a draft that is edited. */
export function invoiceOf(receipt: GoodsReceipt): InvoiceFields {
  return {
    supplierId: receipt.supplierId,
    invoiceNumber: receipt.supplierInvoiceNumber,
    supplierTotal: decimalText(receipt.supplierInvoiceTotal),
    invoiceDate: receipt.supplierInvoiceDate,
    locationId: receipt.receivingLocationId,
    notes: receipt.notes ?? '',
    sellOn: receipt.lines.some(({ sellPrice }) => sellPrice !== null),
    sellOff: '',
  };
}

/** In the order of the fields on screen. */
export function invoiceProblems(invoice: InvoiceFields, today: string): InvoiceProblems {
  const { supplierId, invoiceNumber, supplierTotal, invoiceDate, sellOn, sellOff } = invoice;
  const isDate = isIsoDate(invoiceDate) && invoiceDate <= today;
  return {
    ...(!supplierId && { supplierId: message('purchasing.receiptForm.needSupplier') }),
    ...(!invoiceNumber.trim() && { invoiceNumber: message('purchasing.receiptForm.needInvoiceNumber') }),
    ...(!((parseDecimal(supplierTotal) ?? -1) >= 0) && {
      supplierTotal: message('purchasing.receiptForm.needTotal'),
    }),
    ...(!isDate && { invoiceDate: message('purchasing.receiptForm.needInvoiceDate') }),
    ...(sellOn &&
      sellOff.trim() &&
      sellPercent(sellOff) === null && { sellOff: message('purchasing.receiptForm.needSellOff') }),
  };
}

/** The head as the server takes it; it has been checked. */
export function requestHead(
  invoice: InvoiceFields,
): Omit<GoodsReceiptRequest, 'branchId' | 'lines' | 'purchaseOrderId'> {
  return {
    supplierId: invoice.supplierId,
    supplierInvoiceNumber: invoice.invoiceNumber.trim(),
    supplierInvoiceDate: invoice.invoiceDate,
    receivingLocationId: invoice.locationId || null,
    supplierInvoiceTotal: parseDecimal(invoice.supplierTotal),
    notes: optional(invoice.notes),
  };
}
