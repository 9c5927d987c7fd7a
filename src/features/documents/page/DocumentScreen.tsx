/*
 * Opens one document on a screen of its own, handing id and optional chunkId from the route to
 * DocumentDetail after the access check.
 */
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { DocumentDetail } from './DocumentDetail';
import { canManageDocuments } from '../document';
import { NoAccess } from '../NoAccess';

export function DocumentScreen({ navigation, route }: ScreenProps<'DocumentDetail'>) {
  if (!canManageDocuments(useAuth())) return <NoAccess testID="document-detail" />;
  return <DocumentDetail {...route.params} navigation={navigation} />;
}
