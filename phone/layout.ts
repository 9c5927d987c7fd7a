/*
 * Works out where each native view lies, by building a tree of Yoga boxes from the views, letting
 * Yoga calculate it and reading the results back. createLayout loads Yoga and two configs once;
 * the function it returns then builds, measures and frees a new tree at each call. Styles are
 * taken from the flat props by setStyle, and texts and fields get their size from measureText. The
 * places come back by the view's tag, with scrolling already taken into account.
 */
import {
  Align,
  Direction,
  Display,
  Edge,
  Errata,
  FlexDirection,
  Gutter,
  Justify,
  loadYoga,
  MeasureMode,
  Overflow,
  PositionType,
  Wrap,
  type Config,
  type Node,
} from 'yoga-layout/load';

import type { Insets } from './device';
import { measureText, type TextSize } from './measureText';
import { isField, isHeader, isRawText, isText, isWindow, type Props, type View } from './view';

/** Where a view is: `x` and `y` in the window, `left` and `top` in its parent. */
export interface Place {
  /**
   * Moves with the scrolling of the views around it, whereas left and top stay as Yoga calculated
   * them.
   */
  x: number;
  y: number;
  left: number;
  top: number;
  width: number;
  height: number;
  /**
   * Set for text views only; fields are measured too, but leave it undefined.
   */
  text?: TextSize;
}

export interface Window {
  width: number;
  height: number;
  fontScale: number;
}

/**
 * Yoga rounds to whole pixels by this, so places fall on steps of 1 / 2.625, about 0.38 dp.
 */
export const PIXELS_PER_DP = 2.625;
/**
 * Includes the inset at the top, which is padding inside it: an inset of 24 would leave 56 for the
 * content.
 */
const HEADER_HEIGHT = 80;
const BACK_WIDTH = 56;

const SIZE = /^(width|height|(min|max)(Width|Height)|flexBasis)$/;
const NUMBER = /^(flex|flexGrow|flexShrink|aspectRatio)$/;
/**
 * The lengths that may be strings: "auto" or a percentage such as "-12.5%". Others, such as
 * "10px", are passed over.
 */
const LENGTH = /^(auto|-?[\d.]+%)$/;
const CHOICES: Record<string, object> = {
  flexDirection: FlexDirection,
  flexWrap: Wrap,
  justifyContent: Justify,
  alignItems: Align,
  alignSelf: Align,
  alignContent: Align,
  display: Display,
  overflow: Overflow,
};
const GAPS: Record<string, Gutter> = { gap: Gutter.All, rowGap: Gutter.Row, columnGap: Gutter.Column };
/**
 * Keyed by what follows "margin" or "padding" in a name; the empty key is the plain form, for all
 * edges.
 */
const EDGES: Record<string, Edge> = {
  '': Edge.All,
  Left: Edge.Left,
  Right: Edge.Right,
  Top: Edge.Top,
  Bottom: Edge.Bottom,
  Start: Edge.Start,
  End: Edge.End,
  Horizontal: Edge.Horizontal,
  Vertical: Edge.Vertical,
  Inline: Edge.Horizontal,
  InlineStart: Edge.Start,
  InlineEnd: Edge.End,
  Block: Edge.Vertical,
};

const capitalised = (name: string) => name.charAt(0).toUpperCase() + name.slice(1);

/** "no-wrap" is "NoWrap" here. */
const choice = (options: object, value: string) =>
  (options as Record<string, number>)[
    value.replace('nowrap', 'no-wrap').split('-').map(capitalised).join('')
  ];

/**
 * Hands to Yoga those props that concern layout and ignores the rest, such as colours. A later
 * call for the same setting replaces an earlier one, which createBox relies on.
 */
function setStyle(box: Node, props: Props): void {
  const setters = box as unknown as Record<string, (...args: unknown[]) => void>;
  for (const [name, value] of Object.entries(props)) {
    const set = (...args: unknown[]) => setters[`set${capitalised(name)}`]?.(...args);
    // "marginLeft" gives "margin" and "Left", "borderTopWidth" gives "border" and "Top".
    // "borderRadius" fits neither pattern, so its kind stays empty and it is skipped.
    const [, kind = '', edge = ''] =
      /^(margin|padding)(\w*)$/.exec(name) ?? /^(border)(\w*)Width$/.exec(name) ?? [];
    const isLength = typeof value === 'number' || LENGTH.test(String(value));
    // "auto" is fine for width, height and flexBasis, but not for a least or greatest size, whose
    // names begin with "m".
    if (SIZE.test(name)) isLength && !(value === 'auto' && /^m/.test(name)) && set(value);
    else if (NUMBER.test(name)) typeof value === 'number' && set(value);
    else if (name in GAPS) box.setGap(GAPS[name]!, value as number);
    else if (name === 'position') box.setPositionType(choice(PositionType, String(value))!);
    else if (name in CHOICES) set(choice(CHOICES[name]!, String(value)));
    else if (/^(left|right|top|bottom|start|end)$/.test(name))
      isLength && value !== 'auto' && box.setPosition(EDGES[capitalised(name)]!, value as number);
    else if (kind && isLength && edge in EDGES) setters[`set${capitalised(kind)}`]?.(EDGES[edge], value);
  }
}

/** Lays native views out as Android does: with Yoga, by React Native's rules. */
export async function createLayout(insets: Insets) {
  const yoga = await loadYoga();

  function createConfig(errata: Errata): Config {
    const config = yoga.Config.create();
    config.setPointScaleFactor(PIXELS_PER_DP);
    config.setErrata(errata);
    return config;
  }
  // By default React Native keeps Yoga's old mistakes.
  const compatible = createConfig(Errata.All);
  // For what lies inside a LayoutConformance with mode "strict"; any other mode goes back to the
  // compatible config. Views below inherit the choice.
  const strict = createConfig(Errata.None);

  return function layOut(views: View[], window: Window, scrolled: Map<number, number>): Map<number, Place> {
    const boxes = new Map<View, Node>();

    function createBox(view: View, inherited: Config): Node {
      const { name, props, children } = view;
      const config = name !== 'LayoutConformance' ? inherited : props.mode === 'strict' ? strict : compatible;
      const box = yoga.Node.createWithConfig(config);
      boxes.set(view, box);
      setStyle(box, props);
      if (isText(view) || isField(view)) {
        // Yoga asks for the size once it knows the room. Without a limit the text may run on in
        // one line; with an exact width that width is the answer, even for a shorter text. A text
        // 83 wide in at most 200 answers 83.
        box.setMeasureFunc((room, mode) => {
          const free = mode === MeasureMode.Undefined;
          const { width, height } = measureText(view, free ? Infinity : room, window.fontScale);
          return { width: mode === MeasureMode.Exactly ? room : width, height };
        });
        // Spans get no boxes of their own: a Yoga node that measures itself can't have children.
        return box;
      }
      // A native screen has no style of its own: its native side puts it over the whole window.
      const isScreen = /^RNS(Modal)?Screen$/.test(name);
      // Taken out of the flow, so that these neither push their siblings aside nor are pushed by
      // them.
      if (isScreen || isWindow(view) || /HeaderConfig/.test(name)) box.setPositionType(PositionType.Absolute);
      if (isScreen) setStyle(box, { width: '100%', height: '100%' });
      if (isWindow(view)) setStyle(box, { width: window.width, height: window.height });
      // The header is absolute and takes up no room, so without this padding the content would
      // begin beneath it.
      if (children.some(isHeader)) setStyle(box, { paddingTop: HEADER_HEIGHT });
      if (isHeader(view))
        setStyle(box, {
          top: 0,
          left: 0,
          right: 0,
          height: HEADER_HEIGHT,
          paddingTop: insets.top,
          paddingRight: insets.right,
          paddingLeft: insets.left,
        });
      if (name === 'RNSScreenStackHeaderSubview')
        setStyle(box, { marginLeft: props.type === 'right' ? 'auto' : BACK_WIDTH });
      // What is inside a drawing is not laid out by Yoga. It gets no box, and so no place either.
      if (name !== 'RNSVGSvgViewAndroid')
        for (const child of children)
          if (!isRawText(child)) box.insertChild(createBox(child, config), box.getChildCount());
      return box;
    }

    const places = new Map<number, Place>();
    // Turns Yoga's positions, which count from the parent, into positions in the window, going
    // from parent to child. A view without a box ends the descent there.
    function place(view: View, x: number, y: number): void {
      const box = boxes.get(view);
      if (!box) return;
      const { left, top, width, height } = box.getComputedLayout();
      // A window of its own starts again at the corner of the screen, wherever its parent lies.
      const at = isWindow(view) ? { x: 0, y: 0 } : { x: x + left, y: y + top };
      // Measured again at the final width, because Yoga keeps only the size and not the number of
      // lines or whether text was cut.
      const text = isText(view) ? measureText(view, width, window.fontScale) : undefined;
      places.set(view.tag, { ...at, left, top, width, height, text });
      // Scrolling shifts the children, not the scroller itself. With a scroller at y 100, an
      // offset of 30 and a child whose top is 40, the child is at 110.
      const offset = scrolled.get(view.tag) ?? 0;
      const isSideways = view.props.horizontal === true;
      for (const child of view.children)
        place(child, at.x - (isSideways ? offset : 0), at.y - (isSideways ? 0 : offset));
    }

    const root = yoga.Node.createWithConfig(compatible);
    views.forEach((view, index) => root.insertChild(createBox(view, compatible), index));
    root.calculateLayout(window.width, window.height, Direction.LTR);
    views.forEach((view) => place(view, 0, 0));
    // Yoga's nodes lie outside the garbage collector's reach and must be freed by hand, but only
    // after the places have been read from them.
    root.freeRecursive();
    return places;
  };
}
