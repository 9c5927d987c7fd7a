/*
 * Shows the substitutes for one line of the bill in a dialog and adds the chosen candidate through
 * the caller. The dialog is visible while a line is passed, but its content comes from a copy of
 * the last line, data and error, so that it doesn't go blank while closing. An addition runs
 * through useAction, whose busy state locks the buttons of the body and whose error is shown above
 * the list until the sheet is closed.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppDialog } from '@/components/overlays/AppDialog';
import { SkeletonList } from '@/components/states/Skeleton';
import { useAction } from '@/data/useAction';
import type { Product } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import type { FocusTarget } from '@/platform/accessibility';
import { useAppTheme } from '@/theme/useAppTheme';

import type { SubstituteCandidate, SubstituteLookup } from './substitute';
import { SubstitutesBody } from './SubstitutesBody';

/**
 * What the sheet is about; it serves both as part of the props and as the copy kept for closing.
 */
interface Replaced {
  /** The line of the bill that is short. */
  line?: { product: Pick<Product, 'name'> } | null;
  data?: SubstituteLookup | null;
  error?: Error | null;
}

interface SubstitutesSheetProps extends Replaced {
  /**
   * Without it a failed lookup is shown with no way to try again.
   */
  onRetry?: () => void;
  /** Puts a candidate on the bill; a failure is shown in the sheet. */
  onAdd: (candidate: SubstituteCandidate) => Promise<void>;
  onDismiss: () => void;
  /** What opened the sheet. */
  returnFocusRef?: FocusTarget;
}

/** Offers what could be sold in place of a line of the bill; it is open while there is a line. */
export function SubstitutesSheet({
  line,
  data,
  error,
  onRetry,
  onAdd,
  onDismiss,
  returnFocusRef,
}: SubstitutesSheetProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const adding = useAction();
  // useAction knows that something is being added but not what. The id stays after the addition
  // has ended, so it counts only while busy.
  const [addedId, setAddedId] = useState<string | null>(null);
  // On its way out the sheet still shows what it was about.
  const [shown, setShown] = useState<Replaced>({});
  // Updates the copy during rendering, so React renders again at once with the new one; the values
  // are then equal and it stops. Without a line nothing is copied, which keeps the old content.
  // While the line stays, data and error that become undefined are copied too, and the skeleton
  // returns.
  if (line && (line !== shown.line || data !== shown.data || error !== shown.error)) {
    setShown({ line, data, error });
  }
  const name = shown.line?.product.name ?? '';

  const add = (candidate: SubstituteCandidate) =>
    adding.run(() => {
      // Set before the call, so that the loading mark is on the right candidate from the start.
      // Returning the promise lets the action follow it to its end and keep a failure.
      setAddedId(candidate.productId);
      return onAdd(candidate);
    });

  // The component outlives one opening, so an error left in place would greet the next line.
  const close = () => {
    adding.setError(null);
    onDismiss();
  };

  // Data goes before an error, and an error before the skeleton: a lookup that has both still
  // shows its candidates.
  return (
    <AppDialog
      picker
      scroll
      visible={Boolean(line)}
      title={t('substitutes.parts.insteadOf', { name })}
      cancelLabel={t('common.actions.close')}
      onDismiss={close}
      returnFocusRef={returnFocusRef}
      testID="billing-substitutes-sheet"
    >
      {adding.error && (
        <InfoNote compact tone="error" accessibilityLiveRegion="polite">
          {formMessage(adding.error) ?? ''}
        </InfoNote>
      )}
      {shown.data ? (
        <>
          <SubstitutesBody
            data={shown.data}
            onAdd={(candidate) => void add(candidate)}
            adding={adding.busy ? addedId : null}
            testID="billing-substitutes"
          />
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {name ? t('substitutes.parts.addingNote', { name }) : t('substitutes.parts.addingNoteOriginal')}
          </Text>
        </>
      ) : shown.error ? (
        <InfoNote
          tone="error"
          action={
            onRetry && {
              label: t('common.actions.tryAgain'),
              onPress: onRetry,
              testID: 'billing-substitutes-retry',
            }
          }
        >
          {formMessage(shown.error) || t('substitutes.parts.loadFailed')}
        </InfoNote>
      ) : (
        <SkeletonList rows={3} />
      )}
    </AppDialog>
  );
}
