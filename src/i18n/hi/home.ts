/*
 * Supplies the Hindi home namespace, an empty object whose shape the English one dictates.
 */
import type { home as english } from '../en/home';

export const home: typeof english = {};
