import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { localizeError, localizeValidation } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { BuiltCsv } from './columnMapping';
import { groupProblems, type ImportProblem, type ProblemGroup } from './importProblem';

export interface ImportProblemsProps {
  items: readonly ImportProblem[];
  /** The lines of the user's file, by those of the file that was sent. */
  lines: BuiltCsv['lines'];
  /** What the user knows a column as. */
  columnName: (key: string) => string;
  /** What the row is about, by its line in the file that was sent, and what it says in a column. */
  rowName?: (line: number, column?: string) => string;
  /** Lets the user put it right without another file. */
  answerTo?: (group: ProblemGroup) => ReactNode;
  tone?: 'error' | 'warning';
  /** Begins the test identifier of each message. */
  prefix?: string;
  testID?: string;
}

/** The problems of an import, each once with all its rows in the user's own file. */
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

  function rowsOf({ problem, lines: all, isMixed }: ProblemGroup): string[] {
    const [first] = all;
    if (!first) return [];
    if (all.length === 1) return [rowName(first)].filter((name) => name && !problem.message.includes(name));
    const named = namedLines(all);
    const column = (isMixed && problem.column) || undefined;
    const rows = named.map((line) => [lineOf(line), rowName(line, column)].filter(Boolean).join(' · '));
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

/** Of more rows than this only the first few are named. */
const MOST_NAMED = 8;
const FIRST_FEW = 5;

function namedLines(lines: readonly number[]): readonly number[] {
  return lines.slice(0, lines.length > MOST_NAMED ? FIRST_FEW : MOST_NAMED);
}

const styles = StyleSheet.create({ list: { gap: spacing.lg } });
