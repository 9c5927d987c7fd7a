/*
 * Binds the Hindi voice texts to the type of the English ones.
 */
import type { voice as english } from '../en/voice';

export const voice: typeof english = {};
