const AT_LATEST_MS = 3000;

export function whenIdle(): Promise<void> {
  return new Promise((resolve) => {
    if (window.requestIdleCallback) window.requestIdleCallback(() => resolve(), { timeout: AT_LATEST_MS });
    else setTimeout(resolve);
  });
}

/** The first screen draws itself and loads its data first. */
const AFTER_START_MS = 2000;

/**
 * Does one task after the other whenever the browser has nothing else to do. The returned function stops it.
 */
export function inSpareTime(tasks: readonly (() => Promise<unknown>)[]): () => void {
  let isWanted = true;
  const nextIdle: (work: () => void) => void = window.requestIdleCallback ?? setTimeout;
  const doNext = ([task, ...rest]: typeof tasks) =>
    nextIdle(() => {
      if (!isWanted || !task) return;
      const goOn = () => doNext(rest);
      task().then(goOn, goOn);
    });
  const start = setTimeout(() => doNext(tasks), AFTER_START_MS);
  return () => {
    isWanted = false;
    clearTimeout(start);
  };
}
