/*
 * Runs the sign-in form: it collects username and password, checks that both are there, calls
 * signIn from useAuth and shows why an attempt failed. Local and server problems go through the
 * same refuse step, which stores the reason, shakes the form and moves the focus. What is shown is
 * derived from that one stored problem at render time, either at a field or in a banner. The
 * sign-up button depends on a separate question to the server.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, Linking, StyleSheet, View, type TextInput } from 'react-native';

import { APP_VERSION, PRIVACY_POLICY_URL } from '@/api/config';
import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useRevealWhileTyping } from '@/components/layout/useReveal';
import { useReducedMotion } from '@/components/motion/useMotion';
import { LanguageSwitch } from '@/components/session/LanguageSwitch';
import { outcomeOf } from '@/data/outcomeOf';
import { message, messageText, type MessageDescriptor } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { lightStatusBar } from '@/platform/statusBar';
import { timing } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useAuth } from '../useAuth';
import { LoginLayout } from './LoginLayout';

/** Lets the user sign in. */
export function LoginScreen({ navigation }: ScreenProps<'Login'>) {
  const t = useT();
  const { colors } = useAppTheme();
  const { signIn, notice } = useAuth();
  const offersSignup = useSignupEnabled();
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const [busy, setBusy] = useState(false);
  // Holds the reason itself and not its text, so a change of language rewords it. An Error comes
  // from the sign-in call, a descriptor from the check in submit.
  const [problem, setProblem] = useState<Error | MessageDescriptor | null>(null);
  const usernameField = useRef<TextInput>(null);
  const passwordField = useRef<TextInput>(null);
  const { offset, shake } = useShake();

  // The function is itself the effect, run once on mount; if it returns a function, React calls
  // that on unmount.
  useEffect(lightStatusBar, []);

  // The field is passed as a ref and read only now, so focus goes to the input mounted at this
  // moment.
  const refuse = (reason: Error | MessageDescriptor, field: typeof usernameField) => {
    setProblem(reason);
    shake();
    field.current?.focus();
  };

  const submit = async () => {
    // The keyboard's go key calls submit as well as the button, so the button's loading state
    // alone would not hold back a second attempt.
    if (busy) return;
    // Only the username is trimmed: ' asha ' is sent as 'asha', while blanks in a password may be
    // part of it and stay.
    const name = username.trim();
    if (!name || !password) {
      // Focus goes to the first empty field, so with both empty it is the username.
      refuse(message('auth.login.missing'), name ? passwordField : usernameField);
      return;
    }
    setBusy(true);
    // Clears the last reason before the call, so an old message doesn't stand beside a running
    // attempt.
    setProblem(null);
    const { failure } = await outcomeOf(() => signIn(name, password));
    // Comes before the outcome is looked at, so the button stops loading after success and failure
    // alike.
    setBusy(false);
    if (!failure) return;
    // Just the password is emptied; the username stays, so that the user can type the password
    // again at once.
    setPassword('');
    refuse(failure, passwordField);
  };

  // Tells the two kinds of problem apart. Only an Error can carry errors for single fields; when
  // either field has one, the banner is left out so that the reason isn't given twice.
  const isRefusal = problem instanceof Error;
  const summary = isRefusal ? formMessage(problem) : messageText(problem, t);
  const { username: usernameError, password: passwordError } = fieldErrors(isRefusal ? problem : null);
  const muted = { color: colors.onSurfaceVariant };

  return (
    <LoginLayout>
      <Animated.View style={[styles.form, { transform: [{ translateX: offset }] }]}>
        <Text role="heading" variant="titleLarge">
          {t('auth.login.heading')}
        </Text>
        {notice && (
          <InfoNote compact testID="login-notice">
            {notice}
          </InfoNote>
        )}
        <AppTextInput
          ref={usernameField}
          container="card"
          label={t('auth.login.username')}
          value={username}
          onChangeText={setUsername}
          error={usernameError}
          leftIcon="account-outline"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => passwordField.current?.focus()}
          testID="login-username"
        />
        <AppTextInput
          ref={passwordField}
          container="card"
          label={t('auth.login.password')}
          value={password}
          onChangeText={setPassword}
          error={passwordError}
          leftIcon="lock-outline"
          revealable
          autoCapitalize="none"
          autoComplete="current-password"
          returnKeyType="go"
          onSubmitEditing={() => void submit()}
          testID="login-password"
        />
        {summary && !usernameError && !passwordError && <Refusal>{summary}</Refusal>}
        <AppButton
          title={t('auth.login.submit')}
          icon="login"
          large
          fullWidth
          loading={busy}
          onPress={() => void submit()}
          testID="login-submit"
        />
        {offersSignup && (
          <AppButton
            title={t('auth.signup.create')}
            icon="store-plus-outline"
            variant="secondary"
            fullWidth
            onPress={() => navigation.navigate('Signup')}
            testID="login-create-account"
          />
        )}
        <Text variant="bodyMedium" style={[styles.centred, muted]}>
          {t('auth.login.forgot')}
        </Text>
        <AppButton
          title={t('auth.privacy')}
          variant="text"
          onPress={() => void Linking.openURL(PRIVACY_POLICY_URL).catch(() => undefined)}
          testID="login-privacy"
        />
        <View style={styles.language}>
          <LanguageSwitch compact testID="login-language" />
        </View>
        <Text variant="bodySmall" style={[styles.centred, muted]}>
          {t('auth.login.version', { version: APP_VERSION })}
        </Text>
      </Animated.View>
    </LoginLayout>
  );
}

/** The field at fault has the cursor again, so the keyboard is up: both stay in sight above it. */
function Refusal({ children }: { children: string }) {
  // The wrapper exists to carry the ref; collapsable={false} stops Android from flattening it
  // away, which would leave no native view to measure.
  const banner = useRef<View>(null);
  useRevealWhileTyping(banner, true, children);
  return (
    <View ref={banner} collapsable={false}>
      <InlineBanner
        tone="error"
        message={children}
        accessibilityRole="alert"
        accessibilityLiveRegion="polite"
        testID="login-error"
      />
    </View>
  );
}

/**
 * Positions and not distances: the form goes to -8, swings 16 across to 8, then settles by way of
 * -5 and 5. The final 0 puts it back in place. Five steps of 48 ms take 240 ms.
 */
const SHAKE_STEPS = [-8, 8, -5, 5, 0];
const SHAKE_STEP_MS = 48;

/** Shakes a form sideways, as one shakes one's head. */
function useShake(): { offset: Animated.Value; shake: () => void } {
  const reduced = useReducedMotion();
  // Kept in state so that re-renders go on using the one value that the form's transform is bound
  // to.
  const [offset] = useState(() => new Animated.Value(0));
  const running = useRef<Animated.CompositeAnimation | null>(null);

  // Reads the ref at unmount and not at mount, so it stops the shake started last.
  useEffect(() => () => running.current?.stop(), []);

  const shake = () => {
    // Returns before touching the offset, so with reduced motion the message and the focus alone
    // mark a refusal.
    if (reduced) return;
    // A second refusal may come during a shake. The old sequence is stopped and the offset reset
    // first, so that two sequences don't drive one value.
    running.current?.stop();
    offset.setValue(0);
    const steps = SHAKE_STEPS.map((to) =>
      timing(offset, to, { duration: SHAKE_STEP_MS, easing: Easing.linear }),
    );
    running.current = Animated.sequence(steps);
    running.current.start();
  };

  return { offset, shake };
}

/** Whether the server lets a new pharmacy create its own account. */
function useSignupEnabled(): boolean {
  const { api, serverUrl } = useAuth();
  // False until the server has answered, so the sign-up button appears late rather than vanishing.
  const [isEnabled, setIsEnabled] = useState(false);

  useEffect(() => {
    // Belongs to this run of the effect. The cleanup clears it on unmount or when api or serverUrl
    // changes, so a late answer from the former server can't set the state.
    let isWanted = true;
    api
      .get<{ signupEnabled?: unknown } | null>('/api/v1/meta', { auth: false })
      .then((meta) => {
        // The answer is typed as unknown data: null, a missing field or the string 'true' gives
        // false. A failed request changes nothing.
        if (isWanted) setIsEnabled(meta?.signupEnabled === true);
      })
      .catch(() => undefined);
    return () => {
      isWanted = false;
    };
  }, [api, serverUrl]);

  return isEnabled;
}

const styles = StyleSheet.create({
  form: { gap: spacing.lg },
  centred: { textAlign: 'center' },
  language: { alignSelf: 'center', minWidth: 240 },
});
