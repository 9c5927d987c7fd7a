import type { TextStyle, ViewStyle } from 'react-native';

/** A browser leaves out what is far from the screen; until it has seen a block, it takes it for so high. */
export const drawnInSight = {
  contentVisibility: 'auto',
  containIntrinsicSize: 'auto 132px',
  // Room for the shadow around a card.
  overflowClipMargin: 16,
};

/**
 * The Tab key would otherwise walk through a section behind the open one. It fades away first, and keeps its layout, so
 * that it is back at once.
 */
export const sectionOutOfReach = {
  visibility: 'hidden',
  transitionProperty: 'visibility',
  transitionDelay: '200ms',
} as ViewStyle;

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
