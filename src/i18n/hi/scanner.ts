/*
 * Keeps the Hindi scanner namespace empty while tying its shape to English.
 */
import type { scanner as english } from '../en/scanner';

export const scanner: typeof english = {};
