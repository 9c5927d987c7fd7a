/** Loads the page again while the server is in reach; without it the browser would have nothing to show. */
export async function loadPageAgain(): Promise<void> {
  const answer = await fetch('/', { cache: 'no-store' }).catch(() => null);
  if (answer?.ok) location.reload();
}
