/** A browser lays out strictly by itself. */
export { Fragment as StrictLayout } from 'react';
