import { useDeferredValue, useEffect, useId, useRef, type Ref } from 'react';
import { StyleSheet, View, type StyleProp, type TextInput, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { describedError, REPLACED_BY_TYPING } from '@/platform/controls';
import { awaitNextPress } from '@/platform/strayPresses';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { FieldMessage, GroupLabel } from './FieldMessage';
import { OutlinedInput, useFocused, type OutlinedInputProps } from './OutlinedInput';
import { AppIconButton } from '../buttons/AppIconButton';
import { Text } from '../display/Text';
import { useResponsive } from '../layout/useResponsive';
import { useRevealWhileTyping } from '../layout/useReveal';

interface StepOptions {
  step?: number;
  min?: number;
  max?: number;
}

interface NumberStepperProps extends StepOptions, Omit<OutlinedInputProps, 'isInvalid' | 'start' | 'end'> {
  /** Asks for the keypad with a point. */
  decimal?: boolean;
  /** What is counted, after the buttons. */
  unit?: string;
  error?: string | null;
  /** Shown under the row while there is no error. */
  helper?: string;
  /** Shares its row with another control: there is less room around the number, not around the buttons. */
  tight?: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<TextInput>;
}

const WIDTH = 72;
const TIGHT = 56;
const BUTTON = 48;
/** The width for text enlarged to `LARGE_TEXT` and beyond. */
const WIDE = 96;
const LARGE_TEXT = 1.3;
/** More than seven digits were never counted: the server refuses them, too. */
const TOO_MANY_DIGITS = /\d{8}/;
/** The server keeps quantities to three decimals. */
const DECIMALS = 3;

/** The number that one press of minus (-1) or plus (+1) leads to; what is no number counts as the least one. */
export function stepValue(
  value: string | number | null | undefined,
  direction: 1 | -1,
  { step = 1, min = 0, max = Infinity }: StepOptions = {},
): number {
  const next = (numberIn(value) ?? min) + direction * step;
  return Math.min(max, Math.max(min, Number(next.toFixed(DECIMALS))));
}

function numberIn(value: string | number | null | undefined): number | null {
  const text = String(value ?? '').trim();
  return text !== '' && Number.isFinite(Number(text)) ? Number(text) : null;
}

/** A quantity that mostly changes by small steps. Its value stays the text that was typed. */
export function NumberStepper({
  value,
  onChangeText,
  step = 1,
  min = 0,
  max,
  decimal = false,
  label,
  accessibilityLabel,
  unit,
  error,
  helper,
  disabled = false,
  tight = false,
  testID,
  style,
  ...input
}: NumberStepperProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { fontScale } = useResponsive();
  const messageId = useId();
  const frame = useRef<View>(null);
  const [isFocused, focusHandlers] = useFocused({ ...REPLACED_BY_TYPING, ...input });
  useRevealWhileTyping(frame, isFocused, error ?? null);
  const usualWidth = tight ? TIGHT : WIDTH;
  const name = accessibilityLabel ?? label;
  // The buttons follow as soon as the typed digit is on screen.
  const typed = useDeferredValue(numberIn(value));
  const isLeast = typed === null ? Number.isFinite(min) : typed <= min;
  const isMost = typed !== null && max !== undefined && typed >= max;

  // The buttons ask for the value when they are pressed, so that typing doesn't draw them again.
  const latest = useRef(value);
  useEffect(() => {
    latest.current = value;
  }, [value]);
  const move = (direction: 1 | -1) => {
    awaitNextPress();
    onChangeText?.(String(stepValue(latest.current, direction, { step, min, max })));
  };

  return (
    <View ref={frame} collapsable={false} style={style}>
      <View style={styles.stack}>
        <GroupLabel>{label}</GroupLabel>
        <View style={[styles.row, tight && styles.tightRow]}>
          <AppIconButton
            icon="minus"
            variant="tonal"
            accessibilityLabel={t('common.form.decrease', { name })}
            disabled={disabled || isLeast}
            onPress={() => move(-1)}
          />
          <View style={[styles.field, { width: fontScale >= LARGE_TEXT ? WIDE : usualWidth }]}>
            <OutlinedInput
              dense
              {...REPLACED_BY_TYPING}
              value={value}
              onChangeText={(text) => TOO_MANY_DIGITS.test(text) || onChangeText?.(text)}
              disabled={disabled}
              isInvalid={Boolean(error)}
              keyboardType={decimal ? 'decimal-pad' : 'number-pad'}
              accessibilityLabel={name}
              {...describedError(error || null, messageId)}
              textStyle={[styles.number, tight && styles.tightNumber]}
              testID={testID}
              {...input}
              {...focusHandlers}
            />
          </View>
          <AppIconButton
            icon="plus"
            variant="tonal"
            accessibilityLabel={t('common.form.increase', { name })}
            disabled={disabled || isMost}
            onPress={() => move(1)}
          />
          {unit && (
            <Text variant="bodyLarge" style={{ color: colors.onSurfaceVariant }}>
              {unit}
            </Text>
          )}
        </View>
      </View>
      <View style={tight && styles.tightMessage}>
        <FieldMessage id={messageId} error={error} helper={helper} inset={false} testID={testID} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  stack: { gap: spacing.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  /** The message wraps, and leaves the row above it as wide as it is. */
  tightMessage: { width: TIGHT + 2 * (BUTTON + spacing.xs) },
  tightRow: { gap: spacing.xs },
  field: { flexShrink: 1 },
  /** Four digits are whole on the narrowest phone. */
  tightNumber: { paddingHorizontal: 0, letterSpacing: 0 },
  number: { paddingHorizontal: spacing.sm, textAlign: 'center', fontVariant: ['tabular-nums'] },
});
