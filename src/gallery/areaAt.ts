export type AreaId = 'motion' | 'foundations' | 'components' | 'dataviz' | 'feedback';

interface Scrolled {
  offset: number;
  /** How far below the window's top an area may begin and still count as reached. */
  threshold: number;
  atBottom: boolean;
}

/** The area that is being read; null before any is measured. */
export function areaAt(
  tops: ReadonlyMap<AreaId, number>,
  { offset, threshold, atBottom }: Scrolled,
): AreaId | null {
  const areas = [...tops].sort(([, one], [, other]) => one - other);
  const reached = atBottom ? areas : areas.filter(([, top]) => top <= offset + threshold);
  return (reached.at(-1) ?? areas[0])?.[0] ?? null;
}
