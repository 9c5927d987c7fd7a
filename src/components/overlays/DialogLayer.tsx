import { useEffect, useId, type ReactNode } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

import { createStore, useStore } from '@/data/useStore';

/** The dialogs and sheets that are open, the one in front last. */
const openDialogs = createStore<readonly string[]>([]);

/** Keeps a screen reader out of what lies behind; that it comes and goes must not make the views anew. */
const reach = (isBehind: boolean): ViewProps => ({
  collapsable: false,
  importantForAccessibility: isBehind ? 'no-hide-descendants' : 'auto',
});

/** Properties for the view around a dialog or sheet: a screen reader reaches only the one in front. */
export function useDialogLayer(visible: boolean): ViewProps {
  const id = useId();
  useEffect(() => {
    if (!visible) return;
    openDialogs.set([...openDialogs.get(), id]);
    return () => openDialogs.set(openDialogs.get().filter((open) => open !== id));
  }, [visible, id]);
  return reach(useStore(openDialogs, (open) => open.length > 0 && open.at(-1) !== id));
}

/** The part of the app behind all dialogs. A screen reader can't reach it while one is open. */
export function PageLayer({ children }: { children: ReactNode }) {
  const isBehind = useStore(openDialogs, (open) => open.length > 0);
  return (
    <View {...reach(isBehind)} style={styles.page}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
