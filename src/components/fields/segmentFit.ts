import { estimateTextWidth } from '@/format/fitText';
import { maxFontScale, spacing } from '@/theme/tokens';
import { typeScale } from '@/theme/typeScale';

import type { ChoiceOption, OptionValue } from './choiceOption';

/** The width of the track's padding and border, left and right together. */
export const TRACK_FRAME = 10;

const MOST_SEGMENTS = 3;
const NARROWEST_SEGMENT = 72;
/** The narrowest segment of a tight track: no less than a finger needs. */
const NARROWEST_TIGHT = 48;
const CHECK_MARK = 16;
const BADGE_MIN_WIDTH = 20;

/** How wide each of the equal segments of a track is. */
export function segmentWidth(trackWidth: number, count: number): number {
  return count === 0 ? 0 : Math.max(0, trackWidth - TRACK_FRAME) / count;
}

/** Whether all options can stand side by side with their labels in full; else they wrap as chips. */
export function fitsSegments(
  options: readonly ChoiceOption<OptionValue>[],
  trackWidth: number,
  fontScale: number,
  tight = false,
): boolean {
  const room = segmentWidth(trackWidth, options.length);
  return (
    options.length <= MOST_SEGMENTS &&
    room >= (tight ? NARROWEST_TIGHT : NARROWEST_SEGMENT) &&
    options.every((option) => neededWidth(option, fontScale, tight) <= room)
  );
}

/** Every option may be chosen, so every one needs room for the check mark, unless the track is tight. */
function neededWidth({ label, count }: ChoiceOption<OptionValue>, fontScale: number, tight: boolean): number {
  const widthOf = (text: string, fontSize: number) =>
    estimateTextWidth({ text, fontSize, fontScale, maxFontSizeMultiplier: maxFontScale.chip });
  const gap = spacing.xs;
  const badge =
    typeof count === 'number'
      ? gap + Math.max(BADGE_MIN_WIDTH, 2 * gap + widthOf(String(count), typeScale.labelMedium.fontSize))
      : 0;
  const checkMark = tight ? 0 : CHECK_MARK + gap;
  return 2 * gap + checkMark + widthOf(label, typeScale.labelLarge.fontSize) + badge;
}
