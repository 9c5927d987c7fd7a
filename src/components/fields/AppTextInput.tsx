import {
  useEffect,
  useEffectEvent,
  useId,
  useImperativeHandle,
  useRef,
  useState,
  type ReactNode,
} from 'react';
import {
  Animated,
  Easing,
  StyleSheet,
  View,
  type StyleProp,
  type TextInput,
  type ViewStyle,
} from 'react-native';

import { messageText, type Message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { describedError } from '@/platform/controls';
import { timing } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { FieldMessage } from './FieldMessage';
import { isLongLabel } from './FloatingLabel';
import { BesideInput, OutlinedInput, useFocused, type OutlinedInputProps } from './OutlinedInput';
import { AppIconButton } from '../buttons/AppIconButton';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useRevealWhileTyping } from '../layout/useReveal';
import { useBillingPath } from '../motion/BillingPath';
import { useReducedMotion } from '../motion/useMotion';

interface FieldAction {
  icon: string;
  onPress: () => void;
  accessibilityLabel: string;
}

export interface AppTextInputProps extends Omit<OutlinedInputProps, 'isInvalid' | 'start' | 'end'> {
  error?: Message;
  /** Shown under the field while there is no error. */
  helper?: string;
  /** Before what is typed, as "₹". */
  prefix?: string;
  /** After what is typed, as "%" or a unit. */
  suffix?: string;
  leftIcon?: string;
  rightIcon?: FieldAction;
  /** Takes the place of what the field would show at its start. */
  left?: ReactNode;
  /** Takes the place of what the field would show at its end; null shows nothing. */
  right?: ReactNode;
  /** A password, hidden until the user asks to see it. */
  revealable?: boolean;
  shakeOnError?: boolean;
  /** The most letters of a code that has no blanks: those in a pasted "411 038" take no place. */
  codeLength?: number;
  style?: StyleProp<ViewStyle>;
}

/** The text field of every form; what it doesn't name itself goes to the platform's input. */
export function AppTextInput({
  error,
  helper,
  prefix,
  suffix,
  leftIcon,
  rightIcon,
  left,
  right,
  revealable = false,
  shakeOnError = true,
  secureTextEntry,
  testID,
  style,
  codeLength,
  onChangeText,
  onFocus,
  onBlur,
  ref,
  ...input
}: AppTextInputProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const messageId = useId();
  const frame = useRef<View>(null);
  const platformInput = useRef<TextInput>(null);
  const [isFocused, focusHandlers] = useFocused({ onFocus, onBlur });
  const [isHidden, setIsHidden] = useState(true);
  const errorText = messageText(error, t);
  const offset = useErrorShake(errorText, shakeOnError);
  useRevealWhileTyping(frame, isFocused, errorText);
  useImperativeHandle(ref, () => platformInput.current as TextInput);

  const beside = (style: ViewStyle, content: ReactNode) => (
    <BesideInput input={platformInput} style={style}>
      {content}
    </BesideInput>
  );
  const affix = (text: string) => (
    <Text variant="bodyLarge" style={{ color: colors.onSurfaceVariant }}>
      {text}
    </Text>
  );

  function start(): ReactNode {
    if (left) return left;
    if (prefix) return beside(styles.prefix, affix(prefix));
    return leftIcon && beside(styles.icon, <SilentIcon icon={leftIcon} />);
  }

  /** The label then has the whole line, also the place of a unit. */
  function isLabelAtRest(): boolean {
    const isEmpty = !isFocused && !input.value && !start();
    return isEmpty && Boolean(input.label) && !isLongLabel(input.label, false);
  }

  function end(): ReactNode {
    if (right !== undefined) return right;
    if (revealable) {
      return (
        <AppIconButton
          icon={isHidden ? 'eye-outline' : 'eye-off-outline'}
          accessibilityLabel={t(isHidden ? 'common.form.showPassword' : 'common.form.hidePassword')}
          onPress={() => setIsHidden(!isHidden)}
        />
      );
    }
    if (rightIcon) return <AppIconButton {...rightIcon} />;
    if (suffix && !isLabelAtRest()) return beside(styles.suffix, affix(suffix));
    return errorText && beside(styles.icon, <SilentIcon icon="alert-circle-outline" color={colors.error} />);
  }

  return (
    <View ref={frame} collapsable={false} style={style}>
      <Animated.View style={{ transform: [{ translateX: offset }] }}>
        <OutlinedInput
          {...describedError(errorText, messageId)}
          isInvalid={Boolean(errorText)}
          secureTextEntry={revealable ? isHidden : secureTextEntry}
          start={start()}
          end={end()}
          testID={testID}
          onChangeText={codeLength ? (typed) => onChangeText?.(codeIn(typed, codeLength)) : onChangeText}
          {...input}
          ref={platformInput}
          {...focusHandlers}
        />
      </Animated.View>
      <FieldMessage id={messageId} error={errorText} helper={helper} testID={testID} />
    </View>
  );
}

function codeIn(typed: string, length: number): string {
  return typed.replace(/\s/g, '').slice(0, length);
}

const OFFSETS = [-6, 6, -4, 4, 0];
const STEP_MS = 48;

/** The sideways offset of a field, which shakes when an error appears, not when its words change. */
function useErrorShake(error: string | null, isWanted: boolean): Animated.Value {
  const reduced = useReducedMotion();
  const isBilling = useBillingPath();
  const [offset] = useState(() => new Animated.Value(0));
  const hadError = useRef(Boolean(error));
  const canShake = useEffectEvent(() => isWanted && !reduced && !isBilling);

  useEffect(() => {
    const isNew = Boolean(error) && !hadError.current;
    hadError.current = Boolean(error);
    if (!isNew || !canShake()) return;

    const shake = Animated.sequence(
      OFFSETS.map((x) => timing(offset, x, { duration: STEP_MS, easing: Easing.linear })),
    );
    shake.start();
    return () => {
      shake.stop();
      offset.setValue(0);
    };
  }, [error, offset]);

  return offset;
}

const styles = StyleSheet.create({
  /** As wide as the icon buttons that other fields have here. */
  icon: { width: 48, alignItems: 'center' },
  prefix: { paddingLeft: spacing.lg, paddingRight: spacing.sm },
  suffix: { paddingLeft: spacing.sm, paddingRight: spacing.lg },
});
