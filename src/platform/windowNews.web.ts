const channel = new BroadcastChannel('tarvelo');

/** Browser tabs share what is stored: the session, so that a sign-in or sign-out in one holds for all, and open bills. */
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

/** Browser tabs share what is stored, so they also take turns; pages over plain HTTP have no locks. */
export async function oneWindowAtATime<T>(name: string, work: () => Promise<T>): Promise<T> {
  return 'locks' in navigator ? navigator.locks.request(name, work) : work();
}
