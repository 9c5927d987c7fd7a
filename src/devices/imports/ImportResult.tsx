import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { useReveal } from '@/components/layout/useReveal';
import { localizeError, localizeValidation } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ImportColumn } from './ColumnField';
import type { BuiltCsv } from './columnMapping';
import { groupProblems, namedLines, type ImportProblem, type ProblemGroup } from './importProblem';
import type { CsvImport, RowAnswer } from './useCsvImport';

export interface Answer {
  /** With any of these nothing was saved. */
  errors: readonly ImportProblem[];
  warnings?: readonly ImportProblem[];
}

interface ImportResultProps extends Pick<
  ImportProblemsProps,
  'lines' | 'columnName' | 'rowName' | 'answerTo'
> {
  /** Null while there is none about what is on screen. */
  answer: Answer | null;
  title: string;
  /** What the list brings, said when nothing is wrong with it. */
  summary?: string;
  /** Stands above the errors. */
  nothingSaved: string;
  /** Says it all in place of the card. */
  instead?: ReactNode;
  children?: ReactNode;
}

/** What the server says of the list on screen: what is wrong with it, or what it brings. */
export function ImportResult({
  answer,
  title,
  summary,
  nothingSaved,
  answerTo,
  instead,
  children,
  ...places
}: ImportResultProps) {
  const card = useRef<View>(null);
  const shown = useRef<Answer>(null);
  const reveal = useReveal();

  // An answer that is only back, because a change was taken back, doesn't move the screen under the user's hands.
  const showNew = useEffectEvent(() => {
    if (!answer || answer === shown.current) return;
    shown.current = answer;
    reveal(card.current);
  });
  useEffect(() => showNew(), [answer]);

  if (!answer) return null;
  const { errors, warnings = [] } = answer;
  const isRefused = errors.length > 0;
  return (
    <View ref={card} collapsable={false} aria-live="polite">
      {instead || (
        <AppCard
          icon={isRefused ? 'alert-circle-outline' : 'check-circle-outline'}
          iconTone={isRefused ? 'rose' : 'green'}
          title={title}
          testID="import-preview"
        >
          {(isRefused || summary) && <Text variant="bodyMedium">{isRefused ? nothingSaved : summary}</Text>}
          {isRefused && <ImportProblems items={errors} answerTo={answerTo} {...places} />}
          {warnings.length > 0 && (
            <ImportProblems
              items={warnings}
              {...places}
              tone="warning"
              prefix="import-warning"
              testID="import-warnings"
            />
          )}
          {children}
        </AppCard>
      )}
    </View>
  );
}

interface ImportProblemsProps {
  items: readonly ImportProblem[];
  /** Of the file that was sent. */
  lines: BuiltCsv['lines'];
  /** What the user knows a column as. */
  columnName: (key: string) => string;
  /** What the row is about, by its line in the file that was sent. */
  rowName?: (line: number) => string;
  /** Lets the user put it right without another file. */
  answerTo?: (group: ProblemGroup) => ReactNode;
  tone?: 'error' | 'warning';
  /** Begins the test identifier of each message. */
  prefix?: string;
  testID?: string;
}

/** The problems of an import, each once for all its places in the user's own file. */
export function ImportProblems({
  items,
  lines,
  columnName,
  rowName = () => '',
  answerTo,
  tone = 'error',
  prefix = 'import-error',
  testID = 'import-errors',
}: ImportProblemsProps) {
  const t = useT();
  const { colors } = useAppTheme();

  const lineOf = (line: number) => t('imports.problems.line', { line: lines[line] ?? line });

  function place({ problem: { column }, lines: [first, ...others] }: ProblemGroup): string {
    const many = others.length > 0 && t('imports.problems.lines', { count: others.length + 1 });
    const where = many || (first ? lineOf(first) : t('imports.problems.file'));
    return column ? `${where} · ${columnName(column)}` : where;
  }

  function rowsOf({ problem, lines: all }: ProblemGroup): string[] {
    const [first] = all;
    if (!first) return [];
    if (all.length === 1) return [rowName(first)].filter((name) => name && !problem.message.includes(name));
    const named = namedLines(all);
    const rows = named.map((line) => [lineOf(line), rowName(line)].filter(Boolean).join(' · '));
    const left = all.length - named.length;
    return left > 0 ? [...rows, t('imports.problems.more', { count: left })] : rows;
  }

  return (
    <View style={styles.list} testID={testID}>
      {groupProblems(items).map((group, index) => (
        <View key={`${group.problem.column} ${group.problem.message}`}>
          <Text variant="labelLarge" style={{ color: colors[tone] }}>
            {place(group)}
          </Text>
          <Text variant="bodyMedium" testID={`${prefix}-${index}`}>
            {wordingOf(group.problem)}
          </Text>
          {rowsOf(group).map((row) => (
            <Text key={row} variant="bodySmall" numberOfLines={1} style={{ color: colors.onSurfaceVariant }}>
              {row}
            </Text>
          ))}
          {answerTo?.(group)}
        </View>
      ))}
    </View>
  );
}

/** The place stands above it; the server counts the lines of what it was sent, not those of the user's file. */
function wordingOf({ code, message }: ImportProblem): string {
  const wording = localizeValidation(localizeError(code, message));
  return wording.replace(/^(?:Line|लाइन) \d+: (.)/, (_, first: string) => first.toUpperCase());
}

/** An answer that only this import knows. */
export interface WayOut {
  label: string;
  choose: () => void;
  /** What the first row then says, when it changes rows. */
  answer?: string;
}

interface ProblemAnswerProps {
  group: ProblemGroup;
  /** Those of the import; the first says what a row is about. */
  fields: readonly ImportColumn[];
  list: CsvImport;
  wayOut?: WayOut;
}

/** Puts right what is wrong with some rows, so that nobody has to go back to the old computer for them. */
export function ProblemAnswer({ group, fields, list, wayOut }: ProblemAnswerProps) {
  const t = useT();
  const [isTyping, setIsTyping] = useState(false);
  const { problem, lines } = group;
  // Two records that are taken for one need names of their own.
  const isTaken = problem.code === 'duplicate';
  const field = isTaken ? fields[0] : fields.find(({ column }) => column === problem.column);
  const [first] = lines;
  if (!field || !first) return null;

  const { column, label, values = [], fixable, required, isNeeded, keyboardType } = field;
  const count = lines.length;
  const answer = list.answerOf(first, column);
  const canType = values.length === 0 && (fixable || count === 1);
  const choices: { key: string; label: string; answer: RowAnswer }[] = [
    { key: 'file', label: t('imports.answer.inFile'), answer: undefined },
    ...(wayOut ? [{ key: 'other', label: wayOut.label, answer: wayOut.answer }] : []),
    ...values.map((value) => ({ key: value, label: value, answer: value })),
    ...(canType
      ? [
          {
            key: 'type',
            label: t('imports.answer.type'),
            answer: count > 1 ? '' : list.cellOf(first, column),
          },
        ]
      : []),
    ...((isNeeded ?? required) ? [] : [{ key: 'empty', label: t('imports.answer.leaveEmpty'), answer: '' }]),
    { key: 'out', label: t('imports.answer.leaveOut', { count }), answer: false },
  ];
  const chosen = choices.find((choice) => choice.answer === answer)?.key ?? 'type';

  const choose = (key: string) => {
    setIsTyping(key === 'type');
    if (key === 'other') return wayOut?.choose();
    list.setAnswer(lines, column, choices.find((choice) => choice.key === key)?.answer);
  };

  return (
    <View style={styles.fields}>
      <SelectField
        label={t('imports.answer.label', { count })}
        value={isTyping ? 'type' : chosen}
        options={choices.map((choice) => ({ value: choice.key, label: choice.label }))}
        onChange={choose}
        testID={`import-answer-${problem.column}`}
      />
      {(isTyping || chosen === 'type') && (
        <AppTextInput
          label={label}
          value={answer || ''}
          keyboardType={keyboardType}
          onChangeText={(typed) => list.setAnswer(lines, column, typed)}
          testID={`import-answer-${problem.column}-typed`}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: spacing.lg },
  fields: { gap: spacing.md, paddingTop: spacing.sm },
});
