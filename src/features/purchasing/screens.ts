export { PurchasingHomeScreen } from './home/PurchasingHomeScreen';
export { ReceiptFormScreen } from './receiptForm/ReceiptFormScreen';
export { ReceiptDetailScreen } from './receipts/ReceiptDetailScreen';
export { ReceiptsScreen } from './receipts/ReceiptsScreen';
export { PayablesScreen } from './payables/PayablesScreen';
export { SupplierAccountScreen } from './supplierAccount/SupplierAccount';
