export { CreditNoteDetailScreen } from './creditNotes/CreditNoteDetail';
export { CreditNotesScreen } from './creditNotes/CreditNotesScreen';
export { InvoicesScreen } from './dayList/InvoicesScreen';
export { DeliveriesScreen } from './deliveries/DeliveriesScreen';
export { InvoiceDetailScreen } from './invoices/InvoiceDetail';
export { SalesReturnFormScreen } from './returns/SalesReturnFormScreen';
