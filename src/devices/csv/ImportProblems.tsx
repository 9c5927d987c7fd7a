import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { localizeError, localizeValidation } from '@/i18n/localizeError';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { BuiltCsv } from './buildCsv';

/** What the server finds wrong with an import. */
export interface ImportProblem {
  /** In the file that was sent, whose header is line 1; 0 for the file as a whole. */
  line?: number | null;
  /** The column's key in the import. */
  column?: string | null;
  /** What the server calls it. */
  code?: string;
  message: string;
}

interface ImportProblemsProps {
  items: readonly ImportProblem[];
  /** Of the file that was sent. */
  lines: BuiltCsv['lines'];
  /** What the user knows a column as. */
  columnName: (key: string) => string;
  tone?: 'error' | 'warning';
  /** Begins the test identifier of each message. */
  prefix?: string;
  testID?: string;
}

/** The problems of an import, each at its place in the user's own file. */
export function ImportProblems({
  items,
  lines,
  columnName,
  tone = 'error',
  prefix = 'import-error',
  testID = 'import-errors',
}: ImportProblemsProps) {
  const t = useT();
  const { colors } = useAppTheme();

  function place({ line, column }: ImportProblem): string {
    const where =
      line && line > 0
        ? t('imports.problems.line', { line: lines[line] ?? line })
        : t('imports.problems.file');
    return column ? `${where} · ${columnName(column)}` : where;
  }

  return (
    <View style={styles.list} testID={testID}>
      {items.map((problem, index) => (
        <View key={index}>
          <Text variant="labelLarge" style={{ color: colors[tone] }}>
            {place(problem)}
          </Text>
          <Text variant="bodyMedium" testID={`${prefix}-${index}`}>
            {wordingOf(problem)}
          </Text>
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

const styles = StyleSheet.create({
  list: { gap: spacing.md },
});
