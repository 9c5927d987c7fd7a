import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

/** Style keys that lay out the children. */
const CONTENT_KEYS = new Set([
  'padding',
  'paddingHorizontal',
  'paddingVertical',
  'paddingTop',
  'paddingBottom',
  'paddingLeft',
  'paddingRight',
  'paddingStart',
  'paddingEnd',
  'flexDirection',
  'flexWrap',
  'alignItems',
  'alignContent',
  'justifyContent',
  'gap',
  'rowGap',
  'columnGap',
]);

/** Style keys that place the element among its neighbours. */
const PLACEMENT_KEYS = new Set([
  'margin',
  'marginHorizontal',
  'marginVertical',
  'marginTop',
  'marginBottom',
  'marginLeft',
  'marginRight',
  'marginStart',
  'marginEnd',
  'position',
  'top',
  'bottom',
  'left',
  'right',
  'start',
  'end',
  'zIndex',
  'alignSelf',
  'flex',
  'flexGrow',
  'flexShrink',
  'flexBasis',
]);

function split(style: object, keys: ReadonlySet<string>): [ViewStyle, ViewStyle] {
  const entries = Object.entries(style);
  const pick = (isWanted: boolean) =>
    Object.fromEntries(entries.filter(([key]) => keys.has(key) === isWanted));
  return [pick(true), pick(false)];
}

/** Splits the style of a wrapped element: what places it goes to the wrapper, what makes its look stays. */
export function splitPlacement<Style extends object = ViewStyle>(
  style: StyleProp<Style>,
): [ViewStyle, Style] {
  const [placement, rest] = split(StyleSheet.flatten(style) ?? {}, PLACEMENT_KEYS);
  return [placement, rest as Style];
}

interface PressableStyles {
  placement: ViewStyle;
  frame: ViewStyle;
  content: ViewStyle;
}

/** Divides a pressable's style among its wrapper (if it has one), its frame and the box of its children. */
export function splitStyle(style: ViewStyle, isWrapped: boolean): PressableStyles {
  const [content, outer] = split(style, CONTENT_KEYS);
  const [placement, frame] = isWrapped ? split(outer, PLACEMENT_KEYS) : [{}, outer];
  return { placement, frame, content };
}
