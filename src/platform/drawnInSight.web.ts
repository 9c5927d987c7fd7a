/** A browser leaves out what is far from the screen; until it has seen a block, it takes it for so high. */
export const drawnInSight = {
  contentVisibility: 'auto',
  containIntrinsicSize: 'auto 132px',
  // Room for the shadow around a card.
  overflowClipMargin: 16,
};
