import type { TextStyle } from 'react-native';

/**
 * What stands in the flow is laid out anew with all that flows around it, which at each digit would be the whole
 * screen. With a place of its own and cut off at its edges, a line is laid out alone.
 */
export const typedLine = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  contain: 'strict',
} as TextStyle;
