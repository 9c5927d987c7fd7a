import { listIcon } from './listIcon';

/** Marks a list item that opens something. */
export const ChevronIcon = listIcon('chevron-right');
