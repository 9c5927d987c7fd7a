export { CatalogScreen } from './productList/CatalogScreen';
export { ProductDetailScreen } from './productPage/ProductDetailScreen';
