/** For decoration: neither the view nor anything in it is read out. */
export const HIDDEN = Object.freeze({
  accessible: false,
  'aria-hidden': true,
  importantForAccessibility: 'no-hide-descendants',
} as const);
