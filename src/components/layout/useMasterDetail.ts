import { useState } from 'react';

import { usePane, useResponsive } from './useResponsive';

interface MasterDetailOptions {
  twoPane?: boolean;
  initialId?: string | null;
  /** Opens a record where it has no room beside the list: mostly the record's own screen. */
  openAlone?: (id: string) => void;
  /** Something in the selected record isn't saved: on a tablet that is turned upright it takes the list's place. */
  isUnsaved?: boolean;
}

/**
 * Which record of a list is selected, for a list that stands beside its detail. With one pane it is null, and the
 * screen opens the detail's own screen instead.
 */
export function useMasterDetail({
  twoPane,
  initialId = null,
  openAlone,
  isUnsaved = false,
}: MasterDetailOptions = {}) {
  const isTwoPane = useTwoPane(twoPane);
  const [selectedId, setSelectedId] = useState(initialId);
  const isAlone = !isTwoPane && isUnsaved && selectedId !== null;
  return {
    twoPane: isTwoPane,
    /** For `MasterDetail`. */
    isAlone,
    selectedId: isTwoPane || isAlone ? selectedId : null,
    open: (id: string) => (isTwoPane ? setSelectedId(id) : openAlone?.(id)),
    select: (id?: string | null) => setSelectedId(id ?? null),
    /** Puts another record, or none, in the place of one; unless the user has gone on to something else meanwhile. */
    replace: (id: string, next: string | null) => setSelectedId((now) => (now === id ? next : now)),
    clear: () => setSelectedId(null),
  };
}

/** Whether there is room for two panes; a pane itself is never divided again. */
export function useTwoPane(forced?: boolean): boolean {
  const { sizeClass } = useResponsive();
  const pane = usePane();
  return forced ?? (sizeClass === 'expanded' && !pane);
}
