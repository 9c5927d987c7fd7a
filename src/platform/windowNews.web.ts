const channel = new BroadcastChannel('tarvelo');

/**
 * Sends messages between browser tabs, which share the session and the open bills: a sign-in or sign-out in
 * one holds for all.
 */
export const windowNews = {
  tell(subject: string): void {
    channel.postMessage(subject);
  },
  onNews(subject: string, heed: () => void): () => void {
    const listen = ({ data }: MessageEvent) => {
      if (data === subject) heed();
    };
    channel.addEventListener('message', listen);
    return () => channel.removeEventListener('message', listen);
  },
};

/**
 * Runs work that only one browser tab may do at a time. Pages over plain HTTP have no locks and run it at
 * once.
 */
export async function oneWindowAtATime<T>(name: string, work: () => Promise<T>): Promise<T> {
  return 'locks' in navigator ? navigator.locks.request(name, work) : work();
}
