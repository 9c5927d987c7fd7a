import { EmptyState } from '@/components/states/EmptyState';
import { canSearchDocuments } from '@/features/documents/document';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { DocumentSearch, type DocumentSearchProps } from './DocumentSearch';

/** What stands in for the assistant on a server without an AI provider. */
export function NotSetUp(search: DocumentSearchProps) {
  const t = useT();
  return (
    <>
      <EmptyState
        icon="robot-off-outline"
        title={t('ai.assistant.notSetUp.title')}
        body={t('ai.assistant.notSetUp.body')}
      />
      {canSearchDocuments(useAuth()) && <DocumentSearch {...search} />}
    </>
  );
}
