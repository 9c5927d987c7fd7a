/*
 * Lets signed-in users replace their password, either by choice or because they may not go on
 * without doing so. Typed text lives in one state object that feeds the three fields and the
 * checklist under the new password. Saving checks the input locally first and calls the server
 * only when nothing is wrong. Local faults and the server's refusal are kept apart and merged on
 * each render, which decides whether a message stands under a field or at the top.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View, type ScrollView, type TextInput } from 'react-native';
import { Icon } from 'react-native-paper';

import { ApiError } from '@/api/ApiError';
import { fieldErrors, formMessage } from '@/api/formErrors';
import { ProgressBar } from '@/charts/ProgressBar';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Avatar } from '@/components/display/Avatar';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useRevealWhileTyping } from '@/components/layout/useReveal';
import { HIDDEN } from '@/components/motion/hidden';
import { outcomeOf } from '@/data/outcomeOf';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useAuth } from '../useAuth';
import { faultsOf, isLongEnough, MIN_PASSWORD_LENGTH, NO_PASSWORDS, type Passwords } from './newPassword';

interface ChangePasswordScreenProps {
  /** The user signed in with a temporary password and can't go on without a new one. */
  forced?: boolean;
  /**
   * Runs once the password has been changed, before the confirmation shows; it never runs after a
   * fault or a refusal.
   */
  onDone?: () => void;
}

const MAX_WIDTH = 480;

/** Changes the signed-in user's own password. */
export function ChangePasswordScreen({ forced = false, onDone }: ChangePasswordScreenProps) {
  const t = useT();
  const { changePassword, signOut, user } = useAuth();
  const { show } = useSnackbar();
  const [passwords, setPasswords] = useState(NO_PASSWORDS);
  // Empty until the first attempt to save, so nobody is told off while still typing for the first
  // time.
  const [faults, setFaults] = useState<Partial<ReturnType<typeof faultsOf>>>({});
  // The last failure from the server. It stays until an attempt passes the local checks.
  const [refusal, setRefusal] = useState<Error | null>(null);
  const [busy, setBusy] = useState(false);
  const scrollView = useRef<ScrollView>(null);
  const currentField = useRef<TextInput>(null);
  const nextField = useRef<TextInput>(null);
  const repeatField = useRef<TextInput>(null);

  const submit = async () => {
    // The keyboard's done key in the last field also gets here, so a disabled or loading button
    // alone wouldn't stop a second request.
    if (busy) return;
    const found = faultsOf(passwords);
    setFaults(found);
    // Follows the order of the fields on screen, so focus goes to the topmost wrong one. If the
    // new password and its repetition are both wrong, the new one gets it.
    const firstWrong =
      (found.current && currentField) || (found.next && nextField) || (found.repeat && repeatField);
    if (firstWrong) {
      firstWrong.current?.focus();
      return;
    }
    setBusy(true);
    setRefusal(null);
    const { failure } = await outcomeOf(() => changePassword(passwords.current, passwords.next));
    // Comes before the failure is looked at, so that the form can be used again after a refusal
    // too.
    setBusy(false);
    if (failure) {
      setRefusal(failure);
      return;
    }
    // The caller hears of the success first, then the message is shown. A forced change ends
    // without that message.
    onDone?.();
    if (!forced) show(t('auth.password.changed'), { tone: 'success' });
  };

  // This code is picked out because its text belongs under the current password rather than at the
  // top.
  const isCurrentWrong = refusal instanceof ApiError && refusal.code === 'auth.current_password_incorrect';
  // A local fault wins over the server's message for the same field. Both helpers also run while
  // there is no refusal, so they must accept null. A refusal that fits neither of the first two
  // fields, such as "rate_limited", leaves both empty and therefore shows at the top.
  const errors = {
    current: faults.current ?? (isCurrentWrong ? formMessage(refusal) : undefined),
    next: faults.next ?? fieldErrors(refusal).newPassword,
    repeat: faults.repeat,
  };
  // What all three fields share. The update builds on the latest state, so a change to one field
  // keeps what was typed in the others. Capitalising is off because it would silently alter the
  // first letter of a password.
  const field = (name: keyof Passwords) => ({
    value: passwords[name],
    onChangeText: (text: string) => setPasswords((typed) => ({ ...typed, [name]: text })),
    error: errors[name],
    revealable: true,
    autoCapitalize: 'none' as const,
  });

  // The first two fields use the submit behaviour "submit", which sends the event without blurring
  // the input, so the keyboard stays up while focus moves on. The last field saves instead. The
  // error at the top stays hidden as long as either of the first two fields has a message, so a
  // refusal isn't told twice.
  return (
    <ScreenContainer
      testID="change-password-screen"
      maxWidth={MAX_WIDTH}
      scrollRef={scrollView}
      footer={
        <StickyActionBar>
          {forced && (
            <AppButton
              title={t('auth.password.signOut')}
              variant="text"
              disabled={busy}
              onPress={() => void signOut()}
            />
          )}
          <AppButton
            title={t('auth.password.save')}
            large
            fullWidth
            loading={busy}
            onPress={() => void submit()}
            testID="change-password-submit"
          />
        </StickyActionBar>
      }
    >
      {forced && <WelcomeCard name={user?.displayName || user?.username} />}
      <FormError
        message={errors.current || errors.next ? null : formMessage(refusal)}
        scrollRef={scrollView}
        testID="change-password-error"
      />
      <AppCard
        icon="form-textbox-password"
        iconTone="slate"
        title={forced ? t('auth.password.chooseOwn') : undefined}
        subtitle={t('auth.password.onlyYou')}
      >
        <View style={styles.fields}>
          <AppTextInput
            {...field('current')}
            ref={currentField}
            label={t('auth.password.current')}
            autoComplete="current-password"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => nextField.current?.focus()}
            testID="current-password"
          />
          <NewPasswordField
            {...field('next')}
            ref={nextField}
            repeat={passwords.repeat}
            autoComplete="new-password"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => repeatField.current?.focus()}
            testID="new-password"
          />
          <AppTextInput
            {...field('repeat')}
            ref={repeatField}
            label={t('auth.password.repeat')}
            autoComplete="new-password"
            returnKeyType="done"
            onSubmitEditing={() => void submit()}
            testID="confirm-password"
          />
        </View>
      </AppCard>
    </ScreenContainer>
  );
}

/** Greets a user who signed in with a temporary password. */
function WelcomeCard({ name = '' }: { name?: string }) {
  const t = useT();
  // Without a name the greeting falls back to the general wording. The caller passes the username
  // when the display name is empty.
  return (
    <AppCard variant="tonal" tone="primary">
      <View style={styles.greeting}>
        <Avatar name={name} size={56} />
        <View style={styles.texts}>
          <Text role="heading" variant="titleLarge">
            {name ? t('auth.password.welcomeName', { name }) : t('auth.password.welcome')}
          </Text>
          <Text variant="bodyMedium">{t('auth.password.temporary')}</Text>
        </View>
      </View>
    </AppCard>
  );
}

interface NewPasswordFieldProps extends AppTextInputProps {
  /**
   * Required here, because the checklist measures its length and compares it with the repetition.
   */
  value: string;
  repeat: string;
}

/** The new password with what it still lacks; both stay above the keyboard. */
function NewPasswordField({ value, repeat, ...input }: NewPasswordFieldProps) {
  const t = useT();
  // Refers to the field and its checklist together; a ref to the input alone would let the
  // keyboard cover the checklist.
  const block = useRef<View>(null);
  const [isFocused, setIsFocused] = useState(false);
  useRevealWhileTyping(block, isFocused, null);

  // The view must not be collapsed, or Android may flatten it away and leave nothing to measure.
  // The handlers come after the spread props, so they replace any onFocus or onBlur that a caller
  // passes. The ref travels within those props to the input, which lets the form focus it.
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
  const isLong = isLongEnough(password);
  // With a minimum of 10, five characters give 0.5 and fifteen give 1.5; the value isn't capped
  // here. The match needs a non-empty repetition, since two empty fields are equal and would
  // otherwise be ticked off at once.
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
 * Screen readers meet one element whose label carries the state in words, for example "Passwords
 * match: not yet". Icon and colour can't be heard, so the icon is hidden from them.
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

/**
 * The requirement's label may shrink, so that a long translation wraps beside the icon instead of
 * running out of the row.
 */
const styles = StyleSheet.create({
  fields: { gap: spacing.lg },
  greeting: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1, gap: spacing.xs },
  block: { gap: spacing.sm },
  requirement: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  label: { flexShrink: 1 },
});
