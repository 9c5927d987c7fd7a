import { textWidth, weightOf } from './fonts';
import { isField, isRawText, isText, scaleOf, textOf, type View } from './view';

export interface TextSize {
  width: number;
  height: number;
  lines: number;
  /** Whether lines are missing that had no room. */
  isCut: boolean;
  /** Whether a word was longer than a line. */
  isBroken: boolean;
}

interface Run {
  text: string;
  scale: number;
  fontSize: number;
  fontFamily?: string;
  fontWeight?: string | number;
  lineHeight?: number;
  letterSpacing?: number;
}

export const ROOM_FOR_ROUNDING = 0.5;

const DOT = '\u00a0·';

/** What stays together in a line: a number keeps its hyphen, and an unseen space is one too. */
const PIECES = /\n|(?:[^\S\n\u00a0]|\u200b)+|(?:[^\s\u200b-]|\u00a0|-[\d\u2060])+-?|-/g;
const SPACE = /^[\s\u200b]+$/;

/** Breaks a text into lines as Android does, between words and after a hyphen. */
export function measureText(view: View, room: number, fontScale: number): TextSize {
  let lines = 1;
  let widest = 0;
  let highest = 0;
  let isBroken = false;
  let used = 0;
  let space = 0;
  let word = 0;
  /** Held to the word by a space that breaks no line; without room it goes to the next one by itself. */
  let dot = 0;
  const fits = (width: number) => width <= room + ROOM_FOR_ROUNDING;

  function startLine(): void {
    lines += 1;
    used = space = 0;
  }
  function placeWord(): void {
    if (!word) return;
    if (used && !fits(used + space + word)) startLine();
    used += space + word;
    widest = Math.max(widest, Math.min(used, room));
    if (!fits(word)) {
      isBroken ||= !fits(word - dot);
      const more = Math.ceil(word / Math.max(room, 1)) - 1;
      lines += more;
      used -= more * room;
    }
    space = word = dot = 0;
  }

  for (const run of runsOf(view, { fontSize: 14, scale: scaleOf(view, fontScale) })) {
    highest = Math.max(highest, lineHeightOf(run) * run.scale);
    for (const piece of run.text.match(PIECES) ?? []) {
      // A word can go on in another font.
      const isWord = piece !== '\n' && !SPACE.test(piece);
      if (isWord) word += widthOf(piece, run);
      if (piece.endsWith(DOT)) dot = widthOf(DOT, run);
      if (!isWord || piece.endsWith('-')) placeWord();
      if (piece === '\n') startLine();
      else if (!isWord) space += widthOf(piece, run);
    }
  }
  placeWord();
  const isLine = isField(view) && !view.props.multiline;
  const shown = Math.min(lines, isLine ? 1 : view.props.numberOfLines || Infinity);
  return {
    width: Math.ceil(widest),
    height: Math.ceil(shown * highest),
    lines: shown,
    isCut: lines > shown,
    isBroken,
  };
}

/** The pieces of a text that are drawn alike: a span inherits what it doesn't say itself. */
function runsOf(view: View, inherited: Omit<Run, 'text'>): Run[] {
  const style = { ...inherited };
  for (const name of ['fontFamily', 'fontSize', 'fontWeight', 'lineHeight', 'letterSpacing'])
    if (view.props[name] !== undefined) Object.assign(style, { [name]: view.props[name] });
  if (isField(view)) return [{ ...style, text: view.props.text || view.props.placeholder || ' ' }];
  return view.children.flatMap((child) =>
    isRawText(child) ? { ...style, text: textOf(child) } : isText(child) ? runsOf(child, style) : [],
  );
}

function widthOf(text: string, run: Run): number {
  const weight = weightOf(run.fontFamily, run.fontWeight);
  return (
    textWidth(text, weight) * run.fontSize * run.scale + text.length * (run.letterSpacing ?? 0) * run.scale
  );
}

const lineHeightOf = ({ lineHeight, fontSize, text }: Run) =>
  lineHeight ?? fontSize * (/[\u0900-\u097f]/.test(text) ? 1.35 : 1.172);
