export { SupplierFormScreen } from './SupplierDetail';
export { SuppliersScreen } from './SuppliersScreen';
