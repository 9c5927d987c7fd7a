/** What is due within this time belongs to what was just done; what comes later is a reminder or a retry. */
const SOON_MS = 600;
const FRAME_MS = 16;

/** The app's timers, which know when nothing more is about to happen. An error in one is the app's, not ours. */
export function createTimers(onError: (error: unknown) => void) {
  const soon = new Set<number>();
  const all = new Set<number>();

  const guarded =
    (run: (...args: unknown[]) => void) =>
    (...args: unknown[]) => {
      try {
        run(...args);
      } catch (error) {
        onError(error);
      }
    };

  // React Native knows timers by number.
  function setAppTimeout(run: () => void, ms = 0, ...args: unknown[]): number {
    const id = Number(
      setTimeout(() => {
        soon.delete(id);
        all.delete(id);
        guarded(run)(...args);
      }, ms),
    );
    all.add(id);
    if (ms <= SOON_MS) soon.add(id);
    return id;
  }
  function setAppInterval(run: () => void, ms = 0, ...args: unknown[]): number {
    const id = Number(setInterval(guarded(run), ms, ...args));
    all.add(id);
    return id;
  }
  function clear(id?: number): void {
    if (id === undefined || id === null) return;
    clearTimeout(id);
    soon.delete(id);
    all.delete(id);
  }

  return {
    isBusy: () => soon.size > 0,
    stop: () => [...all].forEach(clear),
    forApp: {
      setTimeout: setAppTimeout,
      setInterval: setAppInterval,
      clearTimeout: clear,
      clearInterval: clear,
      requestAnimationFrame: (draw: (now: number) => void) =>
        setAppTimeout(() => draw(performance.now()), FRAME_MS),
      cancelAnimationFrame: clear,
    },
  };
}
