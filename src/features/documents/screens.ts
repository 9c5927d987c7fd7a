export { DocumentFormScreen } from './form/DocumentFormScreen';
export { DocumentsScreen } from './library/DocumentsScreen';
export { DocumentScreen } from './page/DocumentScreen';
