import type { PageLook } from './pageLook';

/** Scroll bars, screen readers and the app's stand-ins for native screens follow what the page says of itself. */
export function dressPage({ language, dark, colors }: PageLook): void {
  const page = document.documentElement;
  page.lang = language;
  page.style.colorScheme = dark ? 'dark' : 'light';
  for (const [name, color] of Object.entries(colors)) page.style.setProperty(`--${name}`, String(color));
}
