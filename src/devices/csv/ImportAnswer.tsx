import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';

import type { BuiltCsv } from './buildCsv';
import { ImportProblems, type ImportProblem } from './ImportProblems';

interface ImportAnswerProps {
  title: string;
  /** With any of these nothing was saved. */
  errors: readonly ImportProblem[];
  warnings?: readonly ImportProblem[];
  /** Says so above the errors. */
  nothingSaved: string;
  /** What the list brings, said when there are no errors. */
  counts: readonly string[];
  /** Of the file that was sent. */
  lines: BuiltCsv['lines'];
  columnName: (key: string) => string;
}

/** What the server says of the list on screen: what is wrong with it, or what it brings. */
export function ImportAnswer({
  title,
  errors,
  warnings = [],
  nothingSaved,
  counts,
  lines,
  columnName,
}: ImportAnswerProps) {
  const isRefused = errors.length > 0;
  return (
    <AppCard
      icon={isRefused ? 'alert-circle-outline' : 'check-circle-outline'}
      iconTone={isRefused ? 'rose' : 'green'}
      title={title}
      testID="import-preview"
    >
      <Text variant="bodyMedium">{isRefused ? nothingSaved : counts.join(' · ')}</Text>
      {isRefused && <ImportProblems items={errors} lines={lines} columnName={columnName} />}
      {warnings.length > 0 && (
        <ImportProblems
          items={warnings}
          lines={lines}
          columnName={columnName}
          tone="warning"
          prefix="import-warning"
          testID="import-warnings"
        />
      )}
    </AppCard>
  );
}
