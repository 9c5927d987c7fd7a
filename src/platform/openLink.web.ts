/**
 * Opens a link in a new tab. Browsers allow one only on the press itself, so it opens at once and waits for
 * its address.
 */
export async function openLink(address: Promise<string>): Promise<void> {
  const tab = window.open('', '_blank');
  if (!tab) throw new Error('The browser allows no new tab');
  tab.opener = null;
  try {
    tab.location.href = await address;
  } catch (error) {
    tab.close();
    throw error;
  }
}

/** Undefined: a page can't open the browser's settings. */
export const openAppSettings = undefined;
