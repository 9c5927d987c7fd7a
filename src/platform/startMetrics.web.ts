/** The window's size with insets of 0. A window that has insets tells them as soon as it is drawn. */
export const startMetrics = () => ({
  frame: { x: 0, y: 0, width: window.innerWidth, height: window.innerHeight },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
});
