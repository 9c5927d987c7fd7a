/*
 * Shows the sign-up as three steps, account, code and pharmacy, under a stepper and a shared error
 * message. useSignup is called once, in SignupScreen, and its result is handed to the step on
 * show, so typed text outlives a step that unmounts. The steps only draw and report; the hook
 * checks the input, calls the server and sets the next step, which comes back here as signup.step.
 * Going back from a later step leads to the account instead of off the screen.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Linking, StyleSheet, View, type ScrollView } from 'react-native';

import { PRIVACY_POLICY_URL } from '@/api/config';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusStepper } from '@/components/cards/StatusStepper';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { stateOptions } from '@/components/fields/addressTexts';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import { SelectField } from '@/components/fields/SelectField';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { IN_CAPITALS, PHARMACY_FIELDS } from '@/features/platform/pharmacies/platformCustomer';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { spacing } from '@/theme/tokens';

import { ACCOUNT_FIELDS, CODE_LENGTH, SIGNUP_STEPS, type AccountField } from './signup';
import { useSignup, type Signup } from './useSignup';
import { MIN_PASSWORD_LENGTH } from '../password/newPassword';

/** Lets a new owner create an account and a pharmacy without help. */
export function SignupScreen({ navigation }: ScreenProps<'Signup'>) {
  const t = useT();
  const signup = useSignup();
  // Shared by the container, which scrolls, and the error message, which is given the same ref.
  const scrollView = useRef<ScrollView>(null);

  // The removal that follows a completed sign-up happens while its action still runs, and goes through.
  const stepBack = useEffectEvent((event: { preventDefault: () => void }) => {
    // On the first step nothing holds the owner back. During a running action the removal isn't
    // stopped either, or a finished sign-up would be sent back to its account.
    if (signup.step === 'account' || signup.busy) return;
    event.preventDefault();
    signup.go('account');
  });
  // The listener is added once per navigation object, yet stepBack reads the step and the busy
  // flag of the latest render. Returning the unsubscribe function removes it with the screen.
  useEffect(() => navigation.addListener('beforeRemove', (event) => stepBack(event)), [navigation]);

  // Just one step is mounted at a time. Leaving the code step ends its clock, and coming back
  // starts from the current time.
  return (
    <ScreenContainer testID="signup-screen" maxWidth="list" scrollRef={scrollView}>
      <StatusStepper
        steps={SIGNUP_STEPS.map((key) => ({ key, label: t(`auth.signup.steps.${key}`) }))}
        current={signup.step}
        testID="signup-steps"
      />
      <FormError message={formMessage(signup.error)} scrollRef={scrollView} />
      {signup.step === 'account' && <AccountStep signup={signup} />}
      {signup.step === 'code' && <CodeStep signup={signup} />}
      {signup.step === 'pharmacy' && <PharmacyStep signup={signup} />}
    </ScreenContainer>
  );
}

type Input = Partial<AppTextInputProps>;

const AS_TYPED: Input = { autoCapitalize: 'none', autoCorrect: false };
/**
 * Shared by the password and its repetition, so both can be revealed and neither gets a capital
 * from the keyboard.
 */
const NEW_PASSWORD: Input = { revealable: true, autoCapitalize: 'none', autoComplete: 'password-new' };

/**
 * Each account field needs an entry, which the Record type enforces when ACCOUNT_FIELDS grows.
 */
const INPUTS: Record<AccountField, Input> = {
  fullName: { autoCapitalize: 'words', autoComplete: 'name' },
  email: { ...AS_TYPED, keyboardType: 'email-address', autoComplete: 'email' },
  username: { ...AS_TYPED, autoComplete: 'username-new' },
  password: NEW_PASSWORD,
  confirm: NEW_PASSWORD,
};

/**
 * Partial, because the other fields show no helper.
 */
const HELPERS: Partial<Record<AccountField, TextKey>> = {
  username: 'auth.signup.usernameHelper',
  password: 'auth.password.minLength',
};

/** Who the owner is; the e-mail address is proved in the next step. */
function AccountStep({ signup }: { signup: Signup }) {
  const t = useT();
  return (
    <AppCard title={t('auth.signup.accountTitle')} icon="account-outline">
      <View style={styles.content}>
        <Text variant="bodyMedium">{t('auth.signup.accountBody')}</Text>
        {ACCOUNT_FIELDS.map((field) => {
          // The minimum length is passed with whichever helper there is, so the text and the check
          // in accountFaults share one constant.
          const helper = HELPERS[field];
          return (
            <AppTextInput
              key={field}
              container="card"
              label={t(`auth.signup.${field}`)}
              value={signup.account[field]}
              onChangeText={(text) => signup.typeAccount(field, text)}
              error={signup.errorOf(field)}
              helper={helper && t(helper, { min: MIN_PASSWORD_LENGTH })}
              testID={`signup-${field}`}
              {...INPUTS[field]}
            />
          );
        })}
        <AppButton
          title={t('auth.signup.sendCode')}
          icon="email-fast-outline"
          fullWidth
          loading={signup.busy}
          onPress={() => void signup.continueAccount()}
          testID="signup-send-code"
        />
        <Text variant="bodySmall">{t('auth.signup.privacyNote')}</Text>
        <AppButton
          title={t('auth.privacy')}
          variant="text"
          icon="shield-account-outline"
          onPress={() => void Linking.openURL(PRIVACY_POLICY_URL).catch(() => undefined)}
          testID="signup-privacy"
        />
      </View>
    </AppCard>
  );
}

/** The code from the mail proves that the address is the owner's. */
function CodeStep({ signup }: { signup: Signup }) {
  const t = useT();
  // sendCode sets this time: 60 seconds ahead after a mail, or by the server's retryAfterSeconds
  // when it refuses a code as too soon for unchanged details.
  const secondsLeft = useSecondsUntil(signup.resendAt);
  return (
    <AppCard title={t('auth.signup.codeTitle')} icon="email-check-outline">
      <View style={styles.content}>
        <Text variant="bodyMedium" testID="signup-code-sent">
          {t('auth.signup.codeBody', { email: signup.account.email.trim() })}
        </Text>
        <AppTextInput
          container="card"
          label={t('auth.signup.code')}
          value={signup.code}
          onChangeText={signup.typeCode}
          error={signup.errorOf('code')}
          keyboardType="number-pad"
          autoComplete="one-time-code"
          testID="signup-code"
        />
        <AppButton
          title={t('auth.signup.verify')}
          icon="check"
          fullWidth
          loading={signup.busy}
          disabled={signup.code.length !== CODE_LENGTH}
          onPress={() => void signup.verify()}
          testID="signup-verify"
        />
        <AppButton
          title={
            secondsLeft > 0 ? t('auth.signup.resendIn', { count: secondsLeft }) : t('auth.signup.resend')
          }
          variant="text"
          disabled={secondsLeft > 0 || signup.busy}
          onPress={() => void signup.sendCode()}
          testID="signup-resend"
        />
        <AppButton
          title={t('auth.signup.changeEmail')}
          variant="text"
          onPress={() => signup.go('account')}
          testID="signup-change-email"
        />
      </View>
    </AppCard>
  );
}

/** Counts the seconds down to an instant. */
function useSecondsUntil(instant: number | null): number {
  // Date.now is passed, not called, so React reads the clock only for the first render.
  const [now, setNow] = useState(Date.now);
  // The time left is derived from the instant, not counted down, so a late tick can't make it
  // drift: 59,400 ms left shows 60, and a past instant shows 0.
  const secondsLeft = instant === null ? 0 : Math.max(0, Math.ceil((instant - now) / 1000));
  // Turns true when a new wait begins and false at its end. An instant that moves during a count
  // needs no new interval, as the next render works with it.
  const isCounting = secondsLeft > 0;

  useEffect(() => {
    // With the clock stopped, now stays at its last value. If that was three minutes ago, a new
    // 60-second wait first comes out as 240, until the reading below corrects it.
    if (!isCounting) return;
    const read = () => setNow(Date.now());
    // The last count may have ended minutes ago.
    read();
    const clock = setInterval(read, 1000);
    return () => clearInterval(clock);
  }, [isCounting]);

  return secondsLeft;
}

/** The business and its first branch. */
function PharmacyStep({ signup }: { signup: Signup }) {
  // Only null in gstStates, meaning the list hasn't loaded, turns the state into a typed code. A
  // required field left blank is marked by signup.complete before anything is sent, and typing in
  // it clears the mark.
  const t = useT();
  return (
    <AppCard title={t('auth.signup.pharmacyTitle')} icon="store-outline">
      <View style={styles.content}>
        {PHARMACY_FIELDS.map((field) =>
          field === 'stateCode' && signup.gstStates ? (
            <SelectField
              key={field}
              label={t('setup.address.state')}
              value={signup.pharmacy.stateCode ?? ''}
              options={stateOptions(signup.gstStates)}
              onChange={(code) => signup.typePharmacy(field, code)}
              error={signup.errorOf(field)}
              testID="signup-stateCode"
            />
          ) : (
            <AppTextInput
              key={field}
              container="card"
              label={t(`platform.organizations.fields.${field}`)}
              value={signup.pharmacy[field] ?? ''}
              onChangeText={(text) => signup.typePharmacy(field, text)}
              error={signup.errorOf(field)}
              helper={field === 'branchCode' ? t('auth.signup.branchCodeHelper') : undefined}
              autoCapitalize={IN_CAPITALS.includes(field) ? 'characters' : 'words'}
              testID={`signup-${field}`}
            />
          ),
        )}
        <InfoNote>{t('auth.signup.laterNote')}</InfoNote>
        <AppButton
          title={t('auth.signup.finish')}
          icon="store-plus-outline"
          fullWidth
          loading={signup.busy}
          onPress={() => void signup.complete()}
          testID="signup-complete"
        />
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({ content: { gap: spacing.lg } });
