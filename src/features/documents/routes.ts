import { laterScreens } from '@/navigation/laterScreens';
import type { ScreenRoute } from '@/navigation/routes';

declare global {
  namespace ReactNavigation {
    interface RootParamList {
      Documents: undefined;
      /** With the passage that an answer has cited. */
      DocumentDetail: { id: string; chunkId?: string };
      /** Without an id it adds a document. */
      DocumentForm: { id?: string } | undefined;
    }
  }
}

const screen = laterScreens(() => import('./screens'));

export const DOCUMENT_SCREENS: readonly ScreenRoute[] = [
  { name: 'Documents', title: 'Documents', component: screen('DocumentsScreen') },
  { name: 'DocumentDetail', title: 'Document', component: screen('DocumentScreen') },
  { name: 'DocumentForm', title: 'Document', component: screen('DocumentFormScreen') },
];
