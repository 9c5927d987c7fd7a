/** Tells the system in which language the texts on screen are; Android's screen reader finds out by itself. */
export function setPageLanguage(_language: string): void {}
