interface ChipPlace {
  /** Of the chip in the strip. */
  start: number;
  width: number;
}

interface StripView {
  /** How far the strip is scrolled. */
  offset: number;
  width: number;
}

/** Where to scroll a strip so that a chip shows with room around it; the offset itself when it does already. */
export function chipOffset(chip: ChipPlace, strip: StripView, margin: number): number {
  const start = chip.start - margin;
  const end = chip.start + chip.width + margin;
  if (start < strip.offset) return Math.max(0, start);
  return Math.max(strip.offset, end - strip.width);
}
