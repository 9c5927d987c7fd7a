import type { TextStyle, ViewStyle } from 'react-native';

/**
 * A style for many high blocks below each other. Empty on Android, which draws only what is in sight by
 * itself.
 */
export const drawnInSight: ViewStyle = {};

/**
 * A style for a section that is hidden but kept. Empty on Android, where its accessibility properties are
 * enough.
 */
export const sectionOutOfReach: ViewStyle = {};

/** A style that goes with `fadingEdgeLength`. Empty on Android, which fades the edges by that alone. */
export function fadingEdges(_axis: 'x' | 'y', _length: number): ViewStyle {
  return {};
}

/** A style that lets a line of typed text fill the box around it. */
export const typedLine: TextStyle = { flex: 1 };
