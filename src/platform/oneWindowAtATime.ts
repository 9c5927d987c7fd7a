/** Runs work that only one window of the app may do at a time; a device has one window. */
export function oneWindowAtATime<T>(_name: string, work: () => Promise<T>): Promise<T> {
  return work();
}
