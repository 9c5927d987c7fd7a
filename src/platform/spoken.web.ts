import type { spoken as spokenOnDevice } from './spoken';

/** A browser reads out only the name of a button or switch, so the name says it all. */
export const spoken: typeof spokenOnDevice = ({ label, value, hint }) => ({
  'aria-label': label ? [label, value, hint].filter(Boolean).join(', ') : undefined,
});
