/** News of a changed session between the windows of the app; a device has one window. */
export const sessionNews = {
  tell(): void {},
  /** Calls back when another window has told, until the answered function is called. */
  onNews(_heed: () => void): () => void {
    return () => {};
  },
};
