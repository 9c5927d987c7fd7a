/*
 * Supplies the Hindi sentences for list paging: how many items have been looked through or are
 * showing out of a total, and the label for showing more.
 */
import type { catalog as english } from '../en/catalog';

/**
 * Placeholders are matched by name, not position, so the Hindi can put the total first: with total
 * 200 and loaded 50, `showing` reads '200 में से 50 दिख रहे हैं'. Keep the names inside the braces
 * exactly as they are; the type check compares keys, not the text of the strings. `lookedThrough`
 * also needs a `noun`, which lands in the sentence as given and so should already be in Hindi.
 */
export const catalog: typeof english = {
  paging: {
    lookedThrough: '{{total}} में से {{loaded}} {{noun}} देखे',
    showing: '{{total}} में से {{loaded}} दिख रहे हैं',
    loadMore: 'और दिखाएँ',
  },
};
