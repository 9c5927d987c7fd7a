/** Has a query find what lies behind an open dialog, too, where no screen reader gets. */
export const BEHIND_DIALOGS = { includeHiddenElements: true };
