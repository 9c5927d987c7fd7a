/** Browser tabs share what is stored, so they also take turns; pages over plain HTTP have no locks. */
export async function oneWindowAtATime<T>(name: string, work: () => Promise<T>): Promise<T> {
  return 'locks' in navigator ? navigator.locks.request(name, work) : work();
}
