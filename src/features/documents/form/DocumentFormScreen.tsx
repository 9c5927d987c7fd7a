/*
 * Prepares the form for adding or editing a document: it checks the right, loads the document when
 * the route has an id, sets the header and then hands over to DocumentForm.
 */
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { DocumentForm } from './DocumentForm';
import { canManageDocuments, fetchDocument } from '../document';
import { NoAccess } from '../NoAccess';

export function DocumentFormScreen(screen: ScreenProps<'DocumentForm'>) {
  return canManageDocuments(useAuth()) ? <LoadedForm {...screen} /> : <NoAccess testID="document-form" />;
}

function LoadedForm({ navigation, route }: ScreenProps<'DocumentForm'>) {
  const t = useT();
  const { api } = useAuth();
  const id = route.params?.id;
  // The result is wrapped in an object so that a new document, which is null, still counts as
  // loaded. A bare null would keep the check below on the skeleton.
  const page = useScreenData(async () => ({ document: id ? await fetchDocument(api, id) : null }), [id]);
  useHeaderTitle(navigation, id ? page.data?.document?.title : t('documents.form.add'));

  if (!page.data) return <DataScreen testID="document-form" query={page} skeleton="form" maxWidth="form" />;
  return <DocumentForm query={page} document={page.data.document} navigation={navigation} route={route} />;
}
