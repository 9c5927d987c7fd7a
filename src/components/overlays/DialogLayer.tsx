import { createRef, useEffect, useRef, type ReactNode, type RefObject } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { createStore, useStore } from '@/data/useStore';
import { focusElement, isTypingIn, lastPlaces, type FocusTarget } from '@/platform/accessibility';

type Layer = RefObject<View | null>;

/** The dialogs and sheets that are open, the one in front last. */
const openDialogs = createStore<readonly Layer[]>([]);

const page: Layer = createRef();

/** Keeps a screen reader out of what lies behind; that it comes and goes must not make the views anew. */
const reach = (isBehind: boolean): ViewProps => ({
  collapsable: false,
  importantForAccessibility: isBehind ? 'no-hide-descendants' : 'auto',
});

/** Properties for the view around a dialog or sheet: a screen reader reaches only the one in front. */
export function useDialogLayer(visible: boolean): ViewProps & { ref: Layer } {
  const layer = useRef<View>(null);
  useEffect(() => {
    if (!visible) return;
    openDialogs.set([...openDialogs.get(), layer]);
    return () => openDialogs.set(openDialogs.get().filter((open) => open !== layer));
  }, [visible]);
  return { ref: layer, ...reach(useStore(openDialogs, (open) => open.length > 0 && open.at(-1) !== layer)) };
}

/**
 * Leads a screen reader back from a dialog that closes: to what opened it or, where that is gone, to what was pressed
 * before and is still there. Where another dialog has opened instead, that one leads.
 */
export function leadBack(opener: FocusTarget | undefined): void {
  const front = (openDialogs.get().at(-1) ?? page).current;
  if (!front || isTypingIn(front)) return;
  const place = [opener?.current, ...lastPlaces()].find((known) => known && front.contains(known));
  focusElement({ current: place ?? null });
}

/** The part of the app behind all dialogs. A screen reader can't reach it while one is open. */
export function PageLayer({ children }: { children: ReactNode }) {
  const isBehind = useStore(openDialogs, (open) => open.length > 0);
  return (
    <View ref={page} {...reach(isBehind)} style={styles.page}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
