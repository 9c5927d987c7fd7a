import type { ViewStyle } from 'react-native';

/**
 * The Tab key would otherwise walk through a section behind the open one. It fades away first, and keeps its layout, so
 * that it is back at once.
 */
export const sectionOutOfReach = {
  visibility: 'hidden',
  transitionProperty: 'visibility',
  transitionDelay: '200ms',
} as ViewStyle;
