import { memo, startTransition, useEffect, useRef, useState, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { useStore } from '@/data/useStore';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { drawnInSight } from '@/platform/browserStyles';
import { whenDrawn } from '@/platform/whenDrawn';
import { spacing } from '@/theme/tokens';

import type { FormLine, FormLines as Lines, LineField, LineProblems, TextName } from './useFormLines';
import { useSnackbar } from '../feedback/useSnackbar';
import { FieldMessage } from '../fields/FieldMessage';
import { scrollToTop } from '../layout/useReveal';
import { useScreenLayout } from '../layout/useScreenLayout';
import { FadeInView } from '../motion/FadeInView';
import { useReducedMotion } from '../motion/useMotion';
import { useLayoutChange } from '../motion/useMovingValue';

/** What a line needs to draw itself. */
export interface LineTools<Line extends FormLine> {
  line: Line;
  /** Counted from 1. */
  position: number;
  isOnly: boolean;
  isFolded: boolean;
  problems: LineProblems;
  /** Ties a text field to one of the line's texts, its problem included; the keyboard's own key leads on to `next`. */
  field: (name: TextName<Line>, next?: TextName<Line>) => LineField;
  change: (changes: Partial<Line>) => void;
  remove: () => void;
  fold: (isFolded: boolean) => void;
}

interface FormLinesProps<Line extends FormLine> {
  lines: Lines<Line>;
  /** Said when a line has been removed, beside the way back. Not needed where lines stay. */
  removedText?: (line: Line, position: number) => string;
  /** Draws one line, as a rule a card. */
  children: (tools: LineTools<Line>) => ReactElement;
}

/** A line is high and full of fields: so many are there at once, the others follow while nobody waits for them. */
const AT_ONCE = 5;
const AT_A_TIME = 2;

/** Draws the lines of a form. Only the field that is typed into is drawn again. */
export function FormLines<Line extends FormLine>({ lines, ...line }: FormLinesProps<Line>) {
  const keys = useStore(lines, (state) => state.lines.map(({ key }) => key));
  const [count, setCount] = useState(AT_ONCE);
  useLayoutChange(keys);

  useEffect(() => {
    if (count < keys.length) startTransition(() => setCount(count + AT_A_TIME));
  }, [count, keys.length]);

  return (
    <View style={styles.lines}>
      {keys.slice(0, count).map((key, index) => (
        <OneLine
          key={key}
          lineKey={key}
          position={index + 1}
          isOnly={keys.length === 1}
          lines={lines}
          {...line}
        />
      ))}
    </View>
  );
}

interface OneLineProps<Line extends FormLine> extends FormLinesProps<Line> {
  lineKey: string;
  position: number;
  isOnly: boolean;
}

const OneLine = memo(DrawnLine) as typeof DrawnLine;

/** Always the same one: what shows a line's problems isn't drawn again while it has none. */
const NO_PROBLEMS: LineProblems = {};

function DrawnLine<Line extends FormLine>({
  lineKey,
  position,
  isOnly,
  lines,
  removedText,
  children,
}: OneLineProps<Line>) {
  const t = useT();
  const { show } = useSnackbar();
  const { scrollRef } = useScreenLayout();
  const reduced = useReducedMotion();
  const frame = useRef<View>(null);
  const { line, problems, isFolded, wanted } = useStore(lines, (state) => ({
    line: state.lines.find(({ key }) => key === lineKey),
    problems: state.problems[lineKey] ?? NO_PROBLEMS,
    isFolded: state.folded.includes(lineKey),
    wanted: state.wanted.key === lineKey ? state.wanted : null,
  }));

  // No effect event: in a component under `memo` it keeps the values of the first drawing.
  useEffect(() => {
    if (!wanted) return;
    scrollToTop(scrollRef, frame, !reduced);
    const { field } = wanted;
    return field ? whenDrawn(() => lines.focus(lineKey, field)) : undefined;
  }, [wanted, lines, lineKey, scrollRef, reduced]);

  if (!line) return null;

  // The button asks for the line only when it is pressed, or each typed digit would draw it again.
  function remove() {
    const line = lines.get().lines.find(({ key }) => key === lineKey);
    const undo = lines.remove(lineKey);
    const removed = line && removedText?.(line, position);
    if (removed) show(removed, { actionLabel: t('stock.form.undo'), onAction: undo });
  }

  // What has no field here: the server's complaint, or that a colleague has removed the line.
  const others = Object.keys(problems).filter((name) => !(name in line));
  return (
    <View ref={frame} collapsable={false} style={drawnInSight}>
      <FadeInView enabled={wanted !== null} from={{ translateY: 12 }} style={styles.line}>
        {others.map((name) => (
          <FieldMessage key={name} error={problems[name]} />
        ))}
        {children({
          line,
          position,
          isOnly,
          isFolded,
          problems,
          field: (name, next) => lines.field(line, name, messageText(problems[name], t), next),
          change: (changes) => lines.change(lineKey, changes),
          remove,
          fold: (folded) => lines.fold(lineKey, folded),
        })}
      </FadeInView>
    </View>
  );
}

const styles = StyleSheet.create({
  lines: { gap: spacing.lg },
  line: { gap: spacing.xs },
});
