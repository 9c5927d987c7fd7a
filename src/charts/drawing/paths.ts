export type Point = readonly [x: number, y: number];

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface Arc {
  cx: number;
  cy: number;
  /** In degrees, 0 at twelve o'clock, growing clockwise. */
  start: number;
  end: number;
}

/** From here on a ring counts as closed; the two ends of an arc must not meet. */
const FULL_TURN = 359.99;
/** On a smaller ring they meet all the same, once rounded, and nothing would be drawn. */
const LEAST_OPEN_RADIUS = 30;

/** The path of a bar whose end is rounded: the top of an upright one, the right of one that lies. */
export function barPath({ x, y, ...size }: Box, radius = 4, end: 'top' | 'right' = 'top'): string {
  const width = Math.max(0, size.width);
  const height = Math.max(0, size.height);
  const right = x + width;
  const bottom = y + height;

  if (end === 'right') {
    const corner = Math.max(0, Math.min(radius, height / 2, width));
    return [
      command('M', x, y),
      command('H', right - corner),
      arcTo(corner, [right, y + corner]),
      command('V', bottom - corner),
      arcTo(corner, [right - corner, bottom]),
      command('H', x),
      'Z',
    ].join('');
  }
  const corner = Math.max(0, Math.min(radius, width / 2, height));
  return [
    command('M', x, bottom),
    command('V', y + corner),
    arcTo(corner, [x + corner, y]),
    command('H', right - corner),
    arcTo(corner, [right, y + corner]),
    command('V', bottom),
    'Z',
  ].join('');
}

/** The path of a piece of a ring, or of the whole ring with its hole. */
export function arcPath({ outer, inner, ...arc }: Arc & { outer: number; inner: number }): string {
  const sweep = arc.end - arc.start;
  // Drawn in opposite directions, the two circles leave the inner one empty.
  if (sweep >= FULL_TURN) return circle(arc, outer, true) + circle(arc, inner, false);

  const isLarge = sweep > 180;
  return [
    command('M', ...pointAt(arc, outer, arc.start)),
    arcTo(outer, pointAt(arc, outer, arc.end), { isLarge }),
    command('L', ...pointAt(arc, inner, arc.end)),
    arcTo(inner, pointAt(arc, inner, arc.start), { isLarge, clockwise: false }),
    'Z',
  ].join('');
}

/** The path of an arc that is drawn with a broad pen. */
export function arcStrokePath({ radius, ...arc }: Arc & { radius: number }): string {
  const sweep = Math.min(FULL_TURN, arc.end - arc.start);
  if (sweep === FULL_TURN && radius < LEAST_OPEN_RADIUS) return circle(arc, radius, true);
  return (
    command('M', ...pointAt(arc, radius, arc.start)) +
    arcTo(radius, pointAt(arc, radius, arc.start + sweep), { isLarge: sweep > 180 })
  );
}

export function linePath(points: readonly Point[]): string {
  return points.map((point, index) => command(index === 0 ? 'M' : 'L', ...point)).join('');
}

/** The path of the area between a line and the level `baseY`. */
export function areaPath(points: readonly Point[], baseY: number): string {
  const first = points[0];
  const last = points.at(-1);
  if (!first || !last) return '';
  return `${linePath(points)}${command('L', last[0], baseY)}${command('L', first[0], baseY)}Z`;
}

/** Two half turns, since an arc can't end where it begins. */
function circle({ cx, cy }: Arc, radius: number, clockwise: boolean): string {
  const half = { isLarge: true, clockwise };
  return [
    command('M', cx, cy - radius),
    arcTo(radius, [cx, cy + radius], half),
    arcTo(radius, [cx, cy - radius], half),
    'Z',
  ].join('');
}

function pointAt({ cx, cy }: Arc, radius: number, degrees: number): Point {
  const angle = ((degrees - 90) * Math.PI) / 180;
  return [cx + radius * Math.cos(angle), cy + radius * Math.sin(angle)];
}

function arcTo(radius: number, end: Point, { isLarge = false, clockwise = true } = {}): string {
  return command('A', radius, radius, 0, Number(isLarge), Number(clockwise), ...end);
}

function command(letter: string, ...numbers: number[]): string {
  return letter + numbers.map((number) => Math.round(number * 100) / 100).join(' ');
}
