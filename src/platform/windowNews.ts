/** News between the windows of the app; a device has one window. */
export const windowNews = {
  tell(_subject: string): void {},
  /** Calls back when another window has told of the subject, until the answered function is called. */
  onNews(_subject: string, _heed: () => void): () => void {
    return () => {};
  },
};
