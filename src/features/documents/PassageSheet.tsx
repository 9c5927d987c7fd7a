/*
 * Opens one cited passage in a dialog: a line about its origin, its headings and its selectable
 * text. Fields of the passage may be missing, so the title falls back step by step and empty parts
 * are left out.
 */
import { Text } from '@/components/display/Text';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { metaLine } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Citation } from './citations';
import { canManageDocuments } from './document';
import { kindLabel } from './documentTexts';

interface PassageSheetProps extends DialogControl {
  /**
   * Undefined is allowed, for instance while no passage is chosen; the sheet then works with an
   * empty object.
   */
  passage: Partial<Citation> | undefined;
  /** Offered to those who may open the library. */
  onOpenDocument?: () => void;
}

/** One passage to read in full, with where it comes from. */
export function PassageSheet({ passage = {}, onOpenDocument, ...dialog }: PassageSheetProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const canManage = canManageDocuments(useAuth());
  const { documentTitle, documentKind, headingPath, ref, revision, text } = passage;
  // A missing kind becomes an empty string, and a missing or zero revision becomes null.
  const origin = metaLine(
    ref && t('documents.passage.source', { ref }),
    kindLabel(documentKind),
    revision ? t('documents.passage.revision', { revision }) : null,
  );
  // The title uses ||, so an empty document title also gives way to the headings and then to a
  // general title. A caller may pass onOpenDocument without checking rights, because it is dropped
  // here for users who can't manage the library.
  return (
    <AppDialog
      {...dialog}
      scroll
      title={documentTitle || headingPath || t('documents.passage.title')}
      cancelLabel={t('common.actions.close')}
      confirmLabel={t('documents.passage.openDocument')}
      onConfirm={canManage ? onOpenDocument : undefined}
      confirmTestID="passage-open-document"
      testID="passage-sheet"
    >
      {origin !== '' && (
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {origin}
        </Text>
      )}
      {headingPath && (
        <Text variant="titleMedium" role="heading" testID="passage-heading">
          {headingPath}
        </Text>
      )}
      <Text selectable variant="bodyLarge" testID="passage-text">
        {text}
      </Text>
    </AppDialog>
  );
}
