import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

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

/** Goes with `fadingEdgeLength`: fades the edges of a scroll view behind which more follows. */
export function fadingEdges(axis: 'x' | 'y', length: number): ViewStyle {
  const isDown = axis === 'y';
  const longer = `calc(100% + ${length}px)`;
  const mask = (size: string, start = 0) => ({
    maskImage: `linear-gradient(to ${isDown ? 'bottom' : 'right'}, transparent, #000 ${length}px, #000 calc(100% - ${length}px), transparent)`,
    maskRepeat: 'no-repeat',
    maskSize: isDown ? `100% ${size}` : `${size} 100%`,
    maskPosition: isDown ? `0px ${start}px` : `${start}px 0px`,
  });
  // At either end the mask reaches beyond it. Where nothing can be scrolled, nothing runs, and there is no mask.
  const steps = {
    '0%': mask(longer, -length),
    '10%': mask('100%'),
    '90%': mask('100%'),
    '100%': mask(longer),
  };
  const fading = {
    animationKeyframes: steps,
    animationTimeline: `scroll(self ${axis})`,
    animationTimingFunction: 'linear',
  } as ViewStyle;
  return StyleSheet.create({ fading }).fading;
}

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
