export { DocumentFormScreen } from './DocumentForm';
export { DocumentsScreen } from './DocumentsScreen';
export { DocumentScreen } from './DocumentDetail';
