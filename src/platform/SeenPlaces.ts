import { Children, Component, isValidElement, type ReactNode, type RefObject } from 'react';
import type { View } from 'react-native';

import { leavePlaces } from './strayPresses';

interface SeenPlacesProps {
  of: RefObject<View | null>;
  /** The view's rows, or a word for what stands there: with another order, things move. */
  order: ReactNode;
}

const keysOf = (order: ReactNode) =>
  Children.toArray(order)
    .map((row) => (isValidElement(row) ? row.key : row))
    .join();

/**
 * Stands in a view whose things may move just before a finger lands: a press that was aimed at one of them
 * then presses nothing else.
 */
export class SeenPlaces extends Component<SeenPlacesProps> {
  /** React calls it before it changes the screen. */
  override getSnapshotBeforeUpdate(before: SeenPlacesProps): null {
    const { of, order } = this.props;
    const view = of.current;
    // The view's neighbours move too, when they make room for it.
    if (view && keysOf(order) !== keysOf(before.order))
      leavePlaces([...view.children, ...(view.parentElement?.children ?? [])]);
    return null;
  }

  /** React wants this method wherever there is `getSnapshotBeforeUpdate`. */
  override componentDidUpdate(): void {}

  override render(): null {
    return null;
  }
}
