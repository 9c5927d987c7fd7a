/*
 * A search bar whose text belongs to the caller: it shows `value` and reports edits through
 * `onChangeText`, and filters nothing itself. The one thing it keeps is whether it has the focus,
 * which decides the colour and breadth of its outline.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Searchbar } from 'react-native-paper';

import { useT } from '@/i18n/useLanguage';
import { radius } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface OptionSearchProps {
  value: string;
  onChangeText: (query: string) => void;
  placeholder: string;
  testID?: string;
}

/** Searches a long list of options. */
export function OptionSearch({ value, onChangeText, placeholder, testID }: OptionSearchProps) {
  const t = useT();
  const { colors, dark } = useAppTheme();
  const [isFocused, setIsFocused] = useState(false);
  return (
    <Searchbar
      value={value}
      onChangeText={onChangeText}
      placeholder={placeholder}
      accessibilityLabel={placeholder}
      clearAccessibilityLabel={t('common.search.clear')}
      onFocus={() => setIsFocused(true)}
      onBlur={() => setIsFocused(false)}
      testID={testID}
      style={[
        styles.bar,
        {
          backgroundColor: dark ? colors.surfaceContainerHigh : colors.surfaceContainer,
          borderColor: isFocused ? colors.primary : colors.outline,
        },
        isFocused && styles.focused,
      ]}
    />
  );
}

/**
 * `focused` stands after `bar` in the style list, so its width of 2 replaces the 1. In the other
 * order the focus would show by colour alone.
 */
const styles = StyleSheet.create({
  bar: { borderWidth: 1, borderRadius: radius.control },
  focused: { borderWidth: 2 },
});
