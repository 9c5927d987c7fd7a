import { first } from './first';
import { later } from './later';

/** Every English text, by namespace. */
export const en = { ...first, ...later };
