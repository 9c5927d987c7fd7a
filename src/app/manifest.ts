export const manifest = {
  /** The name under which the platform finds the root component. */
  name: 'Tarvelo',
  displayName: 'Tarvelo',
};
