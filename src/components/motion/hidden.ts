/** Properties for decoration: a screen reader passes over the view and all that is in it. */
export const HIDDEN = Object.freeze({
  accessible: false,
  'aria-hidden': true,
  importantForAccessibility: 'no-hide-descendants',
} as const);
