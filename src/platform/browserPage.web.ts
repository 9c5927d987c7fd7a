import type { PageLook } from './browserPage';

/**
 * Gives the page around the app its colours and language, which scroll bars, screen readers and the stand-ins
 * for native screens follow.
 */
export function dressPage({ language, dark, colors }: PageLook): void {
  const page = document.documentElement;
  page.lang = language;
  page.style.colorScheme = dark ? 'dark' : 'light';
  for (const [name, color] of Object.entries(colors)) page.style.setProperty(`--${name}`, String(color));
}

/** Has the browser ask before the page is closed or loaded again, until the returned function is called. */
export function askBeforeClosing(): () => void {
  const ask = (event: BeforeUnloadEvent) => event.preventDefault();
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

/** Loads the page again while the server is in reach; without it the browser would have nothing to show. */
export async function loadPageAgain(): Promise<void> {
  const answer = await fetch('/', { cache: 'no-store' }).catch(() => null);
  if (answer?.ok) location.reload();
}
