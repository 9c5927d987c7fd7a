/*
 * Shows the document library only to users whom canManageDocuments lets through; others get
 * NoAccess. Library is a component of its own, so its list query starts only after that check has
 * passed. The selection from useMasterDetail marks the open row and picks the detail, while a
 * change made in the detail reloads the same list query.
 */
import { MasterDetail } from '@/components/layout/MasterDetail';
import { useMasterDetail } from '@/components/layout/useMasterDetail';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { DocumentList, useDocumentList } from './DocumentList';
import { canManageDocuments } from '../document';
import { NoAccess } from '../NoAccess';
import { DocumentDetail } from '../page/DocumentDetail';

/** The rules and guides that the assistant searches; on a tablet with the page of the chosen one beside the list. */
export function DocumentsScreen(screen: ScreenProps<'Documents'>) {
  return canManageDocuments(useAuth()) ? <Library {...screen} /> : <NoAccess testID="documents-screen" />;
}

function Library({ navigation }: ScreenProps<'Documents'>) {
  const t = useT();
  // Held here and not inside DocumentList, because the detail needs the same query: its onChange
  // calls reload to bring the rows up to date.
  const documents = useDocumentList();
  const { selectedId, open } = useMasterDetail({
    openAlone: (id) => navigation.navigate('DocumentDetail', { id }),
  });

  // The key on DocumentDetail mounts a fresh page for each id, so no local state of the previous
  // document carries over.
  return (
    <MasterDetail
      testID="documents-split"
      list={
        <DocumentList
          documents={documents}
          openId={selectedId}
          onOpen={open}
          onAdd={() => navigation.navigate('DocumentForm')}
        />
      }
      detail={
        selectedId ? (
          <DocumentDetail
            key={selectedId}
            id={selectedId}
            navigation={navigation}
            embedded
            onChange={() => void documents.query.reload()}
          />
        ) : null
      }
      emptyDetail={{
        icon: 'file-document-outline',
        title: t('documents.list.chooseTitle'),
        body: t('documents.list.chooseBody'),
      }}
    />
  );
}
