/** An app has all its files with it. */
export async function loadPageAgain(): Promise<void> {}
