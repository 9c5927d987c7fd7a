import { useState, type ReactNode } from 'react';

export interface DetailLayer {
  key: string;
  content: ReactNode;
}

interface Layers {
  current?: DetailLayer;
  /** The record shown before, while it fades. */
  leaving?: DetailLayer;
  /** Whether the detail has shown anything else before. */
  hasChanged?: boolean;
  isHidden?: boolean;
}

interface LayerOptions {
  isShown: boolean;
  fades: boolean;
}

/**
 * What the detail pane holds. A pane that no longer has room keeps its content: what somebody has typed there
 * is still there when the tablet is turned back.
 */
export function useDetailLayers(next: DetailLayer, { isShown, fades }: LayerOptions) {
  const [known, setKnown] = useState<Layers>({});
  const layers = isShown ? follow(known, next, fades) : hide(known);
  if (layers !== known) setKnown(layers);

  const removeLeaving = (key: string) =>
    setKnown((latest) => (latest.leaving?.key === key ? { ...latest, leaving: undefined } : latest));
  return { ...layers, removeLeaving };
}

function follow(known: Layers, next: DetailLayer, fades: boolean): Layers {
  const { current, leaving, hasChanged, isHidden } = known;
  if (current?.key !== next.key) {
    return {
      current: next,
      leaving: fades && !isHidden ? current : undefined,
      hasChanged: current !== undefined,
    };
  }
  if (current.content === next.content && !isHidden) return known;
  return { current: next, leaving, hasChanged };
}

function hide(known: Layers): Layers {
  if (known.isHidden || !known.current) return known;
  return { current: known.current, hasChanged: known.hasChanged, isHidden: true };
}
