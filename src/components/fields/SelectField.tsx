/*
 * Draws a form field as a pressable box, together with a dialog that holds the options. The value
 * belongs to the caller: the state held here is whether the dialog is open, and that one flag
 * drives the border, the chevron and the dialog together. A press on the box opens the dialog; a
 * pick, or the creation of a new option, first closes it and then reaches the caller's handler.
 * When onOpen is given, it takes the place of that whole path.
 */
import { useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import type { Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { ChoiceOption, OptionValue } from './choiceOption';
import { FieldMessage } from './FieldMessage';
import { MOST_AT_A_GLANCE, OptionList, type OptionCreation } from './OptionList';
import { OUTLINE_TOP } from './OutlinedInput';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { TurningChevron } from '../display/TurningChevron';
import { AppDialog } from '../overlays/AppDialog';

interface SelectFieldProps<Value extends OptionValue> {
  label: string;
  value?: Value | null;
  options: readonly ChoiceOption<Value>[];
  onChange: (value: Value) => void;
  error?: Message;
  helper?: string;
  placeholder?: string;
  disabled?: boolean;
  icon?: string;
  onCreate?: OptionCreation;
  /** Said when there is nothing to choose from. */
  emptyText?: string;
  /** Opens a picker of the screen's own in place of the list of options. */
  onOpen?: () => void;
  /** What the value is called, when the options don't hold it. */
  valueLabel?: string;
  /**
   * Handed on unchanged to the box, the message below it and the option list.
   */
  testID?: string;
}

/** Chooses one of many options: a box that shows the choice and opens the list. */
export function SelectField<Value extends OptionValue>({
  label,
  value,
  options,
  onChange,
  error,
  helper,
  placeholder,
  disabled = false,
  icon,
  onCreate,
  emptyText,
  onOpen,
  valueLabel,
  testID,
}: SelectFieldProps<Value>) {
  const t = useT();
  const { colors } = useAppTheme();
  // The dialog gets this as returnFocusRef, so it has to stay on the element that opens the list.
  const box = useRef<View>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Creation turns this on however few options there are. The same flag lets the dialog scroll.
  const canSearch = options.length > MOST_AT_A_GLANCE || Boolean(onCreate);
  // A valueLabel wins over the list, even when an option holds the same value. The test is against
  // null, so 0 and false count as choices. With a null value the label is ignored, no option
  // matches and the placeholder shows.
  const chosen =
    valueLabel && value != null
      ? { value, label: valueLabel }
      : options.find((option) => option.value === value);

  // Runs only when there is no onOpen. With one, isOpen stays false: the dialog doesn't appear,
  // the chevron doesn't turn, and the keyboard is left to the caller.
  const open = () => {
    // The list needs the room that a keyboard takes, which the field before may have left up.
    Keyboard.dismiss();
    setIsOpen(true);
  };
  const close = () => setIsOpen(false);
  // An error thickens the border of a disabled field too, although borderColor then returns the
  // disabled colour.
  const isStrong = Boolean(error) || isOpen;
  const inState = (normal: string) => (disabled ? colors.onSurfaceDisabled : normal);

  // The order of the tests is the rule: disabled goes before error, and error before open.
  function borderColor(): string {
    if (disabled) return colors.outlineVariant;
    if (error) return colors.error;
    return isOpen ? colors.primary : colors.outline;
  }

  return (
    <View>
      <TouchableRipple
        ref={box}
        borderless
        role="button"
        aria-label={`${label}: ${chosen?.label ?? t('common.form.notChosen')}`}
        aria-expanded={isOpen}
        rippleColor={colors.pressedOverlay}
        disabled={disabled}
        onPress={onOpen ?? open}
        style={[
          styles.box,
          isStrong && styles.strongBox,
          { borderColor: borderColor() },
          disabled && { backgroundColor: colors.surfaceContainerHighest },
        ]}
        testID={testID}
      >
        <View style={[styles.content, isStrong && styles.strongContent]}>
          {icon && <SilentIcon icon={icon} color={inState(colors.onSurfaceVariant)} />}
          <View style={styles.texts}>
            <Text
              variant="bodyMedium"
              numberOfLines={2}
              style={{ color: inState(error ? colors.error : colors.onSurfaceVariant) }}
            >
              {label}
            </Text>
            <Text
              variant="bodyLarge"
              numberOfLines={1}
              style={{ color: inState(chosen ? colors.onSurface : colors.onSurfaceVariant) }}
            >
              {chosen?.label ?? placeholder ?? t('common.form.choose')}
            </Text>
          </View>
          {disabled ? (
            <SilentIcon icon="lock-outline" size={16} color={colors.onSurfaceDisabled} />
          ) : (
            <TurningChevron isOpen={isOpen} />
          )}
        </View>
      </TouchableRipple>
      <FieldMessage error={error} helper={helper} testID={testID} />

      <AppDialog
        picker
        scroll={canSearch}
        visible={isOpen}
        title={label}
        cancelLabel={t('common.actions.close')}
        onDismiss={close}
        returnFocusRef={box}
      >
        <OptionList
          label={label}
          options={options}
          value={value}
          canSearch={canSearch}
          emptyText={emptyText}
          onChoose={(picked) => {
            // Closing comes first, so the list is already on its way out whatever onChange does
            // next, such as opening another dialog.
            close();
            onChange(picked);
          }}
          creation={
            onCreate && {
              ...onCreate,
              // Stands after the spread, so that it replaces the caller's onPress and keeps the
              // rest of onCreate.
              onPress: (name) => {
                close();
                onCreate.onPress(name);
              },
            }
          }
          testID={testID}
        />
      </AppDialog>
    </View>
  );
}

/**
 * The margin and the box add up to a height of at least 56: OUTLINE_TOP plus 56 - OUTLINE_TOP.
 * Sideways, a border of 1 with padding lg takes as much room as a border of 2 with lg - 1.
 */
const styles = StyleSheet.create({
  /** Lines up with the outlined inputs beside it. */
  box: {
    marginTop: OUTLINE_TOP,
    minHeight: 56 - OUTLINE_TOP,
    borderWidth: 1,
    borderRadius: radius.control,
    justifyContent: 'center',
  },
  strongBox: { borderWidth: 2 },
  content: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
  },
  /** Gives the thicker border its room, so that nothing moves. */
  strongContent: { paddingHorizontal: spacing.lg - 1 },
  texts: { flex: 1 },
});
