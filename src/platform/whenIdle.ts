/** Resolves when nothing more urgent is to be done; an Android app has all it needs at once. */
export async function whenIdle(): Promise<void> {}
