/*
 * Shows the input for a new password with a live checklist beneath it. NewPasswordField passes the
 * text and its repetition to PasswordChecklist, which works out length and match anew at each
 * render and hands the results to Requirement rows. No verdict is stored or reported to the
 * parent, so a form has to do its own check before it submits.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from 'react-native-paper';

import { ProgressBar } from '@/charts/ProgressBar';
import { Text } from '@/components/display/Text';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { useRevealWhileTyping } from '@/components/layout/useReveal';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { isLongEnough, MIN_PASSWORD_LENGTH } from './newPassword';

interface NewPasswordFieldProps extends AppTextInputProps {
  /**
   * Required here because the checklist reads its length at each render.
   */
  value: string;
  /**
   * Taken out of the props before the rest is spread, so it reaches the checklist but not the text
   * input.
   */
  repeat: string;
}

/** The new password with what it still lacks; both stay above the keyboard. */
export function NewPasswordField({ value, repeat, ...input }: NewPasswordFieldProps) {
  const t = useT();
  const block = useRef<View>(null);
  // Follows the input's focus to drive the reveal. The two handlers come after the spread, so they
  // replace any onFocus or onBlur that a caller passes.
  const [isFocused, setIsFocused] = useState(false);
  useRevealWhileTyping(block, isFocused, null);

  return (
    <View ref={block} collapsable={false} style={styles.block}>
      <AppTextInput
        {...input}
        label={t('auth.password.new')}
        value={value}
        onFocus={() => setIsFocused(true)}
        onBlur={() => setIsFocused(false)}
      />
      <PasswordChecklist password={value} repeat={repeat} />
    </View>
  );
}

/** Tells while typing what the new password still lacks. */
function PasswordChecklist({ password, repeat }: { password: string; repeat: string }) {
  const t = useT();
  // With a minimum of 10, six characters fill 0.6 of the bar in the warning tone; twelve give 1.2,
  // passed on uncapped, in the success tone. Two empty fields are equal, yet the match stays unmet
  // until something is repeated.
  const isLong = isLongEnough(password);
  return (
    <>
      <ProgressBar
        value={password.length / MIN_PASSWORD_LENGTH}
        tone={isLong ? 'success' : 'warning'}
        accessibilityLabel={t('auth.password.lengthA11y', {
          length: password.length,
          min: MIN_PASSWORD_LENGTH,
        })}
      />
      <Requirement met={isLong} label={t('auth.password.minLength', { min: MIN_PASSWORD_LENGTH })} />
      <Requirement met={repeat !== '' && repeat === password} label={t('auth.password.match')} />
    </>
  );
}

/**
 * The row is one accessible element whose label joins the text with its state, since icon and
 * colour alone would not tell a screen reader whether the rule is met.
 */
function Requirement({ met, label }: { met: boolean; label: string }) {
  const t = useT();
  const { colors } = useAppTheme();
  return (
    <View
      accessible
      aria-label={`${label}: ${t(met ? 'auth.password.done' : 'auth.password.notYet')}`}
      style={styles.requirement}
    >
      <View {...HIDDEN}>
        <Icon
          source={met ? 'check-circle' : 'checkbox-blank-circle-outline'}
          size={20}
          color={met ? colors.success : colors.onSurfaceVariant}
        />
      </View>
      <Text variant="bodyMedium" style={[styles.label, !met && { color: colors.onSurfaceVariant }]}>
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: spacing.sm },
  requirement: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  label: { flexShrink: 1 },
});
