import { useEffect, useEffectEvent, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { useReveal } from '@/components/layout/useReveal';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { ImportColumn } from './ColumnField';
import type { ImportProblem, ProblemGroup } from './importProblem';
import { ImportProblems, type ImportProblemsProps } from './ImportProblems';
import type { CsvImport, RowAnswer } from './useCsvImport';

export interface Answer {
  /** With any of these nothing was saved. */
  errors: readonly ImportProblem[];
  warnings?: readonly ImportProblem[];
}

/** The test identifiers of what all imports have. */
export interface ImportPartIDs {
  /** Begins those of the buttons and messages. */
  prefix: string;
  columns: string;
  answer: string;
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
  partIDs: ImportPartIDs;
  children?: ReactNode;
}

/** A warning that asks something; the others only say what will be done. */
const MAY_BE_LEFT_OUT = 'import.only_name';

/** The server's findings about a list: what is wrong with it, or what it will bring. */
export function ImportResult({
  answer,
  title,
  summary,
  nothingSaved,
  answerTo,
  instead,
  partIDs: { prefix, answer: testID },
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
          testID={testID}
        >
          {isRefused && <Text variant="bodyMedium">{nothingSaved}</Text>}
          {!isRefused && summary && (
            <Text variant="bodyMedium" testID={`${prefix}-counts`}>
              {summary}
            </Text>
          )}
          {isRefused && <ImportProblems items={errors} answerTo={answerTo} {...places} />}
          {warnings.length > 0 && (
            <ImportProblems
              items={warnings}
              answerTo={(group) => group.problem.code === MAY_BE_LEFT_OUT && answerTo?.(group)}
              {...places}
              tone="warning"
              prefix={`${prefix}-warning`}
              testID={`${prefix}-warnings`}
            />
          )}
          {children}
        </AppCard>
      )}
    </View>
  );
}

/** A way to go on that only one kind of import has. */
export interface WayOut {
  label: string;
  choose: () => void;
  /** What the first row then says, when it changes rows. */
  answer?: string;
}

interface ProblemAnswerProps {
  group: ProblemGroup;
  /** The columns of the import; the first says what a row is about. */
  fields: readonly ImportColumn[];
  list: CsvImport;
  waysOut: readonly WayOut[];
}

/**
 * Lets the user correct a problem for all rows that have it, so that nobody has to go back to the old
 * computer.
 */
export function ProblemAnswer({ group, fields, list, waysOut }: ProblemAnswerProps) {
  const t = useT();
  const [isTyping, setIsTyping] = useState(false);
  const { problem, lines, isMixed } = group;
  // Nobody can tell which cell of a torn row belongs where.
  const isTorn = problem.code === 'import.row_torn';
  // Two records that are taken for one need names of their own.
  const isAboutRow = isTorn || problem.code === 'duplicate';
  const field = isAboutRow ? fields[0] : fields.find(({ column }) => column === problem.column);
  const [first] = lines;
  if (!field || !first) return null;

  const { column, label, fixable, required, isNeeded, keyboardType } = field;
  const values = isMixed ? [] : (field.values ?? []);
  const count = lines.length;
  const answer = list.answerOf(first, column);
  const canType = !isTorn && !field.values && !isMixed && (fixable || count === 1);
  const choices: { key: string; label: string; answer: RowAnswer; choose?: () => void }[] = [
    {
      key: 'file',
      label: t(problem.code === MAY_BE_LEFT_OUT ? 'imports.answer.asItStands' : 'imports.answer.inFile'),
      answer: undefined,
    },
    ...waysOut.map((way, place) => ({ key: `other${place || ''}`, answer: undefined, ...way })),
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
    ...(isTorn || (isNeeded ?? required)
      ? []
      : [{ key: 'empty', label: t('imports.answer.leaveEmpty'), answer: '' }]),
    { key: 'out', label: t('imports.answer.leaveOut', { count }), answer: false },
  ];
  const chosen = choices.find((choice) => choice.answer === answer)?.key ?? 'type';

  const choose = (key: string) => {
    setIsTyping(key === 'type');
    const choice = choices.find((one) => one.key === key);
    if (choice?.choose) return choice.choose();
    list.setAnswer(lines, column, choice?.answer);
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

const styles = StyleSheet.create({ fields: { gap: spacing.md, paddingTop: spacing.sm } });
