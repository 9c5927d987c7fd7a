/** Made-up accounts for the sample with two panes. */
export const ACCOUNTS = [
  {
    id: 'sahyadri',
    name: 'Sahyadri Pharma Distributors',
    about: 'Pune · 30 days credit',
    owed: 12_500,
    tone: 'green',
  },
  { id: 'godavari', name: 'Godavari Clinic', about: 'Nashik · 15 days credit', owed: 4820.5, tone: 'blue' },
  { id: 'meera', name: 'Meera Joshi', about: 'Regular customer', owed: 760, tone: 'plum' },
  { id: 'konkan', name: 'Konkan Medical Agency', about: 'Mumbai · 45 days credit', owed: 0, tone: 'teal' },
] as const;

/**
 * A union of the exact entries, so tone is one of the four literals above and not any string. An
 * entry added to the list widens the type by itself.
 */
export type Account = (typeof ACCOUNTS)[number];
