import { useState } from 'react';

import type { FormLine, FormLines } from './useFormLines';

interface Picking<Line extends FormLine> {
  emptyLine: () => Line;
  /** Whether the line has got what the picker gives, such as its product. */
  isPicked: (line: Line) => boolean;
  /** The field that is typed first once something was picked. */
  typedFirst: string;
}

const NOBODY: { key: string | null; isNew: boolean } = { key: null, isNew: false };

/**
 * Opens the product picker for one line after another, so that a whole document can be typed without touching
 * the screen.
 */
export function useLinePicking<Line extends FormLine>(
  lines: FormLines<Line>,
  { emptyLine, isPicked, typedFirst }: Picking<Line>,
) {
  const [{ key, isNew }, setPicking] = useState(NOBODY);

  const pickFor = (lineKey: string) => setPicking({ key: lineKey, isNew: false });

  const addLine = () => {
    const line = emptyLine();
    lines.add(line);
    setPicking({ key: line.key, isNew: true });
  };

  return {
    /** The line for which something is being picked. */
    pickingFor: key,
    pickFor,
    addLine,
    finish() {
      if (key) lines.goTo(key, typedFirst);
      setPicking(NOBODY);
    },
    /** Called when nothing was picked: a line that was added only for this goes again. */
    dismiss() {
      if (key && isNew) lines.remove(key);
      setPicking(NOBODY);
    },
    /** For the keyboard's own key in the last field of a line. */
    goOnAfter(done: string) {
      const { lines: all } = lines.get();
      const next = all[all.findIndex((line) => line.key === done) + 1];
      if (!next) addLine();
      else if (isPicked(next)) lines.goTo(next.key, typedFirst);
      else pickFor(next.key);
    },
  };
}
