export { CustomerDetailScreen } from './account/CustomerDetail';
export { CustomerFormScreen } from './form/CustomerFormScreen';
export { CustomersScreen } from './list/CustomersScreen';
export { ReceivablesScreen } from './receivables/ReceivablesScreen';
export { RefillsScreen } from './refills/RefillsScreen';
