/*
 * Gives the Hindi side of the `ai` text group as an object with no entries of its own, tied to the
 * English group through a type-only import that is erased when compiled.
 */
import type { ai as english } from '../en/ai';

/**
 * The annotation accepts `{}` only while the English group has no required key; adding one there
 * makes this line fail to compile until a Hindi string is added.
 */
export const ai: typeof english = {};
