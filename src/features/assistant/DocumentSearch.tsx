/*
 * Runs a passage search over the documents of the current branch and shows what came of it. The
 * typed text goes from the input through `start`, which settles into one `Search` state holding
 * the running flag, the last result and the last error. From that state the card shows an error
 * note and `Outcome`, while the passages themselves become rows below the card. Pressing a row
 * hands the passage to the parent, so opening it is not done here.
 */
import { useRef, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { EmptyState } from '@/components/states/EmptyState';
import { outcomeOf } from '@/data/outcomeOf';
import { AppSearch } from '@/devices/search/AppSearch';
import { canManageDocuments, previewOf } from '@/features/documents/document';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { searchPassages, type PassageHit, type PassageSearchResult } from './passageSearch';

export interface DocumentSearchProps {
  /**
   * Narrowed to `navigate`, the one call that is made here, so a caller needs no whole screen
   * navigation object.
   */
  navigation: Pick<ScreenProps<'Assistant'>['navigation'], 'navigate'>;
  /**
   * Receives the pressed passage as the search returned it, not just its id.
   */
  onRead: (passage: PassageHit) => void;
}

/**
 * `found` and `error` are both absent until a first search has ended. While a further search runs
 * they still hold the previous outcome.
 */
interface Search {
  isRunning: boolean;
  found?: PassageSearchResult;
  error?: Error;
}

/** Finds passages of the pharmacy's own documents, word for word. */
export function DocumentSearch({ navigation, onRead }: DocumentSearchProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const [text, setText] = useState('');
  const [search, setSearch] = useState<Search>({ isRunning: false });
  // Number of the newest search. It is a ref because a change needs no render, and because a
  // search that is still waiting must read the current number and not the one from its own render.
  const latest = useRef(0);

  // Both the keyboard's submit and the button lead here. The promise is dropped with `void` in
  // both places, so whatever goes wrong has to end up in the state.
  const start = async () => {
    const wanted = text.trim();
    // The button is disabled for blank text, but submitting from the keyboard is not, so blank
    // input has to be stopped here too. Without a branch there is no id to search with, and
    // nothing happens.
    if (!wanted || !branch) return;
    // Takes a number before the request goes out. If search 1 is still waiting when search 2
    // starts, `latest` is 2, so the outcome of 1 is dropped and the running flag stays on until 2
    // has ended.
    const own = ++latest.current;
    // Spreads the earlier state so that the previous passages or error stay on the screen while
    // the new search runs.
    setSearch((now) => ({ ...now, isRunning: true }));
    const { result: found, failure } = await outcomeOf(() => searchPassages(api, branch.branchId, wanted));
    // Replaces the whole state instead of merging, so an error from an earlier search does not
    // outlive a later success. `?? undefined` turns a null failure into the absent value that the
    // type asks for.
    if (own === latest.current) setSearch({ isRunning: false, found, error: failure ?? undefined });
  };

  // Falls back to an empty list before the first result, which keeps the list group below from
  // being rendered.
  const passages = search.found?.passages ?? [];
  return (
    <>
      <AppCard
        title={t('ai.assistant.docSearch.title')}
        subtitle={t('ai.assistant.docSearch.subtitle')}
        icon="text-box-search-outline"
        testID="assistant-doc-search"
      >
        <AppSearch
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => void start()}
          placeholder={t('ai.assistant.docSearch.placeholder')}
          loading={search.isRunning}
          testID="assistant-doc-search-input"
        />
        <AppButton
          icon="magnify"
          title={t('ai.assistant.docSearch.search')}
          loading={search.isRunning}
          disabled={!text.trim()}
          onPress={() => void start()}
          testID="assistant-doc-search-go"
        />
        {search.error && (
          <InfoNote compact tone="error">
            {formMessage(search.error) ?? ''}
          </InfoNote>
        )}
        {search.found && <Outcome found={search.found} navigation={navigation} />}
      </AppCard>
      {passages.length > 0 && (
        <ListGroup>
          {passages.map((passage) => (
            <ListRow
              key={passage.chunkId}
              title={passage.documentTitle}
              description={previewOf(passage)}
              descriptionLines={3}
              meta={passage.headingPath}
              leading={{ icon: 'file-document-outline', tone: 'green' }}
              onPress={() => onRead(passage)}
              testID={`assistant-doc-hit-${passage.chunkId}`}
            />
          ))}
        </ListGroup>
      )}
    </>
  );
}

interface OutcomeProps extends Pick<DocumentSearchProps, 'navigation'> {
  found: PassageSearchResult;
}

/** What there is to say about a search, apart from the passages that it has found. */
function Outcome({ found, navigation }: OutcomeProps) {
  const t = useT();
  // Decides two things below: which ending the translation key gets, `Manage` or `Staff`, and
  // whether the action has a label.
  const canManage = canManageDocuments(useAuth());
  const { documentsSearched, notice, passages } = found;
  // Having no documents to search is told apart from finding nothing in them. This case returns
  // early, so a notice that came with it is not shown.
  if (documentsSearched === 0) {
    return (
      <EmptyState
        compact
        icon="file-document-outline"
        title={t('ai.assistant.docSearch.noneTitle')}
        body={t(`ai.assistant.docSearch.noneBody${canManage ? 'Manage' : 'Staff'}`)}
        actionLabel={canManage ? t('ai.assistant.docSearch.openDocuments') : undefined}
        onAction={() => navigation.navigate('Documents')}
        actionTestID="assistant-doc-search-open-documents"
        testID="assistant-doc-search-none"
      />
    );
  }
  // The notice and the no-match line are independent, so both can appear. With passages and no
  // notice nothing is rendered here, as the rows come from `DocumentSearch`.
  return (
    <>
      {notice && (
        <InfoNote compact tone="neutral" textTestID="assistant-doc-search-notice">
          {notice}
        </InfoNote>
      )}
      {passages.length === 0 && <Text variant="bodyMedium">{t('ai.assistant.docSearch.noMatch')}</Text>}
    </>
  );
}
