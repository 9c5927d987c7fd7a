const HEX_COLOR = /^#([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i;

/** How bright a colour "#RRGGBB" is, from 0 to 1; null for any other form. */
export function luminance(color: string): number | null {
  const channels = HEX_COLOR.exec(color)?.slice(1).map(linear);
  if (!channels) return null;
  const [red = 0, green = 0, blue = 0] = channels;
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

function linear(hex: string): number {
  const part = parseInt(hex, 16) / 255;
  return part <= 0.03928 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
}

/** How well one colour is read on the other, such as "4.5:1"; null when either is not "#RRGGBB". */
export function contrastText(first: string, second: string): string | null {
  const one = luminance(first);
  const other = luminance(second);
  if (one === null || other === null) return null;
  return `${((Math.max(one, other) + 0.05) / (Math.min(one, other) + 0.05)).toFixed(1)}:1`;
}
