import { maxFontScale } from '@/theme/tokens';

interface TextMeasure {
  text: string | null | undefined;
  fontSize: number;
  fontScale?: number;
  /** Caps the font scale; below 1 it caps nothing. */
  maxFontSizeMultiplier?: number;
  /** Size of the rupee sign in relation to the digits. */
  symbolScale?: number;
}

interface TextFit extends Omit<TextMeasure, 'fontSize'> {
  availableWidth: number;
  /** The font size to use when there is room. */
  base: number;
  floor?: number;
}

/** The smallest font size to which large key amounts shrink. */
export const KEY_AMOUNT_FLOOR = 20;
/**
 * The smallest font size to which an amount in one of several small cards shrinks. Below it crores would
 * break within their digits.
 */
export const SMALL_AMOUNT_FLOOR = 14;

const DIGIT_ADVANCE = 0.56;
const OTHER_ADVANCE = 0.6;
const RUPEE_ADVANCE = 0.6;
/** Widths in multiples of the font size. */
const NARROW_ADVANCES: Record<string, number> = { ',': 0.26, '.': 0.26, '-': 0.33, '−': 0.33, ' ': 0.25 };

const SIGNS_ON_LETTERS = /\p{Mn}/gu;

/** A text without the marks above and below its letters: many Hindi vowels take no room in the line. */
export function lettersInLine(text = ''): string {
  return text.replace(SIGNS_ON_LETTERS, '');
}

/** About how wide a text will be drawn, without drawing it. */
export function estimateTextWidth({
  text,
  fontSize,
  fontScale = 1,
  maxFontSizeMultiplier = maxFontScale.kpi,
  symbolScale = 1,
}: TextMeasure): number {
  let advance = 0;
  for (const character of lettersInLine(text ?? '')) {
    if (character >= '0' && character <= '9') advance += DIGIT_ADVANCE;
    else if (character === '₹') advance += RUPEE_ADVANCE * symbolScale;
    else advance += NARROW_ADVANCES[character] ?? OTHER_ADVANCE;
  }
  const scale = maxFontSizeMultiplier >= 1 ? Math.min(fontScale, maxFontSizeMultiplier) : fontScale;
  return advance * fontSize * scale;
}

/** The font size at which a text fits its box: at most `base`, and not below `floor`. */
export function fitFontSize({ availableWidth, base, floor = base, ...measure }: TextFit): number {
  const width = estimateTextWidth({ ...measure, fontSize: base });
  const isMeasured = availableWidth > 0 && width > 0;
  return isMeasured ? Math.min(base, Math.max(floor, (base * availableWidth) / width)) : base;
}
