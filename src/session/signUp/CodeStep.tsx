/*
 * Draws the step where the mailed code is typed, checked or asked for again. The code and the time
 * of the next allowed mail live in signup; the clock that turns this time into seconds is local to
 * useSecondsUntil. Verifying opens only at exactly CODE_LENGTH digits, and resending only once the
 * countdown is at zero and no action runs.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { CODE_LENGTH } from './signup';
import type { Signup } from './useSignup';

/** The code from the mail proves that the address is the owner's. */
export function CodeStep({ signup }: { signup: Signup }) {
  const t = useT();
  // Null gives 0, so without a set time the resend button isn't held back by the countdown.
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
          maxLength={CODE_LENGTH}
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
  const [now, setNow] = useState(Date.now);
  // Rounded up, so the count reaches 0 only when the instant has come: with 200 ms left it still
  // shows 1.
  const secondsLeft = instant === null ? 0 : Math.max(0, Math.ceil((instant - now) / 1000));
  // The effect depends on this flag and not on the seconds, so one interval serves a whole
  // countdown instead of being rebuilt at every tick.
  const isCounting = secondsLeft > 0;

  useEffect(() => {
    if (!isCounting) return;
    const read = () => setNow(Date.now());
    // The last count may have ended minutes ago.
    read();
    const clock = setInterval(read, 1000);
    // Runs when the count reaches 0 and when the step is left, so no clock goes on ticking behind
    // another screen.
    return () => clearInterval(clock);
  }, [isCounting]);

  return secondsLeft;
}

const styles = StyleSheet.create({
  content: { gap: spacing.lg },
});
