import { useDeferredValue, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { SeenPlaces } from '@/platform/SeenPlaces';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ChoiceOption, OptionValue } from './choiceOption';
import { OptionRow } from './OptionRow';
import { SearchInput } from './SearchInput';
import { Text } from '../display/Text';

/** A list with more options than this has a search. */
export const MOST_AT_A_GLANCE = 8;

/** Offers to make an option of what was typed. */
export interface OptionCreation {
  label: (name: string) => string;
  /** Offered before anything is typed, where there is nothing to choose from; the name is empty then. */
  firstLabel?: string;
  onPress: (name: string) => void;
}

interface OptionListProps<Value extends OptionValue> {
  label: string;
  options: readonly ChoiceOption<Value>[];
  value?: Value | null;
  onChoose: (value: Value) => void;
  creation?: OptionCreation;
  canSearch: boolean;
  emptyText?: string;
  testID?: string;
}

/** What a select field offers, with a search above it when the list is long. */
export function OptionList<Value extends OptionValue>({
  label,
  options,
  value,
  onChoose,
  creation,
  canSearch,
  emptyText,
  testID,
}: OptionListProps<Value>) {
  const t = useT();
  const { colors } = useAppTheme();
  const list = useRef<View>(null);
  const [typed, setTyped] = useState('');
  // The search field follows the keys at once, the rows as soon as there is time for them.
  const query = useDeferredValue(typed);
  const listed = listedOptions(options, query, value);
  const newName = creation ? newOptionName(options, query) : null;
  const isFirst = options.length === 0 && !query.trim();
  const creationLabel = newName ? creation?.label(newName) : isFirst && creation?.firstLabel;

  return (
    <>
      {canSearch && (
        <SearchInput
          value={typed}
          onChangeText={setTyped}
          placeholder={t('common.search.searchIn', { label: label.toLowerCase() })}
          testID={testID && `${testID}-search`}
        />
      )}
      <View ref={list} role="radiogroup">
        <SeenPlaces of={list} order={listed.map((option) => String(option.value))} />
        {listed.map((option) => (
          <OptionRow
            key={String(option.value)}
            option={option}
            icon={option.icon}
            selected={option.value === value}
            onPress={() => onChoose(option.value)}
            testID={testID && `${testID}-option-${option.value}`}
          />
        ))}
        {creation && creationLabel && (
          <OptionRow
            option={{ value: newName ?? '', label: creationLabel }}
            icon="plus"
            selected={false}
            onPress={() => creation.onPress(newName ?? '')}
            testID={testID && `${testID}-create`}
          />
        )}
        {listed.length === 0 && !creationLabel && (
          <Text variant="bodyMedium" style={[styles.empty, { color: colors.onSurfaceVariant }]}>
            {options.length > 0 ? t('common.form.noMatches') : emptyText || t('common.form.nothingToChoose')}
          </Text>
        )}
      </View>
    </>
  );
}

/** The options to show for what was typed; a long list that nobody searches begins with the chosen one. */
function listedOptions<Value extends OptionValue>(
  options: readonly ChoiceOption<Value>[],
  query: string,
  value?: Value | null,
): readonly ChoiceOption<Value>[] {
  const wanted = query.trim().toLowerCase();
  if (wanted) return options.filter(({ label }) => label.toLowerCase().includes(wanted));
  const chosen = options.find((option) => option.value === value);
  if (!chosen || options.length <= MOST_AT_A_GLANCE) return options;
  return [chosen, ...options.filter((option) => option !== chosen)];
}

/** What was typed, when no option is called that yet. */
function newOptionName(options: readonly ChoiceOption<OptionValue>[], query: string): string | null {
  const name = query.trim();
  const isKnown = options.some(({ label }) => label.toLowerCase() === name.toLowerCase());
  return isKnown ? null : name || null;
}

const styles = StyleSheet.create({
  empty: { paddingVertical: spacing.md },
});
