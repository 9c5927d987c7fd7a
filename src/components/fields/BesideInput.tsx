import type { ReactNode, RefObject } from 'react';
import { Pressable, StyleSheet, type StyleProp, type TextInput, type ViewStyle } from 'react-native';

interface BesideInputProps {
  input: RefObject<TextInput | null>;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** An icon or unit inside a field's outline: a tap on it means the text. */
export function BesideInput({ input, style, children }: BesideInputProps) {
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      style={[styles.beside, style]}
      onPress={() => input.current?.focus()}
    >
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  beside: { alignSelf: 'stretch', justifyContent: 'center' },
});
