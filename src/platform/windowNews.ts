/** News between the windows of the app; a device has one window. */
export const windowNews = {
  tell(_subject: string): void {},
  /** Calls back when another window has told of the subject, until the answered function is called. */
  onNews(_subject: string, _heed: () => void): () => void {
    return () => {};
  },
};

/** Runs work that only one window of the app may do at a time; a device has one window. */
export function oneWindowAtATime<T>(_name: string, work: () => Promise<T>): Promise<T> {
  return work();
}
