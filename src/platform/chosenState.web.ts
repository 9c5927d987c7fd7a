import type * as android from './chosenState';

/** A browser has one word for each role. */
export const chosenState: typeof android.chosenState = (role, isChosen) =>
  ({ [role === 'radio' ? 'aria-checked' : 'aria-pressed']: isChosen }) as ReturnType<
    typeof android.chosenState
  >;
