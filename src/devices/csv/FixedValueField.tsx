/*
 * Draws a list to choose from when `values` is given, and a text input otherwise; both report
 * through the same `onChange`. An empty list still counts as given, so it shows a choice without
 * options.
 */
import type { KeyboardTypeOptions } from 'react-native';

import { AppTextInput } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { useT } from '@/i18n/useLanguage';

interface FixedValueFieldProps {
  label: string;
  value: string;
  onChange: (value: string) => void;
  /** The only values that are allowed. */
  values?: readonly string[];
  /**
   * Set by the caller, not worked out from `value`; it alone decides whether the error text
   * appears.
   */
  isUnfilled: boolean;
  /**
   * Has an effect only on the text input.
   */
  keyboardType: KeyboardTypeOptions;
  testID: string;
}

/** The one value that every row of an import gets. */
export function FixedValueField({
  values,
  isUnfilled,
  keyboardType,
  onChange,
  ...field
}: FixedValueFieldProps) {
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
