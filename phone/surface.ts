import type { createLayout, Place, Window } from './layout';
import {
  contains,
  heardChildren,
  isField,
  isScroller,
  presentChildren,
  shownChildren,
  textOf,
  within,
  type Props,
  type View,
} from './view';

type Dispatch = (instance: object, event: string, payload: object) => void;

interface SurfaceOptions {
  layOut: Awaited<ReturnType<typeof createLayout>>;
  window: Window;
  insets: object;
  /** Makes a value of the app's own objects. */
  toApp: <Value>(value: Value) => Value;
  onFocus: (field: View) => void;
  onBlur: (field: View) => void;
  /** The app moves the screen reader. */
  onLed: (view: View) => void;
  onLaidOut: () => void;
  /** A list or page has less room than before. */
  onShrunk: (scroller: View) => void;
}

const NOWHERE: Place = { x: 0, y: 0, left: 0, top: 0, width: 0, height: 0 };
const PRESSED = 2;
/** The answer of `compareDocumentPosition` for a view that lies inside the other, as in a browser. */
const CONTAINED_BY = 16;
const ORDINARY = 32;

/**
 * What React Native's renderer draws on in place of Android's views. The renderer hands over a tree; once it is laid
 * out, its components are told their places, as on a phone.
 */
export function createSurface({
  layOut,
  window,
  insets,
  toApp,
  onFocus,
  onBlur,
  onLed,
  onLaidOut,
  onShrunk,
}: SurfaceOptions) {
  const roots = new Map<number, View[]>();
  const scrolled = new Map<number, number>();
  let places = new Map<number, Place>();
  /** Where everything stands that was committed since. */
  let nextPlaces: typeof places | undefined;
  let dispatch: Dispatch;
  let priority = ORDINARY;
  let isWaiting = false;

  const placeOf = (view: View) => places.get(view.tag) ?? NOWHERE;
  const views = () => [...roots.values()].flat();
  const all = (test?: (view: View) => boolean) => views().flatMap((view) => within(view, test));

  const isPresent = ({ tag }: View) =>
    views().some((view) => within(view, (other) => other.tag === tag, presentChildren).length > 0);

  const isWithin = ({ tag }: View, inner: View) =>
    all((view) => view.tag === tag).some((view) => contains(view, inner));

  function send(view: View, event: string, payload: object = {}, urgency = PRESSED): void {
    priority = urgency;
    dispatch(view.instance, event, toApp({ target: view.tag, ...payload }));
    priority = ORDINARY;
  }

  /** A phone lays a tree out as it is committed, and tells its components a moment later. */
  function placeNow(view: View): Place {
    if (isWaiting) nextPlaces ??= layOut(views(), window, scrolled);
    return (nextPlaces ?? places).get(view.tag) ?? NOWHERE;
  }

  function laterLayOut(): void {
    nextPlaces = undefined;
    if (!isWaiting) setImmediate(tellPlaces);
    isWaiting = true;
  }

  function tellPlaces(): void {
    isWaiting = false;
    const before = places;
    places = nextPlaces ?? layOut(views(), window, scrolled);
    nextPlaces = undefined;
    for (const view of all()) {
      const { left, top, width, height, text } = placeOf(view);
      const old = before.get(view.tag);
      const isSame = old?.left === left && old.top === top && old.width === width && old.height === height;
      if (isSame) continue;
      const tell = (event: string, payload?: object) => send(view, event, payload, ORDINARY);
      if (view.props.onLayout) tell('topLayout', { layout: { x: left, y: top, width, height } });
      if (old && isScroller(view) && height < old.height) onShrunk(view);
      const line = { text: textOf(view), x: 0, y: 0, width, height };
      if (view.props.onTextLayout) tell('topTextLayout', { lines: Array(text?.lines).fill(line) });
      if (isField(view)) tell('topContentSizeChange', { contentSize: { width, height } });
      if (isField(view) && view.props.autoFocus && !old) onFocus(view);
      if (view.name === 'RNCSafeAreaProvider')
        tell('topInsetsChange', {
          insets,
          frame: { x: 0, y: 0, width: window.width, height: window.height },
        });
      if (view.name === 'RNSScreen' && !old) tell('topAppear');
    }
    // What has become shorter goes back to its end.
    for (const scroller of all(isScroller)) {
      const offset = scrolled.get(scroller.tag) ?? 0;
      if (placeOf(scroller).height > 0 && offset > roomIn(scroller)) scrollTo(scroller, offset);
    }
    onLaidOut();
  }

  const contentOf = (scroller: View) => scroller.children.map(placeOf).at(-1) ?? NOWHERE;

  /** How far a list or page can be scrolled. */
  function roomIn(scroller: View): number {
    const { width, height } = placeOf(scroller);
    const content = contentOf(scroller);
    return Math.max(0, scroller.props.horizontal ? content.width - width : content.height - height);
  }

  /** Shows what begins so far down a list or page, as far as there is anything. */
  function scrollTo(scroller: View, wanted: number): void {
    const isSideways = scroller.props.horizontal === true;
    const { width, height } = placeOf(scroller);
    const content = contentOf(scroller);
    const offset = Math.max(0, Math.min(wanted, roomIn(scroller)));
    scrolled.set(scroller.tag, offset);
    laterLayOut();
    send(scroller, 'topScroll', {
      contentOffset: isSideways ? { x: offset, y: 0 } : { x: 0, y: offset },
      contentSize: { width: content.width, height: content.height },
      layoutMeasurement: { width, height },
      responderIgnoreScroll: true,
    });
  }

  /** What the app asks of a view itself. */
  function command(view: View, name: string, args: unknown[]): void {
    if (name === 'focus') onFocus(view);
    if (name === 'blur') onBlur(view);
    if (!isScroller(view)) return;
    const [x, y] = args as [number, number];
    if (name === 'scrollTo') scrollTo(view, view.props.horizontal ? x : y);
    if (name === 'scrollToEnd') scrollTo(view, Infinity);
  }

  /** The renderer never changes a view: it makes a changed copy and commits a new tree. */
  function copy(view: View, changes: Props | null = {}, children: View[] = []): View {
    const props = { ...view.props, ...changes };
    for (const name in changes) if (changes[name] === null) delete props[name];
    return { ...view, props, children: [...children] };
  }

  type Answer = (...numbers: number[]) => void;
  const elements = {
    linkRootNode: (tag: number) => ({ tag, children: [] }),
    setNativeProps() {},
    measure(view: View, answer: Answer) {
      const { left, top, width, height, x, y } = placeNow(view);
      answer(left, top, width, height, x, y);
    },
    measureInWindow(view: View, answer: Answer) {
      const { x, y, width, height } = placeNow(view);
      answer(x, y, width, height);
    },
    isConnected: isPresent,
    getParentNode: ({ tag }: View) =>
      all(({ children }) => children.some((child) => child.tag === tag))[0]?.instance,
    getChildNodes: ({ tag }: View) =>
      all((view) => view.tag === tag).flatMap(({ children }) => children.map(({ instance }) => instance)),
    compareDocumentPosition: (view: View, other: View) => (isWithin(view, other) ? CONTAINED_BY : 0),
    getTextContent: textOf,
    getBoundingClientRect(view: View) {
      const { x, y, width, height } = placeNow(view);
      return toApp([x, y, width, height]);
    },
    measureLayout(view: View, relative: View, _fail: () => void, answer: Answer) {
      const [own, other] = [placeNow(view), placeNow(relative)];
      answer(own.x - other.x, own.y - other.y, own.width, own.height);
    },
  };

  const renderer = {
    createNode: (tag: number, name: string, _root: number, props: Props, instance: object) =>
      copy({ tag, name, instance, props: {}, children: [] }, props),
    cloneNode: (view: View) => copy(view, {}, view.children),
    cloneNodeWithNewChildren: (view: View, children?: View[]) => copy(view, {}, children),
    cloneNodeWithNewProps: (view: View, props: Props) => copy(view, props, view.children),
    cloneNodeWithNewChildrenAndProps: (view: View, props: Props) => copy(view, props),
    appendChild(parent: View, child: View) {
      parent.children.push(child);
      return parent;
    },
    createChildSet: () => [],
    appendChildToSet: (set: View[], child: View) => set.push(child),
    completeRoot(root: number, views: View[]) {
      roots.set(root, views);
      laterLayOut();
    },
    registerEventHandler(handler: Dispatch) {
      dispatch = handler;
    },
    dispatchCommand(view: View, name: string, args: unknown[]) {
      // Android does it before it draws what has changed by now, and refuses the focus to a field without a size.
      if (name !== 'focus' || placeOf(view).width > 0) setImmediate(() => command(view, name, args));
    },
    configureNextLayoutAnimation: (_config: object, done: () => void) => setTimeout(done, 200),
    setIsJSResponder() {},
    sendAccessibilityEvent: (view: View) => onLed(view),
    findShadowNodeByTag_DEPRECATED: (wanted: number) => all(({ tag }) => tag === wanted)[0],
    findNodeAtPoint: (_view: View, _x: number, _y: number, answer: (found: null) => void) => answer(null),
    unstable_DefaultEventPriority: ORDINARY,
    unstable_DiscreteEventPriority: PRESSED,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => priority,
    ...elements,
  };

  return {
    all,
    elements,
    isPresent,
    /** What can be seen, or could once it is scrolled to; the lowest first. */
    shown: (test?: (view: View) => boolean) => views().flatMap((view) => within(view, test, shownChildren)),
    heard: (test?: (view: View) => boolean) => views().flatMap((view) => within(view, test, heardChildren)),
    placeOf,
    renderer,
    scrollBy: (scroller: View, way: number) => scrollTo(scroller, (scrolled.get(scroller.tag) ?? 0) + way),
    send,
    views,
    isBusy: () => isWaiting,
    layOutAnew: laterLayOut,
  };
}

export type Surface = ReturnType<typeof createSurface>;
