import { StyleSheet, View, type KeyboardTypeOptions } from 'react-native';

import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { fileColumn, hasSource, mappedCell, type ColumnSource } from './columnMapping';
import type { CsvRecord } from './csvTable';

/** A column of an import, and what may stand in it. */
export interface ImportColumn {
  /** The column's key. */
  column: string;
  label: string;
  required?: boolean;
  /** Every row needs a value, though the column may be missing in the file. */
  isNeeded?: boolean;
  /** Offers that the import works the values out by itself. */
  deriveLabel?: string;
  /** Offers one value for every row. */
  fixable?: boolean;
  /** The values that every row may have; without them any text will do. */
  values?: readonly string[];
  keyboardType?: KeyboardTypeOptions;
}

interface ColumnFieldProps extends ImportColumn {
  headers: readonly string[];
  rows: readonly CsvRecord[];
  value: ColumnSource | null;
  onChange: (source: ColumnSource | null) => void;
}

/** Lets the user choose where a column of an import takes its values. */
export function ColumnField({
  column,
  label,
  required = false,
  headers,
  rows,
  value: source,
  onChange,
  deriveLabel,
  fixable = false,
  values,
  keyboardType = 'default',
}: ColumnFieldProps) {
  const t = useT();
  const place = fileColumn(source);
  const nameOf = (from: number) => headers[from] || t('imports.column.numbered', { number: from + 1 });
  const choices: { label: string; source: ColumnSource | null }[] = [
    { label: t('imports.column.notInFile'), source: null },
    ...headers.map((_, from) => ({ label: nameOf(from), source: { from } })),
  ];
  if (deriveLabel) choices.push({ label: deriveLabel, source: { derive: true } });
  if (fixable) {
    choices.push({ label: t('imports.column.sameForEveryRow'), source: { value: '', blanksOf: place } });
  }
  const fixedValue = source && 'value' in source ? (source.value ?? '') : null;
  const isUnfilled = required && !hasSource(source);

  function meaning(): string | undefined {
    // The box has room only for the beginning of how a value is worked out.
    if (place === undefined) return choiceOf(source) === 'derive' ? deriveLabel : undefined;
    const sample = firstValue(rows, place);
    if (!sample) return undefined;
    return fixedValue === null
      ? t('imports.column.example', { sample })
      : t('imports.column.fillsBlanks', { column: nameOf(place) });
  }

  return (
    <View style={styles.fields}>
      <SelectField
        label={required ? t('imports.column.required', { label }) : label}
        value={choiceOf(source)}
        options={choices.map((choice) => ({ label: choice.label, value: choiceOf(choice.source) }))}
        onChange={(chosen) =>
          onChange(choices.find((choice) => choiceOf(choice.source) === chosen)?.source ?? null)
        }
        helper={meaning()}
        error={
          isUnfilled && fixedValue === null
            ? t(fixable ? 'imports.column.chooseSource' : 'imports.column.chooseColumn')
            : null
        }
        testID={`import-map-${column}`}
      />
      {fixedValue !== null && (
        <FixedValueField
          label={t('imports.column.forEveryRow', { label })}
          value={fixedValue}
          values={values}
          isUnfilled={isUnfilled}
          keyboardType={keyboardType}
          onChange={(value) => onChange({ value, blanksOf: place })}
          testID={`import-fixed-${column}`}
        />
      )}
    </View>
  );
}

/** A source as the list of choices knows it. */
function choiceOf(source: ColumnSource | null): string {
  if (!source) return 'none';
  if ('from' in source) return `from:${source.from}`;
  return 'derive' in source ? 'derive' : 'fixed';
}

function firstValue(rows: readonly CsvRecord[], from: number): string | undefined {
  const row = rows.find((record) => mappedCell(record, { from }));
  return row && mappedCell(row, { from });
}

interface FixedValueFieldProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** The only values that are allowed. */
  values?: readonly string[];
  isUnfilled: boolean;
  keyboardType: KeyboardTypeOptions;
  testID: string;
}

/** The one value that every row of an import gets. */
function FixedValueField({ values, isUnfilled, keyboardType, onChange, ...field }: FixedValueFieldProps) {
  const t = useT();
  return values ? (
    <SelectField
      {...field}
      options={values.map((value) => ({ value, label: value }))}
      error={isUnfilled ? t('imports.column.chooseValue') : null}
      onChange={onChange}
    />
  ) : (
    <AppTextInput
      {...field}
      keyboardType={keyboardType}
      error={isUnfilled ? t('imports.column.enterValue') : null}
      onChangeText={onChange}
    />
  );
}

const styles = StyleSheet.create({
  fields: { gap: spacing.md },
});
