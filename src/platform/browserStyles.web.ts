import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

/**
 * A style for many high blocks below each other: a browser then draws only those near the screen. Until it
 * has seen a block, it takes it for this high.
 */
export const drawnInSight = {
  contentVisibility: 'auto',
  containIntrinsicSize: 'auto 132px',
  // Room for the shadow around a card.
  overflowClipMargin: 16,
};

/**
 * A style for a section that is hidden but kept, so that the Tab key doesn't walk through it. It fades away
 * first, and keeps its layout to be back at once.
 */
export const sectionOutOfReach = {
  visibility: 'hidden',
  transitionProperty: 'visibility',
  transitionDelay: '200ms',
} as ViewStyle;

/** A style that fades the edges of a scroll view behind which more follows; goes with `fadingEdgeLength`. */
export function fadingEdges(axis: 'x' | 'y', length: number): ViewStyle {
  const isDown = axis === 'y';
  const longer = `calc(100% + ${length}px)`;
  const mask = (size: string, start = 0) => ({
    maskImage: `linear-gradient(to ${isDown ? 'bottom' : 'right'}, transparent, #000 ${length}px, #000 calc(100% - ${length}px), transparent)`,
    maskRepeat: 'no-repeat',
    maskSize: isDown ? `100% ${size}` : `${size} 100%`,
    maskPosition: isDown ? `0px ${start}px` : `${start}px 0px`,
  });
  // At either end of the scroll the mask is longer than the view, so that nothing fades there. What can't be scrolled
  // has no mask.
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
 * A style for a line of typed text. With a place of its own and cut off at its edges it is laid out alone;
 * else each digit would lay out the whole screen.
 */
export const typedLine = {
  position: 'absolute',
  inset: 0,
  width: '100%',
  height: '100%',
  contain: 'strict',
} as TextStyle;
