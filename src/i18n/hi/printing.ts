import type { printing as english } from '../en/printing';

export const printing: typeof english = {};
