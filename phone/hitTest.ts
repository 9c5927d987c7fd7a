import type { Place } from './layout';
import { isRawText, isScroller, isText, shownChildren, type Props, type View } from './view';

type PlaceOf = (view: View) => Place;

/** Android gets no view of its own for what only arranges others, so a finger goes through it. */
const MAKES_A_VIEW =
  /^(on[A-Z]|backgroundColor|border|testID|nativeID|accessible$|focusable$|opacity|transform|zIndex|overflow)/;
const isThere = ({ name, props }: View) =>
  !/^(RCT)?View$/.test(name) || props.collapsable === false || Object.keys(props).some(isMeant(props));
const isMeant = (props: Props) => (name: string) =>
  MAKES_A_VIEW.test(name) && props[name] !== false && name !== 'onLayout';

/** The view that a finger meets at a place of the screen: the upper one there that takes touches. */
export function viewAt(views: View[], placeOf: PlaceOf, x: number, y: number): View | undefined {
  const isInside = (view: View) => {
    const place = placeOf(view);
    return x >= place.x && x < place.x + place.width && y >= place.y && y < place.y + place.height;
  };
  function meet(view: View): View | undefined {
    const { pointerEvents, overflow } = view.props;
    if (pointerEvents === 'none' || isRawText(view)) return undefined;
    const isClipping = overflow === 'hidden' || isScroller(view);
    if (isClipping && !isInside(view)) return undefined;
    const inner = pointerEvents === 'box-only' || isText(view) ? undefined : upperOf(shownChildren(view));
    if (inner || pointerEvents === 'box-none') return inner;
    return isThere(view) && isInside(view) ? view : undefined;
  }
  const upperOf = (siblings: View[]) =>
    siblings.reduceRight<View | undefined>((met, view) => met ?? meet(view), undefined);
  return upperOf(views);
}
