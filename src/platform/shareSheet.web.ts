import { openShareCard } from './browser/openShareCard';
import { screenWords } from './browser/screenWords';

/**
 * Offers a text to other apps on a phone. On a computer it opens a card to copy or print the text, which the
 * system's own share menu can't.
 */
export async function openShareSheet(message: string, title: string = screenWords().share): Promise<void> {
  const isPhone = window.matchMedia('(pointer: coarse)').matches;
  if (!isPhone || !('share' in navigator)) return openShareCard(message, title);
  try {
    await navigator.share({ text: message, title });
  } catch (error) {
    // The user chose no app, or the browser wants another press before it shares.
    const isGivenUp = error instanceof DOMException && error.name === 'AbortError';
    if (!isGivenUp) await openShareCard(message, title);
  }
}
