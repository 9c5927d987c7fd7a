import { lettersInLine } from '@/format/fitText';

/** As many letters surely have room on one line of a card that shares a phone's width with another. */
const ONE_LINE = 17;

/** How many lines the names of figures side by side need: Hindi ones are mostly shorter than they count. */
export function labelLinesOf(labels: readonly string[]): number {
  return labels.some((label) => lettersInLine(label).length > ONE_LINE) ? 2 : 1;
}
