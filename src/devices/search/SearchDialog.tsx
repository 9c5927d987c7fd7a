/*
 * Keeps what is typed into a dialog's search apart for each opening, and draws a dialog whose
 * header holds that search above a progress bar. SearchDialog holds no text itself: it takes
 * `text` and reports changes through `onChangeText`, the pair that useSearchText returns as `text`
 * and `setText`.
 */
import { useState, type ReactNode } from 'react';

import { TopProgress } from '@/components/feedback/TopProgress';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useT } from '@/i18n/useLanguage';

import { AppSearch } from './AppSearch';

/** What is typed into a dialog's search; each opening begins with `first`. */
export function useSearchText(visible: boolean, first: string) {
  const opening = useOpening(visible);
  // The text is stored with the opening it was typed in. Once the count moves on, the two no
  // longer match and `first` is returned, without an effect that clears anything.
  const [typed, setTyped] = useState({ opening, text: '' });
  return {
    /** Counts the openings. */
    opening,
    text: typed.opening === opening ? typed.text : first,
    setText: (text: string) => setTyped({ opening, text }),
  };
}

/**
 * What SearchDialog doesn't take out for the search, `children` included, reaches AppDialog
 * through the spread.
 */
interface SearchDialogProps extends DialogControl {
  title: string;
  placeholder: string;
  text: string;
  onChangeText: (text: string) => void;
  searching: boolean;
  children: ReactNode;
  testID: string;
  searchTestID: string;
}

/** A dialog with a search, to pick one of the things that it finds. */
export function SearchDialog({
  placeholder,
  text,
  onChangeText,
  searching,
  searchTestID,
  ...dialog
}: SearchDialogProps) {
  const t = useT();
  return (
    <AppDialog
      {...dialog}
      picker
      scroll
      fill
      cancelLabel={t('common.actions.close')}
      header={
        <>
          <AppSearch
            autoFocus
            value={text}
            onChangeText={onChangeText}
            placeholder={placeholder}
            loading={searching}
            testID={searchTestID}
          />
          <TopProgress visible={searching} />
        </>
      }
    />
  );
}
