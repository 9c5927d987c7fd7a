/**
 * Stops measuring in screens behind another one: told a size of 0, their lists and charts would draw
 * themselves for it, and once more on the way back.
 */
export function measureWhatShows(): void {
  window.ResizeObserver = class extends ResizeObserver {
    constructor(onChange: ResizeObserverCallback) {
      super((entries, observer) => {
        const shown = entries.filter(({ target }) => target.getClientRects().length > 0);
        if (shown.length > 0) onChange(shown, observer);
      });
    }
  };
}
