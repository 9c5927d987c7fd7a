/** A native view, as the renderer asks Android for it. */
export interface View {
  tag: number;
  name: string;
  props: Props;
  children: View[];
  /** The object by which React's renderer knows the view. */
  instance: object;
}

export interface Props {
  [name: string]: unknown;
  accessibilityLabel?: string;
  testID?: string;
  text?: string;
  placeholder?: string;
  title?: string;
  display?: string;
  opacity?: number;
  overflow?: string;
  pointerEvents?: string;
  transform?: Record<string, number | string | number[]>[];
  zIndex?: number;
  numberOfLines?: number;
  fontFamily?: string;
  fontSize?: number;
  fontWeight?: string | number;
  lineHeight?: number;
  letterSpacing?: number;
  allowFontScaling?: boolean;
  maxFontSizeMultiplier?: number;
}

const TEXT_VIEWS = ['RCTText', 'RCTParagraph', 'RCTVirtualText'];
const ICONS = /[\u{f0000}-\u{fffff}]/gu;

export const isText = ({ name }: View) => TEXT_VIEWS.includes(name);
/** Whether a view is a piece of text, which only a text view can draw. */
export const isRawText = ({ name }: View) => name === 'RCTRawText';
export const isField = ({ name }: View) => name === 'AndroidTextInput';
export const isScroller = ({ name }: View) => /ScrollView$/.test(name);
export const isButton = ({ props }: View) => Boolean(props.onClick);
/** Whether a view is the bar with the title and the way back, which Android draws itself. */
export const isHeader = ({ name, props }: View) => name === 'RNSScreenStackHeaderConfig' && !props.hidden;
/** Whether a view is a window of its own above the others. */
export const isWindow = ({ name }: View) => /ModalHostView/.test(name);

export const textOf = (view: View): string =>
  isRawText(view) ? String(view.props.text) : view.children.map(textOf).join('');

/** The name by which a person knows a view: its label, or the words in it. */
export const nameOf = (view: View): string =>
  view.props.accessibilityLabel ?? textOf(view).replace(ICONS, '').replaceAll('\u00a0', ' ').trim();

/** How much larger the user's font size makes a text; icons, for one, keep theirs. */
export const scaleOf = ({ props }: View, fontScale: number): number =>
  props.allowFontScaling === false ? 1 : Math.min(fontScale, props.maxFontSizeMultiplier || Infinity);

/** The children that are on the screen at all: of a stack of screens the upper one is. */
export const presentChildren = ({ name, children }: View): View[] =>
  name === 'RNSScreenStack' ? children.slice(-1) : children.filter(({ props }) => props.activityState !== 0);

/** The children that can be seen, the lowest first. */
export const shownChildren = (view: View): View[] =>
  presentChildren(view)
    .filter(({ props }) => props.display !== 'none' && props.opacity !== 0)
    .sort((one, other) => (one.props.zIndex ?? 0) - (other.props.zIndex ?? 0));

/** The children that a screen reader gets at. */
export const heardChildren = (view: View): View[] =>
  shownChildren(view).filter(({ props }) => props.importantForAccessibility !== 'no-hide-descendants');

/** The view and what it holds, as far as it passes a test. */
export function within(
  view: View,
  test: (view: View) => boolean = () => true,
  childrenOf: (view: View) => View[] = ({ children }) => children,
): View[] {
  return [
    ...(test(view) ? [view] : []),
    ...childrenOf(view).flatMap((child) => within(child, test, childrenOf)),
  ];
}

export const contains = (outer: View, inner: View): boolean =>
  within(outer, ({ tag }) => tag === inner.tag).length > 0;
