/*
 * Gives the Hindi `documents` text group as an object without entries, checked at compile time
 * against the shape of the English group.
 */
import type { documents as english } from '../en/documents';

/**
 * An empty object passes the check only as long as every key in the English group is optional or
 * the group is empty too.
 */
export const documents: typeof english = {};
