import { View } from 'react-native';
import Svg, { Line, Path, Rect } from 'react-native-svg';

import type { Box } from '@/charts/drawing/paths';
import { useCrowded } from '@/components/layout/useCrowded';
import { HIDDEN } from '@/components/motion/hidden';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Paper } from './printerProfile';

const THUMB = 56;

/** A small drawing of a printer's paper. */
export function PaperThumb({ paper }: { paper: Paper }) {
  const { colors } = useAppTheme();
  const drawn = drawThumb(paper, THUMB);
  if (useCrowded()) return null;
  return (
    <View {...HIDDEN}>
      <Svg width={THUMB} height={THUMB}>
        <PaperShape paper={drawn}>
          <Path d={boxesPath(drawn.bands)} fill={colors.chartTrack} />
        </PaperShape>
      </Svg>
    </View>
  );
}

interface ReceiptDrawingProps extends Pick<Box, 'width' | 'height'> {
  receipt: DrawnReceipt;
}

/** A drawing of a receipt with its margins and a line of characters. */
export function ReceiptDrawing({ receipt, ...size }: ReceiptDrawingProps) {
  const { colors } = useAppTheme();
  return (
    <Svg {...size}>
      <PaperShape paper={receipt}>
        {receipt.marginLines.map((line, position) => (
          <Line key={position} {...line} stroke={colors.outline} strokeWidth={1} strokeDasharray={[4, 3]} />
        ))}
        <Path d={boxesPath(receipt.characters)} fill={colors.onSurfaceVariant} opacity={INK} />
      </PaperShape>
    </Svg>
  );
}

interface PaperShapeProps {
  paper: DrawnPaper;
  /** What is printed on it, besides the lines of text. */
  children?: React.ReactNode;
}

/** A paper with its lines of text. */
function PaperShape({ paper: { sheet, isRoll, bars }, children }: PaperShapeProps) {
  const { colors, dark } = useAppTheme();
  return (
    <>
      <Path
        d={paperPath(sheet, isRoll)}
        fill={dark ? colors.surfaceContainerHighest : colors.surface}
        stroke={colors.outline}
        strokeWidth={1}
      />
      {children}
      {bars.map((bar) => (
        <Rect key={bar.y} {...bar} rx={bar.height / 2} fill={colors.onSurfaceVariant} opacity={INK} />
      ))}
    </>
  );
}

const INK = 0.4;

/** The outline of a sheet of paper; a roll is torn off at its end. */
export function paperPath({ x, y, width, height }: Box, isRoll: boolean): string {
  const right = x + width;
  if (!isRoll) return `M${x},${y}H${right}V${y + height}H${x}Z`;

  const tooth = Math.min(4, height / 10);
  const base = y + height - tooth;
  const count = Math.max(2, Math.round(width / (2 * tooth)));
  const step = width / count;
  const teeth = Array.from({ length: count }, (_, position) => {
    const from = right - position * step;
    return `L${from - step / 2},${y + height}L${from - step},${base}`;
  });
  return `M${x},${y}H${right}V${base}${teeth.join('')}Z`;
}

/** Many boxes as one shape, which is quicker to draw. */
function boxesPath(boxes: readonly Box[]): string {
  return boxes.map(({ x, y, width, height }) => `M${x},${y}h${width}v${height}h${-width}z`).join('');
}

/** A paper on screen, in points. */
interface DrawnPaper {
  sheet: Box;
  /** A roll is torn off at its end. */
  isRoll: boolean;
  /** Texts, as bars. */
  bars: Box[];
}

interface DrawnReceipt extends DrawnPaper {
  /** Where the margins end. */
  marginLines: { x1: number; y1: number; x2: number; y2: number }[];
  /** One for each character of a line; none when they would be too narrow to see. */
  characters: Box[];
}

const USUAL_WIDTH = 80;
const A4_WIDTH = 210;
const PER_MM = 3.2;

/** Places the paper with its side margins in a square of `size`. */
export function drawThumb(paper: Partial<Paper>, size: number): DrawnPaper & { bands: Box[] } {
  const { widthMm: givenWidth, lengthMm, marginLeftMm, marginRightMm } = lengthsOf(paper);
  const widthMm = givenWidth || USUAL_WIDTH;
  const isRoll = lengthMm === 0;
  const most = size - 2;

  let width = 16 + (0.86 * size - 16) * Math.min(1, widthMm / A4_WIDTH);
  let height = isRoll ? most : (width * lengthMm) / widthMm;
  if (height > most) {
    height = most;
    width = (height * widthMm) / lengthMm;
  }
  height = Math.max(12, height);

  const sheet = { x: (size - width) / 2, y: (size - height) / 2, width, height };
  const [left, right] = [marginLeftMm, marginRightMm].map((margin) => (margin * width) / widthMm) as [
    number,
    number,
  ];
  const band = { y: sheet.y + 0.5, height: height - 5 };
  const room = Math.max(2, width - left - right);
  const bars = [0.9, 0.65, 0.8, 0.5].map((share, line) => ({
    x: sheet.x + left + 2,
    y: sheet.y + 6 + line * 7,
    width: Math.max(2, (room - 4) * share),
    height: 3,
  }));
  return {
    sheet,
    isRoll,
    bars: bars.filter(isOn(sheet)),
    bands: [
      { ...band, x: sheet.x + 0.5, width: left },
      { ...band, x: sheet.x + width - 0.5 - right, width: right },
    ].filter((margin) => margin.width > 0.5),
  };
}

/** Places the parts of a drawn receipt; null while the paper has no width. */
export function drawReceipt(
  paper: Partial<Paper>,
  characters: number,
  space: Pick<Box, 'width' | 'height'>,
): DrawnReceipt | null {
  const { widthMm, lengthMm, ...margins } = lengthsOf(paper);
  if (widthMm === 0) return null;

  const isRoll = lengthMm === 0;
  const scale = Math.min(PER_MM, Math.max(80, space.width - 32) / widthMm);
  const width = widthMm * scale;
  const most = space.height - 24;
  const height = isRoll ? most : Math.min(most, lengthMm * scale);
  const sheet = { x: (space.width - width) / 2, y: 12, width, height };

  const left = margins.marginLeftMm * scale;
  const right = margins.marginRightMm * scale;
  const top = margins.marginTopMm * scale;
  const bottom = isRoll ? 0 : margins.marginBottomMm * scale;
  const end = { x: sheet.x + width, y: sheet.y + height };
  const upright = (x: number) => ({ x1: x, y1: sheet.y, x2: x, y2: end.y - 6 });
  const level = (y: number) => ({ x1: sheet.x, y1: y, x2: end.x, y2: y });

  const text = {
    x: sheet.x + left,
    y: sheet.y + Math.max(top, 6) + 6,
    width: Math.max(4, width - left - right),
  };
  const bar = (y: number, share: number, isCentred = false) => ({
    x: text.x + (isCentred ? (text.width * (1 - share)) / 2 : 0),
    y: text.y + y,
    width: text.width * share,
    height: 6,
  });
  const perLine = Math.max(0, Math.round(characters) || 0);
  const step = text.width / perLine;

  return {
    sheet,
    isRoll,
    marginLines: [
      ...(left > 0 ? [upright(text.x)] : []),
      ...(right > 0 ? [upright(end.x - right)] : []),
      ...(top > 0 ? [level(sheet.y + top)] : []),
      ...(bottom > 0 ? [level(end.y - bottom)] : []),
    ],
    bars: [bar(0, 0.55, true), bar(12, 0.85), bar(24, 0.7), bar(58, 0.9), bar(70, 0.6)].filter(isOn(sheet)),
    characters: Array.from({ length: step >= 1.2 ? perLine : 0 }, (_, position) => ({
      x: text.x + position * step + 0.3,
      y: text.y + 40,
      width: Math.max(0.6, step - 0.6),
      height: 8,
    })).filter(isOn(sheet)),
  };
}

/** What is no length yet, because it is still being typed, counts as 0. */
function lengthsOf(paper: Partial<Paper>): Paper {
  const read = (mm: unknown) => (Number.isFinite(Number(mm)) ? Math.max(0, Number(mm)) : 0);
  return {
    widthMm: read(paper.widthMm),
    lengthMm: read(paper.lengthMm),
    marginTopMm: read(paper.marginTopMm),
    marginBottomMm: read(paper.marginBottomMm),
    marginLeftMm: read(paper.marginLeftMm),
    marginRightMm: read(paper.marginRightMm),
  };
}

/** A short sheet has no room for all the lines. */
function isOn({ y, height }: Box) {
  return (line: Box) => line.y + line.height < y + height;
}
