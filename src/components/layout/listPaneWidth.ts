/** Text from this size on needs the list at its widest. */
const LARGE_FONT_SCALE = 1.3;
const SHARE = 0.34;
const NARROWEST = 360;
const WIDEST = 400;

/** Width of the list beside the detail of its selected record. */
export function listPaneWidth(width: number, fontScale = 1): number {
  if (fontScale >= LARGE_FONT_SCALE) return WIDEST;
  return Math.round(Math.min(WIDEST, Math.max(NARROWEST, width * SHARE)));
}
