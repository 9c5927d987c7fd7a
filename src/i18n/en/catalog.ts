/**
 * Wording for a partly loaded list: the caller fills in `loaded`, `total` and, for
 * `lookedThrough`, the noun.
 */
export const catalog = {
  paging: {
    lookedThrough: 'Looked through {{loaded}} of {{total}} {{noun}}',
    showing: 'Showing {{loaded}} of {{total}}',
    loadMore: 'Load more',
  },
};
