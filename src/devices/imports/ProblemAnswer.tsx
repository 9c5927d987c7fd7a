import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import type { ImportColumn } from './ColumnField';
import type { ProblemGroup } from './importProblem';
import type { CsvImport, RowAnswer } from './useCsvImport';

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
  fields: { gap: spacing.md, paddingTop: spacing.sm },
});
