export { SalesReturnDetailScreen } from './creditNotes/SalesReturnDetail';
export { SalesReturnsScreen } from './creditNotes/SalesReturnsScreen';
export { InvoicesScreen } from './dayList/InvoicesScreen';
export { DeliveriesScreen } from './deliveries/DeliveriesScreen';
export { InvoiceDetailScreen } from './invoices/InvoiceDetail';
export { SalesReturnFormScreen } from './returns/SalesReturnFormScreen';
