/*
 * Turns the current screen into one HTML string by walking the view tree from the surface's top
 * views down. A recursive function draws each view: it asks the surface for the place, builds the
 * inline styles, picks an element by the kind of view, and passes its own place down, so that
 * children are positioned relative to it. Outlines take a path of their own through SVG tags.
 * Helpers let an undefined style mean "not set" and drop it when the text is written. Fonts and
 * the pictures found on disk are embedded as base64.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

import { FACES, ICON_FONT, weightOf } from './fonts';
import type { Place } from './layout';
import { ROOM_FOR_ROUNDING } from './measureText';
import type { Phone } from './startPhone';
import {
  isField,
  isHeader,
  isRawText,
  isScroller,
  isText,
  scaleOf,
  shownChildren,
  type Props,
  type View,
} from './view';

type Styles = Record<string, string | number | undefined>;

const BACK_ARROW = '\u{f004d}';
const ONE_LINE = 'display:block;overflow:hidden;white-space:pre;text-overflow:ellipsis';
/**
 * The empty name comes first and stands for all corners: in CSS the later declaration wins, so a
 * single corner must be written after the general one. The same holds for the sides.
 */
const CORNERS = ['', 'TopLeft', 'TopRight', 'BottomLeft', 'BottomRight'];
const SIDES = ['', 'Top', 'Right', 'Bottom', 'Left'];
/** Both languages are read from the left. */
const fromTheLeft = (side: string) => side.replace('Left', 'Start').replace('Right', 'End');

/**
 * Quotes are replaced too, and all signs in one pass, so that an ampersand made here isn't escaped
 * again: "<" becomes "&#60;".
 */
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
const kebab = (name: string) => name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`);
const px = (value: unknown) => (typeof value === 'number' ? `${value}px` : (value as string | undefined));
/**
 * Drops only undefined, so an opacity of 0 is still written.
 */
const known = (styles: Styles) => Object.entries(styles).filter(([, value]) => value !== undefined);
const css = (styles: Styles) =>
  known(styles)
    .map(([name, value]) => `${kebab(name)}:${value}`)
    .join(';');

/** Android gets a colour as one number: alpha, red, green, blue. */
function colour(value: unknown): string | undefined {
  if (typeof value !== 'number') return typeof value === 'string' ? value : undefined;
  // The unsigned shift gives the same bytes for a signed number: 4281812815 and -13154481 both
  // give 255, 55, 71, 79, and thus rgba(55,71,79,1).
  const [alpha = 0, ...rest] = [24, 16, 8, 0].map((shift) => (value >>> shift) & 255);
  return `rgba(${rest.join()},${alpha / 255})`;
}

/**
 * What a text doesn't set stays undefined, so that a nested part inherits it from the text around
 * it. Sizes are multiplied by the scale here, so callers must pass them unscaled.
 */
function fontCss(props: Props, scale: number): string {
  const { fontSize, lineHeight, fontWeight, fontFamily, letterSpacing, color, textDecorationLine } = props;
  const isIcon = /Material/.test(fontFamily ?? '');
  return css({
    fontSize: fontSize && px(fontSize * scale),
    lineHeight: lineHeight && px(lineHeight * scale),
    letterSpacing: letterSpacing && px(letterSpacing * scale),
    fontWeight: fontFamily || fontWeight ? (isIcon ? 400 : weightOf(fontFamily, fontWeight)) : undefined,
    color: colour(color),
    textDecoration: textDecorationLine as string | undefined,
    fontFamily: isIcon ? 'Icons' : undefined,
  });
}

function transformCss(steps: Props['transform']): string | undefined {
  if (!Array.isArray(steps)) return undefined;
  // The order of the steps is kept, as it changes the result. Only translations get a unit: a
  // translateX of 8 and then a scale of 2 become "translateX(8px) scale(2)".
  return steps
    .flatMap((step) => Object.entries(step))
    .map(([move, value]) =>
      move === 'matrix' ? `matrix3d(${value})` : `${move}(${/^tr/.test(move) ? px(value) : value})`,
    )
    .join(' ');
}

function boxCss(view: View, place: Place, parent: Pick<Place, 'x' | 'y'>): string {
  const { props } = view;
  // Places count from the window's corner, but CSS counts from the enclosing element: a view at x
  // 40 in a parent at 16 gets a left of 24px.
  const styles: Styles = {
    left: px(place.x - parent.x),
    top: px(place.y - parent.y),
    width: px(place.width),
    height: px(place.height),
    background: colour(props.backgroundColor),
    opacity: props.opacity,
    overflow: props.overflow === 'hidden' || isScroller(view) ? 'hidden' : undefined,
    boxShadow: props.elevation ? `0 1px ${Number(props.elevation) * 2}px #0003` : undefined,
    transform: transformCss(props.transform),
    transformOrigin: (props.transformOrigin as unknown[] | undefined)?.map(px).join(' '),
  };
  for (const corner of CORNERS) {
    // The name with Start or End wins over the one with Left or Right.
    const radius = props[`border${fromTheLeft(corner)}Radius`] ?? props[`border${corner}Radius`];
    styles[`border${corner}Radius`] = px(radius);
  }
  for (const side of SIDES) {
    const width = props[`border${fromTheLeft(side)}Width`] ?? props[`border${side}Width`];
    const line = colour(props[`border${side}Color`] ?? props.borderColor) ?? 'black';
    if (width) styles[`border${side}`] = `${width}px ${props.borderStyle ?? 'solid'} ${line}`;
  }
  return css(styles);
}

// What a shape of an outline is drawn with, under the same names in a page.
const SHAPE = 'd cx cy r x y width height rx x1 y1 x2 y2 opacity fillOpacity strokeWidth strokeDasharray';

function drawOutline({ name, props, children }: View): string {
  const paint = ({ brushRef, payload }: { brushRef?: string; payload?: unknown }) =>
    brushRef ? `url(#${brushRef})` : colour(payload);
  // Without a fill the value must be "none", for SVG would paint the shape black. A missing line
  // cap finds no entry in the list and is left out.
  const looks: Styles = {
    fill: props.fill ? paint(props.fill) : 'none',
    stroke: props.stroke ? paint(props.stroke) : undefined,
    strokeLinecap: ['butt', 'round', 'square'][Number(props.strokeLinecap)],
  };
  for (const key of SHAPE.split(' ')) looks[key] = props[key] as string;
  if (props.matrix) looks.transform = `matrix(${props.matrix})`;
  // This id is what a brushRef in another shape's fill or stroke points to.
  if (props.gradient) looks.id = String(props.name);
  // A gradient is a flat list of offset and colour in turn, so each odd index writes one stop with
  // the offset before it: four entries give two stops.
  const stops = ((props.gradient ?? []) as number[]).map((value, index, all) =>
    index % 2 ? `<stop offset="${all[index - 1]}" stop-color="${colour(value)}"/>` : '',
  );
  const tags: Record<string, string> = { RNSVGGroup: 'g', RNSVGLinearGradient: 'linearGradient' };
  // RNSVGPath becomes "path" by rule; the table holds the names for which cutting the prefix isn't
  // enough or loses a capital.
  const tag = tags[name] ?? name.replace('RNSVG', '').toLowerCase();
  const written = known(looks).map(([key, value]) => `${kebab(key)}="${value}"`);
  return `<${tag} ${written.join(' ')}>${stops.join('')}${children.map(drawOutline).join('')}</${tag}>`;
}

/** What the phone shows, as a page: colours, borders, texts and outlines are the app's, every place is Android's. */
export function drawPage({ device, keyboard, surface }: Phone): string {
  const { fontScale, height } = device.window;

  /** The words of a text, each part in its own font. */
  const drawWords = (view: View, scale: number): string =>
    view.children
      .map((child) =>
        isRawText(child)
          ? escaped(String(child.props.text))
          : `<span style="${fontCss(child.props, scale)}">${drawWords(child, scale)}</span>`,
      )
      .join('');

  /** Android fades the edges behind which a scroll view goes on, as far as it does. */
  function fadeCss(scroller: View, { x, y, width, height }: Place): string {
    // A scroll view without children is measured against itself, which leaves nothing hidden and
    // so no fade.
    const content = surface.placeOf(scroller.children.at(-1) ?? scroller);
    // How much lies hidden before and after the visible part: a view at y 100, 500 high, with
    // content at y 40, 900 high, hides 60 above and 340 below.
    const [side, before, after] = scroller.props.horizontal
      ? ['right', x - content.x, content.x + content.width - x - width]
      : ['bottom', y - content.y, content.y + content.height - y - height];
    // Content shorter than its scroll view gives a negative number, which counts as 0; a fade of
    // 0px leaves that edge sharp.
    const [start, end] = [before, after].map((hidden) =>
      px(Math.max(0, Math.min(hidden, Number(scroller.props.fadingEdgeLength)))),
    );
    return `mask-image:linear-gradient(to ${side},#0000,#000 ${start},#000 calc(100% - ${end}),#0000)`;
  }

  function drawView(view: View, parent: Pick<Place, 'x' | 'y'>): string {
    const { name, props, children } = view;
    const place = surface.placeOf(view);
    const box = boxCss(view, place, parent);
    const scale = scaleOf(view, fontScale);
    if (isText(view)) {
      const { lines = 1, isCut } = place.text ?? {};
      // A browser's letters may be a hair wider than measured; what has room is not cut for it.
      const whole = `overflow:visible;${lines > 1 ? `width:${place.width + ROOM_FOR_ROUNDING}px` : 'white-space:pre'}`;
      // Clamping to several lines relies on the -webkit-box display that the page's style gives to
      // paragraphs; a single line replaces it with a block, for its ellipsis.
      const cut = lines > 1 ? `-webkit-line-clamp:${lines};overflow:hidden` : ONE_LINE;
      const breaks = isCut ? cut : whole;
      const align = css({ textAlign: props.textAlign as string });
      // The line breaking comes last, so that its overflow and width win over those of the box.
      return `<p style="${box};${fontCss(props, scale)};${align};${breaks}">${drawWords(view, scale)}</p>`;
    }
    if (isField(view)) {
      const inset = props.paddingHorizontal ?? props.padding ?? 0;
      const color = props.text ? props.color : props.placeholderTextColor;
      // A single line is as high as the field, which centres it. Dividing by the scale undoes the
      // multiplication in fontCss: 56 at a scale of 2 goes in as 28 and comes out as 56.
      const lineHeight = props.multiline ? props.lineHeight : place.height / scale;
      const font = fontCss({ ...props, color, lineHeight }, scale);
      // The dots are made before the choice below, so an empty password field still shows its
      // placeholder in readable letters.
      const text = props.secureTextEntry ? '•'.repeat(props.text?.length ?? 0) : props.text;
      const look = css({
        paddingLeft: px(props.paddingLeft ?? inset),
        paddingRight: px(props.paddingRight ?? inset),
        paddingTop: props.multiline ? px(props.paddingVertical) : undefined,
        textAlign: props.textAlign as string,
      });
      const breaks = props.multiline ? '' : ONE_LINE;
      return `<p style="${box};${font};${look};${breaks}">${escaped(text || props.placeholder || '')}</p>`;
    }
    if (isHeader(view)) {
      // The left padding of 56px keeps the title clear of the arrow, which the page's style puts
      // at 16px with a size of 24px.
      const font = css({
        fontSize: px(Number(props.titleFontSize) * fontScale),
        lineHeight: '26px',
        fontWeight: weightOf(props.titleFontFamily as string),
        color: colour(props.titleColor),
        padding: '38px 16px 0 56px',
      });
      const back = props.hideBackButton ? '' : `<i>${BACK_ARROW}</i>`;
      const buttons = children.map((child) => drawView(child, place));
      return `<p style="${box};${font};${ONE_LINE}">${back}${escaped(props.title ?? '')}</p>${buttons.join('')}`;
    }
    if (/Image/.test(name)) return `<img style="${box}" src="${imageOf(view)}">`;
    if (name === 'RNSVGSvgViewAndroid') {
      // Without a view box of its own, an outline is drawn in the units of its place, thus
      // unscaled.
      const size = `0 0 ${props.vbWidth || place.width} ${props.vbHeight || place.height}`;
      return `<svg style="${box}" viewBox="${size}">${children.map(drawOutline).join('')}</svg>`;
    }
    const inner = shownChildren(view).map((child) => drawView(child, place));
    const fade = props.fadingEdgeLength ? fadeCss(view, place) : '';
    return `<div style="${box};${fade}">${inner.join('')}</div>`;
  }

  const views = surface.views().map((view) => drawView(view, { x: 0, y: 0 }));
  // The keyboard is the last element, so it covers the views that reach below its top.
  return `<!doctype html><meta charset="utf-8"><style>
    ${fontFaces()}
    * { box-sizing: border-box; margin: 0 }
    body { font: 14px/1.172 Roboto, 'Noto Sans Devanagari'; height: ${height}px; overflow: hidden }
    div, p, svg, img { position: absolute }
    p { display: -webkit-box; -webkit-box-orient: vertical; white-space: pre-wrap; overflow-wrap: anywhere }
    i { position: absolute; left: 16px; top: 36px; font: 24px Icons }
    #keyboard { left: 0; right: 0; top: ${keyboard.top()}px; bottom: 0; background: #37474f }
  </style>${views.join('')}<div id="keyboard"></div>`;
}

/** The app's own pictures; photos stay empty. */
function imageOf({ props }: View): string {
  // Only the first source counts; a missing or empty list gives an empty address instead of an
  // error.
  const [{ uri = '' } = {}] = (props.source ?? props.src ?? []) as { uri?: string }[];
  // Underscores in the name stand for folders: "assets_logo" is looked up as assets/logo.png
  // beside this folder.
  const file = join(__dirname, '..', `${uri.replaceAll('_', '/')}.png`);
  return existsSync(file) ? `data:image/png;base64,${readFileSync(file, 'base64')}` : uri;
}

function fontFaces(): string {
  // These are the same faces from which textWidth reads its widths, so a change to FACES alters
  // measuring and drawing together.
  const faces = [...FACES, { family: 'Icons', weight: 400, file: ICON_FONT }];
  return faces
    .map(({ family, weight, file }) => {
      const data = readFileSync(require.resolve(file)).toString('base64');
      return `@font-face { font-family: '${family}'; font-weight: ${weight}; src: url(data:font/ttf;base64,${data}) }`;
    })
    .join('\n');
}
