export { ProductDetailScreen } from './productPage/ProductDetail';
export { CatalogImportScreen } from './imports/CatalogImportScreen';
export { CatalogScreen } from './productList/CatalogScreen';
export { ProductFormScreen } from './productForm/ProductFormScreen';
