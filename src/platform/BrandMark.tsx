/*
 * Draws the mark as vector shapes in a 108-unit square, scaled to 288, with its colours handed in
 * by the caller.
 */
import Svg, { G, Path, Rect } from 'react-native-svg';

export interface BrandMarkProps {
  colors: Record<'brand' | 'onBrand' | 'accent', string>;
}

const SIZE = 288;

const PLUS =
  'M45 28H55A4 4 0 0 1 59 32V41H68A4 4 0 0 1 72 45V55A4 4 0 0 1 68 59H59V68A4 4 0 0 1 55 72H45' +
  'A4 4 0 0 1 41 68V59H32A4 4 0 0 1 28 55V45A4 4 0 0 1 32 41H41V32A4 4 0 0 1 45 28Z';

/**
 * The halves meet at x = 66 and reach from 48 to 84; the rectangle drawn beneath them, from 45 to
 * 87, leaves a rim of 3 that parts the capsule from the plus.
 */
const CAPSULE_LEFT = 'M66 58.5H55.5A7.5 7.5 0 0 0 55.5 73.5H66Z';
const CAPSULE_RIGHT = 'M66 58.5H76.5A7.5 7.5 0 0 1 76.5 73.5H66Z';

/** The app's mark, a plus with a capsule, for a ground in the brand's colour. */
export function BrandMark({ colors }: BrandMarkProps) {
  return (
    <Svg width={SIZE} height={SIZE} viewBox="0 0 108 108">
      <Path d={PLUS} fill={colors.onBrand} />
      <G transform="rotate(-45 66 66)">
        <Rect x={45} y={55.5} width={42} height={21} rx={10.5} fill={colors.brand} />
        <Path d={CAPSULE_LEFT} fill={colors.onBrand} />
        <Path d={CAPSULE_RIGHT} fill={colors.accent} />
      </G>
    </Svg>
  );
}
