/*
 * Contributes no Hindi report strings, only an empty object typed after English.
 */
import type { reports as english } from '../en/reports';

export const reports: typeof english = {};
