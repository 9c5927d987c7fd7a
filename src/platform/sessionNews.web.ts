const channel = new BroadcastChannel('tarvelo-session');

/** Browser tabs share the stored session, so a sign-in or sign-out in one holds for all. */
export const sessionNews = {
  tell(): void {
    channel.postMessage(null);
  },
  onNews(heed: () => void): () => void {
    channel.addEventListener('message', heed);
    return () => channel.removeEventListener('message', heed);
  },
};
