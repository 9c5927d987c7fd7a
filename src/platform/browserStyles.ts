import type { TextStyle, ViewStyle } from 'react-native';

/** For each of many high blocks that stand one below the other; Android draws only what is in sight by itself. */
export const drawnInSight: ViewStyle = {};

/** Goes with a section that is hidden but kept; here its accessibility properties say it all. */
export const sectionOutOfReach: ViewStyle = {};

/** Goes with `fadingEdgeLength`, which here fades the edges by itself. */
export function fadingEdges(_axis: 'x' | 'y', _length: number): ViewStyle {
  return {};
}

/** Lets a line of typed text fill the box around it. */
export const typedLine: TextStyle = { flex: 1 };
