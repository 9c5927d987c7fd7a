export { PurchasingHomeScreen } from './home/PurchasingHomeScreen';
export { ReceiptFormScreen } from './receiptForm/ReceiptFormScreen';
export { ReceiptDetailScreen } from './receipts/ReceiptDetailScreen';
export { ReceiptsScreen } from './receipts/ReceiptsScreen';
