/** Screen readers choose their voice, and browsers their line breaks and translation offers, by this. */
export function setPageLanguage(language: string): void {
  document.documentElement.lang = language;
}
