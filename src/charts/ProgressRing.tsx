/*
 * Draws one value or several shares as arcs of a ring, with an optional text in the hole. A single
 * `value` is first turned into a list of one share, so both forms take the same path:
 * `useSteadyData`, then `progressArcs`, then one stroked `Path` for each arc. The same content key
 * goes to `useSteadyData` and `useChartMotion`, which ties the motion to the data that is drawn.
 * The outer view carries the progress role and the percentage, while `Ring` holds the arcs and the
 * centre text.
 */
import { Animated, type StyleProp, type ViewStyle } from 'react-native';
import { Path } from 'react-native-svg';

import { useAppTheme } from '@/theme/useAppTheme';

import { toFraction } from './drawing/figures';
import { arcStrokePath } from './drawing/paths';
import { resolveColor, type ChartColor } from './drawing/resolveColor';
import { useChartMotion } from './drawing/useChartMotion';
import { dataKeyOf, useSteadyData } from './drawing/useSteadyData';
import { progressArcs, type RingShare } from './shares/arcs';
import { Ring, RingFigure } from './shares/Ring';

interface ProgressRingProps {
  /** The filled part, from 0 to 1; with `segments` it is only what is read out. */
  value?: number;
  /** Several shares, one after another. */
  segments?: readonly RingShare[];
  size?: number;
  /** The breadth of the ring. */
  thickness?: number;
  tone?: ChartColor;
  centerText?: string;
  animate?: boolean;
  accessibilityLabel?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/** The part of the hole's diameter that the text can take. */
const TEXT_SHARE = 0.84;
/**
 * Passed to `RingFigure` as its `floor`, next to the room that the hole leaves.
 */
const LEAST_FONT_SIZE = 10;

/** A share of a whole as a ring. */
export function ProgressRing({
  value,
  segments,
  size = 72,
  thickness = 8,
  tone = 'primary',
  centerText,
  animate,
  accessibilityLabel = centerText,
  testID,
  style,
}: ProgressRingProps) {
  const theme = useAppTheme();
  // `segments` wins over `value` for the drawing. An empty list is kept as it is, because `??`
  // replaces just null and undefined.
  const given = segments ?? [{ key: 'value', value: toFraction(value) }];
  // Without `segments` the list above is a new array on each render, so a change has to be told by
  // its contents and not by its identity.
  const dataKey = dataKeyOf(given, ['key', 'value', 'tone']);
  const shares = useSteadyData(given, dataKey);
  const { entrance, fade } = useChartMotion({ animate, dataKey });

  // Read out when no `value` is given: shares of 0.25 and 0.5 add up to 0.75 and are announced as
  // 75.
  const filled = shares.reduce((sum, share) => sum + toFraction(share.value), 0);
  const arcs = progressArcs(shares, tone);

  // A stroke lies half on each side of its path, so the radius is shortened by half the thickness.
  // With a size of 72 and a thickness of 8 it is 32, and the stroke reaches from 28 to 36, just to
  // the edge. The hole is then 72 - 16 = 56 wide, which is the `room` of the text.
  return (
    <Animated.View
      accessible
      role="progressbar"
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(toFraction(value ?? filled) * 100)}
      style={[{ width: size, height: size, opacity: fade }, style]}
      testID={testID}
    >
      <Ring
        size={size}
        entrance={entrance}
        center={
          centerText && (
            <RingFigure
              variant="labelLarge"
              room={size - 2 * thickness}
              share={TEXT_SHARE}
              floor={LEAST_FONT_SIZE}
            >
              {centerText}
            </RingFigure>
          )
        }
      >
        {arcs.map(({ key, color, start, end, hasRoundEnds }) => (
          <Path
            key={key}
            d={arcStrokePath({ cx: size / 2, cy: size / 2, radius: (size - thickness) / 2, start, end })}
            stroke={resolveColor(theme, color)}
            strokeWidth={thickness}
            strokeLinecap={hasRoundEnds ? 'round' : 'butt'}
            fill="none"
          />
        ))}
      </Ring>
    </Animated.View>
  );
}
