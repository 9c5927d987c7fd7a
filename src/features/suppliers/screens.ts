export { SupplierFormScreen } from './SupplierFormScreen';
export { SuppliersScreen } from './SuppliersScreen';
