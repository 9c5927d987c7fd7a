import { useState, type ReactNode, type Ref, type RefObject } from 'react';
import {
  Pressable,
  StyleSheet,
  TextInput,
  View,
  type StyleProp,
  type TextInputProps,
  type TextStyle,
  type ViewStyle,
} from 'react-native';

import { asciiDigits } from '@/format/typed';
import { typedLine } from '@/platform/browserStyles';
import { useScansKeptOut } from '@/platform/scansInFields';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { FloatingLabel, isLongLabel } from './FloatingLabel';
import { surfaceColor, useSurface, type Surface } from '../layout/useSurface';

export interface OutlinedInputProps extends Omit<TextInputProps, 'defaultValue' | 'style'> {
  label?: string;
  isInvalid?: boolean;
  disabled?: boolean;
  /** Makes the field lower, for a row of controls. */
  dense?: boolean;
  /** What a scanner types is meant for it. Every other field gives it to the search in sight. */
  takesScans?: boolean;
  /** What the field stands on, where the nearest surface doesn't say it. */
  container?: Surface;
  /** In place of the colour of what the field stands on. */
  background?: string;
  /** Inside the outline, before and after what is typed. */
  start?: ReactNode;
  end?: ReactNode;
  textStyle?: StyleProp<TextStyle>;
  ref?: Ref<TextInput>;
}

/** Space above an outlined box, where its label overlaps the border. */
export const OUTLINE_TOP = 6;

/** The breadth of the outline while the field is in use or in error. */
const OUTLINE = 2;
const HEIGHT = 56;
const DENSE_HEIGHT = 48;

/** The platform's input in an outlined box. It measures nothing, so forms stay quick however long they are. */
export function OutlinedInput({
  label,
  value = '',
  placeholder,
  isInvalid = false,
  disabled = false,
  editable = true,
  dense = false,
  takesScans = false,
  multiline,
  container,
  background: ownBackground,
  start,
  end,
  textStyle,
  onChangeText,
  onSubmitEditing,
  onFocus,
  onBlur,
  ...input
}: OutlinedInputProps) {
  const theme = useAppTheme();
  const { colors } = theme;
  // Android moves typed text that has a line height of its own up and down.
  const { lineHeight, ...face } = theme.fonts.bodyLarge;
  const surface = useSurface();
  // A Hindi keyboard writes "१०", also where only a number makes sense.
  const takeText = isForDigits(input.keyboardType)
    ? (typed: string) => onChangeText?.(asciiDigits(typed))
    : onChangeText;
  const { onBlur: leave, ...typing } = useScansKeptOut(
    { value, onChangeText: takeText, onSubmitEditing, onBlur },
    takesScans,
  );
  const [isFocused, focusHandlers] = useFocused({ onFocus, onBlur: leave });

  const canType = editable && !disabled;
  const isActive = isFocused && canType;
  const isLabelUp = isActive || value !== '' || Boolean(start) || isLongLabel(label, Boolean(end));
  const overhang = label ? OUTLINE_TOP : 0;
  const height = (dense ? DENSE_HEIGHT : HEIGHT) - overhang;
  const background = canType
    ? (ownBackground ?? surfaceColor(theme, container ?? surface))
    : theme.app.surfaces.disabledField.backgroundColor;

  function accent(resting: string): string {
    if (isInvalid) return colors.error;
    return isActive ? colors.primary : resting;
  }
  const contentColor = (typed: string) => (disabled ? colors.onSurfaceDisabled : typed);

  return (
    <View style={[styles.box, { minHeight: height, marginTop: overhang }]}>
      <View
        style={[
          styles.outline,
          {
            backgroundColor: background,
            borderColor: accent(canType ? colors.outline : colors.outlineVariant),
          },
          (isActive || isInvalid) && styles.strongOutline,
        ]}
      />
      <View style={styles.text}>
        {start}
        <View style={styles.room}>
          <TextInput
            accessibilityLabel={label}
            aria-disabled={disabled}
            editable={canType}
            multiline={multiline}
            value={value}
            placeholder={isLabelUp || !label ? placeholder : undefined}
            placeholderTextColor={colors.onSurfaceVariant}
            cursorColor={colors.primary}
            selectionColor={colors.primaryContainer}
            underlineColorAndroid="transparent"
            // Else the phone offers its owner's own name and number for those of a customer.
            autoComplete="off"
            // On its side, a phone would cover the app with a typing page of its own.
            disableFullscreenUI
            // What a browser has in place of `submitBehavior`.
            blurOnSubmit={input.submitBehavior === 'submit' ? false : undefined}
            {...input}
            {...typing}
            {...focusHandlers}
            style={[
              styles.input,
              multiline ? styles.lines : typedLine,
              face,
              { color: contentColor(editable ? colors.onSurface : colors.onSurfaceVariant) },
              multiline && { paddingVertical: (height - lineHeight) / 2 - OUTLINE },
              Boolean(start) && styles.afterStart,
              Boolean(end) && styles.beforeEnd,
              textStyle,
            ]}
          />
        </View>
        {label ? (
          <FloatingLabel
            isUp={isLabelUp}
            color={contentColor(accent(colors.onSurfaceVariant))}
            background={background}
            height={height}
            hasEnd={Boolean(end)}
          >
            {label}
          </FloatingLabel>
        ) : null}
      </View>
      {end}
    </View>
  );
}

function isForDigits(keyboard: TextInputProps['keyboardType'] = 'default'): boolean {
  return !['default', 'email-address'].includes(keyboard);
}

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

type FocusHandlers = Pick<TextInputProps, 'onFocus' | 'onBlur'>;

/** Whether a field has the focus, and the handlers that find it out; they also call the caller's own. */
export function useFocused({ onFocus, onBlur }: FocusHandlers): [boolean, FocusHandlers] {
  const [isFocused, setIsFocused] = useState(false);
  const handlers: FocusHandlers = {
    onFocus: (event) => {
      setIsFocused(true);
      onFocus?.(event);
    },
    onBlur: (event) => {
      setIsFocused(false);
      onBlur?.(event);
    },
  };
  return [isFocused, handlers];
}

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center' },
  outline: {
    ...StyleSheet.absoluteFill,
    borderWidth: 1,
    borderRadius: radius.control,
    pointerEvents: 'none',
  },
  strongOutline: { borderWidth: OUTLINE },
  text: { flex: 1, flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch' },
  /** A browser colours what it fills in by itself; that must leave the outline alone. */
  room: { flex: 1, flexDirection: 'row', alignSelf: 'stretch', margin: OUTLINE },
  input: {
    borderRadius: radius.control - OUTLINE,
    paddingHorizontal: spacing.lg - OUTLINE,
    paddingVertical: 0,
    textAlignVertical: 'center',
    // The box shows the focus, in place of the browser's own ring.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  lines: { flex: 1, minWidth: 0, textAlignVertical: 'top' },
  afterStart: { paddingLeft: 0 },
  beforeEnd: { paddingRight: 0 },
  beside: { alignSelf: 'stretch', justifyContent: 'center' },
});
