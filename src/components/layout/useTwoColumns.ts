import { usePane, useResponsive } from './useResponsive';

/** The widest that a form in two columns gets. */
export const TWO_COLUMN_FORM_WIDTH = 1040;

/** Whether a long form stands in two columns here: on a large tablet, but not beside a list. */
export function useTwoColumns(): boolean {
  const { sizeClass } = useResponsive();
  const pane = usePane();
  return sizeClass === 'expanded' && !pane;
}
