export { DocumentFormScreen } from './DocumentFormScreen';
export { DocumentsScreen } from './DocumentsScreen';
export { DocumentScreen } from './DocumentDetail';
