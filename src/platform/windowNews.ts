/** Sends messages between the windows of the app. A device has one window, so there are none. */
export const windowNews = {
  tell(_subject: string): void {},
  /** Calls back when another window has told of the subject, until the returned function is called. */
  onNews(_subject: string, _heed: () => void): () => void {
    return () => {};
  },
};

/**
 * Runs work that only one window of the app may do at a time. A device has one window, so it runs at once.
 */
export function oneWindowAtATime<T>(_name: string, work: () => Promise<T>): Promise<T> {
  return work();
}
