/*
 * Shows one document with its facts, the passage an answer cited, the list of its passages and a
 * switch that takes it out of the assistant's search or back in. The document and its passages are
 * loaded as one piece of page data, from which the list, its header and its footer are built.
 * After a switch the new document is put into that data at once, then the page is loaded again and
 * the list beside it is told. Tapping a passage opens it in a sheet that lies outside the
 * scrolling page.
 */
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { FactCell } from '@/components/lists/FactCell';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { sectionedList } from '@/components/lists/sectionedList';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { formatDate } from '@/format/dates';
import { formatQuantity } from '@/format/money';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  canManageDocuments,
  fetchDocument,
  fetchPassages,
  kindIcon,
  previewOf,
  setDocumentSearched,
  type Document,
  type DocumentChunk,
} from './document';
import { charactersText, formatLabel, kindLabel, scopeText } from './documentTexts';
import { NoAccess } from './NoAccess';
import { PassageSheet } from './PassageSheet';

interface DocumentDetailProps {
  /**
   * A new id loads the page again; a new chunkId just moves the highlight and the cited card,
   * since both are worked out from passages already loaded.
   */
  id: string;
  /** The passage that an answer has cited. */
  chunkId?: string;
  /**
   * Used to set the header title and to open the form for editing.
   */
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/**
 * The right to manage documents is checked before DocumentDetail mounts, so a user without it
 * starts no request from here. The route's parameters become the props, and with embedded left at
 * false the page sets the header title itself.
 */
export function DocumentScreen({ navigation, route }: ScreenProps<'DocumentDetail'>) {
  if (!canManageDocuments(useAuth())) return <NoAccess testID="document-detail" />;
  return <DocumentDetail {...route.params} navigation={navigation} />;
}

/** One document as the assistant sees it: passage by passage. */
export function DocumentDetail({ id, chunkId, navigation, embedded = false, onChange }: DocumentDetailProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Holds the passage being read. The sheet below stays mounted and gets the passage with the
  // document's title and kind added, as a passage does not carry them in the form the sheet takes.
  const reading = useDialogAbout<DocumentChunk>();
  // Document and passages are fetched together and fail together, so the page does not show one
  // without the other. The id is the dependency that starts a fresh load.
  const page = useScreenData(async () => {
    const [document, passages] = await Promise.all([fetchDocument(api, id), fetchPassages(api, id)]);
    return { document, passages };
  }, [id]);
  // Undefined until the first load ends. The header title and the passage sheet need it outside
  // the list callback, which receives its own loaded document.
  const document = page.data?.document;
  // Beside its list the page must leave the header alone, because that shows the list's title.
  useHeaderTitle(navigation, document?.title, !embedded);

  return (
    <>
      <DataScreen
        testID="document-detail"
        query={page}
        skeleton="detail"
        refreshable
        footer={
          <StickyActionBar>
            <AppButton
              variant="tonal"
              icon="pencil-outline"
              title={t('documents.detail.edit')}
              onPress={() => navigation.navigate('DocumentForm', { id })}
              testID="document-edit"
            />
          </StickyActionBar>
        }
        list={({ document, passages }) => {
          // Used for the filled section and for the empty group alike, so the title and test ID
          // stay the same when there are no passages. The subtitle's key ends in Active or
          // Inactive, to tell whether the passages are being searched.
          const heading = {
            title: t('documents.detail.passagesTitle'),
            subtitle: t(`documents.detail.passages${document.isActive ? 'Active' : 'Inactive'}`),
            testID: 'document-passages',
          };
          return sectionedList({
            sections: [{ key: 'passages', ...heading, items: passages }],
            keyOf: (passage) => passage.id,
            inset: spacing.lg,
            // A passage without a heading is named by its place. Ordinals are raised by one for
            // the reader, so ordinal 0 is shown as number 1. Without a chunkId no row is selected.
            renderRow: (passage) => (
              <ListRow
                title={passage.headingPath || t('documents.passage.numbered', { n: passage.ordinal + 1 })}
                description={previewOf(passage)}
                descriptionLines={3}
                selected={passage.id === chunkId}
                onPress={() => reading.open(passage)}
                testID={`passage-${passage.id}`}
              />
            ),
            header: (
              <>
                <DocumentFacts document={document} />
                <CitedPassage passage={passages.find((passage) => passage.id === chunkId)} />
              </>
            ),
            empty: (
              <ListGroup {...heading}>
                <ListRow title={t('documents.detail.noPassages')} leading={{ icon: 'text-search' }} />
              </ListGroup>
            ),
            footer: (
              <View style={styles.footer}>
                <SearchZone
                  document={document}
                  onChanged={(changed) => {
                    // The message follows the state after the change: a document that is now
                    // active has been resumed, otherwise it has been stopped.
                    show(t(changed.isActive ? 'documents.detail.resumed' : 'documents.detail.stopped'));
                    // Replaces the document and keeps the passages, so the new state shows without
                    // waiting for the reload. If no data is held, there is nothing to merge into
                    // and it stays that way.
                    page.setData((shown) => shown && { ...shown, document: changed });
                    // Fetches document and passages again to replace the merged copy. It is not
                    // awaited, so the list beside the page is told straight away.
                    void page.reload();
                    // Absent when the page stands on its own.
                    onChange?.();
                  }}
                  onRefused={() => void page.reload()}
                />
              </View>
            ),
          });
        }}
      />
      <PassageSheet
        {...reading.dialog}
        passage={
          reading.item && { ...reading.item, documentTitle: document?.title, documentKind: document?.kind }
        }
      />
    </>
  );
}

function CitedPassage({ passage }: { passage: DocumentChunk | undefined }) {
  const t = useT();
  // Covers both a page opened without a citation and a cited id that is not among the document's
  // passages. The card is then left out and the list is shown as usual.
  if (!passage) return null;
  return (
    <AppCard
      title={t('documents.detail.cited')}
      subtitle={passage.headingPath ?? undefined}
      icon="format-quote-close"
      testID="document-cited"
    >
      <Text selectable variant="bodyLarge">
        {passage.text}
      </Text>
    </AppCard>
  );
}

interface SearchZoneProps {
  document: Document;
  /**
   * Receives the document as it is after the change, not the one passed in.
   */
  onChanged: (document: Document) => void;
  /**
   * The page answers this by loading again, without a success message and without telling the list
   * beside it.
   */
  onRefused: () => void;
}

/** Takes the document out of the assistant's search, and back into it. */
function SearchZone({ document, onChanged, onRefused }: SearchZoneProps) {
  const t = useT();
  const { api } = useAuth();
  const { title } = document;
  // Texts for both directions are given, and send receives the wanted state as isActive: false to
  // stop the search, true to resume it. The title is put into both questions, so the user sees
  // which document is meant.
  return (
    <ActivationZone
      record={document}
      stop={{
        hint: t('documents.detail.dangerActive'),
        button: t('documents.detail.stopButton'),
        icon: 'file-document-remove-outline',
        title: t('documents.detail.stopTitle'),
        message: t('documents.detail.stopMessage', { title }),
        confirm: t('documents.detail.stopConfirm'),
      }}
      resume={{
        hint: t('documents.detail.dangerInactive'),
        button: t('documents.detail.resumeButton'),
        title: t('documents.detail.resumeTitle'),
        message: t('documents.detail.resumeMessage', { title }),
        confirm: t('documents.detail.resumeConfirm'),
      }}
      send={(asked, isActive) => setDocumentSearched(api, asked, isActive)}
      onDone={onChanged}
      onRefused={onRefused}
      testID="document-toggle"
    />
  );
}

/** Two fit beside each other on the narrowest phone. */
const NARROWEST_FACT = 140;

/** What a document is, and where it applies. */
function DocumentFacts({ document }: { document: Document }) {
  const t = useT();
  const { colors } = useAppTheme();
  // A source name adds a fourth cell, so the grid may then grow to four columns instead of three.
  // A document without a revision is shown as revision 1.
  const { title, kind, format, revision, characterCount, chunkCount, sourceName, isActive } = document;
  const added = uploadedText(t, document);
  return (
    <AppCard>
      <RecordName>{title}</RecordName>
      <View style={styles.chips}>
        <StatusChip tone="info" icon={kindIcon(kind)} label={kindLabel(kind)} />
        <StatusChip icon="store-outline" label={scopeText(document)} />
        {!isActive && <StatusChip variant="outline" label={t('documents.list.notSearched')} />}
      </View>
      <ResponsiveGrid minItemWidth={NARROWEST_FACT} maxColumns={sourceName ? 4 : 3}>
        <FactCell label={t('documents.detail.format')} value={formatLabel(format)} />
        <FactCell
          label={t('documents.detail.revision')}
          value={String(revision ?? 1)}
          detail={charactersText(characterCount)}
        />
        <FactCell label={t('documents.detail.passages')} value={formatQuantity(chunkCount)} />
        {sourceName && <FactCell label={t('documents.detail.from')} value={sourceName} />}
      </ResponsiveGrid>
      {added && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {added}
        </Text>
      )}
    </AppCard>
  );
}

/** Who added it and when; null when nobody knows. */
function uploadedText(t: Translate, { uploadedAt, uploadedByName: name }: Document): string | null {
  // Without a date the whole line is dropped, even if a name is known.
  if (!uploadedAt) return null;
  const date = formatDate(uploadedAt);
  // An empty name counts as none, and the line then gives the date alone.
  return name ? t('documents.added.by', { name, date }) : t('documents.added.on', { date });
}

const styles = StyleSheet.create({
  footer: { gap: spacing.lg, paddingTop: spacing.lg },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
