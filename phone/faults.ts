import type { Place } from './layout';
import type { Phone } from './startPhone';
import {
  isButton,
  isField,
  isRawText,
  isScroller,
  isText,
  nameOf,
  shownChildren,
  textOf,
  type View,
} from './view';

interface Seen {
  view: View;
  place: Place;
  /** The list or page in which the view scrolls. */
  scroller?: View;
}

type Span = Pick<Place, 'y' | 'height'>;

const EVERYTHING = { y: -Infinity, height: Infinity };

const bottom = ({ y, height }: Span) => (height === Infinity ? height : y + height);
const isPainted = ({ props }: View) => Boolean(props.backgroundColor || props.borderWidth);

/** Everything on the screen with its place, but nothing that is folded away. */
function lookAt({ surface }: Phone): Seen[] {
  function walk(view: View, clip: Span, scroller?: View): Seen[] {
    const place = surface.placeOf(view);
    const isFrame = view.props.display !== 'contents';
    if (isFrame && (!place.width || place.y >= bottom(clip) || bottom(place) <= clip.y)) return [];
    const isScrolling = isScroller(view);
    const innerClip = isScrolling ? EVERYTHING : view.props.overflow === 'hidden' ? place : clip;
    const inner = shownChildren(view).flatMap((child) =>
      walk(child, innerClip, isScrolling ? view : scroller),
    );
    return [...(isFrame ? [{ view, place, scroller }] : []), ...inner];
  }
  return surface.views().flatMap((view) => walk(view, EVERYTHING));
}

/** Android draws a text only in a text view, and stops the app at any other. */
function looseTexts(seen: Seen[]): string[] {
  return seen
    .filter(({ view }) => !isText(view))
    .flatMap(({ view }) => view.children.filter(isRawText))
    .map((text) => `text outside <Text>: “${textOf(text)}”`);
}

/** In large letters no phone has room for "Methylprednisolone" beside a tick box. */
const ENDLESS_WORD = /[^\s/-]{18}/;

/** Words that had so little room that they go on in the next line without a hyphen. */
function brokenWords(seen: Seen[]): string[] {
  return seen
    .filter(({ place: { text } }) => text?.isBroken && text.lines > 1)
    .filter(({ view }) => !ENDLESS_WORD.test(nameOf(view)))
    .map(
      ({ view, place }) => `“${nameOf(view)}” breaks within a word, for it has ${Math.round(place.width)} dp`,
    );
}

/** Boxes that took far more height than what is in them needs. */
function grownBoxes(seen: Seen[], { device, surface }: Phone): string[] {
  function contentOf(view: View): Span[] {
    const { y, height, text } = surface.placeOf(view);
    const isDrawn = isText(view) || isField(view) || /Svg|Image/.test(view.name);
    return isDrawn ? [{ y, height: text?.height ?? height }] : view.children.flatMap(contentOf);
  }
  const { width, height } = device.window;
  // The background of a screen or of a bar at its foot may be larger than what lies on it.
  const isPane = (place: Place) =>
    place.width >= width || (place.height <= height && bottom(place) >= height - device.insets.bottom);
  let outer: Place | undefined;
  return seen.flatMap(({ view, place }) => {
    if (!isButton(view) && (!isPainted(view) || isPane(place))) return [];
    const content = contentOf(view);
    const needed = Math.max(...content.map(bottom)) - Math.min(...content.map(({ y }) => y));
    if (!content.length || place.height < 3 * needed + 100) return [];
    // What fills a grown box is not a fault of its own.
    if (outer && place.y >= outer.y && bottom(place) <= bottom(outer)) return [];
    outer = place;
    return `“${nameOf(view)}” is ${Math.round(place.height)} dp high, ${Math.round(needed)} would do`;
  });
}

/** Buttons and fields that no finger gets at, and that nobody can scroll to. */
function outOfReach(seen: Seen[], { finger }: Phone): string[] {
  return seen.flatMap(({ view, scroller }) => {
    if (scroller || !(isButton(view) || isField(view)) || view.props.pointerEvents === 'none') return [];
    if (finger.reaches(view)) return [];
    const met = finger.meet(view);
    return `“${nameOf(view)}” can't be touched, for ${met ? `“${nameOf(met)}” lies there` : "it isn't in sight"}`;
  });
}

/** The faults of the open screen, also once somebody types there. */
export async function faultsOn(phone: Phone): Promise<string[]> {
  const seen = lookAt(phone);
  const faults = [
    ...looseTexts(seen),
    ...brokenWords(seen),
    ...grownBoxes(seen, phone),
    ...outOfReach(seen, phone),
  ];
  const field = seen.find(({ view }) => isField(view) && view.props.editable !== false);
  if (field) {
    phone.keyboard.focus(field.view);
    await phone.settle();
    const hidden = outOfReach(lookAt(phone), phone).filter((fault) => !faults.includes(fault));
    faults.push(...hidden.map((fault) => `with the keyboard up ${fault}`));
    if (!phone.finger.reaches(field.view)) faults.push(`“${nameOf(field.view)}” is typed in out of sight`);
    phone.keyboard.blur(field.view);
  }
  return [...faults, ...phone.errors.splice(0).map((error) => `exception: ${error.slice(0, 400)}`)];
}
