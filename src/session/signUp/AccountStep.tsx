/*
 * Draws the first step of the sign-up: a card with one text input per entry of ACCOUNT_FIELDS, a
 * button that sends the details and a link to the privacy policy. It keeps no state of its own.
 * Typed text goes to signup.typeAccount, which also clears that field's fault, and comes back
 * through signup.account and signup.errorOf. The button calls continueAccount, which checks the
 * fields and then decides which step follows.
 */
import { Linking, StyleSheet, View } from 'react-native';

import { PRIVACY_POLICY_URL } from '@/api/config';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { AppTextInput, type AppTextInputProps } from '@/components/fields/AppTextInput';
import type { TextKey } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { ACCOUNT_FIELDS, type AccountField } from './signup';
import type { Signup } from './useSignup';
import { MIN_PASSWORD_LENGTH } from '../password/newPassword';

type Input = Partial<AppTextInputProps>;

/**
 * An address or a user name must reach the server as it was typed, so the keyboard may neither
 * capitalise nor correct it.
 */
const AS_TYPED: Input = { autoCapitalize: 'none', autoCorrect: false };
const NEW_PASSWORD: Input = { revealable: true, autoCapitalize: 'none', autoComplete: 'password-new' };

/**
 * A full Record, so a field added to ACCOUNT_FIELDS doesn't compile until it has an entry here.
 */
const INPUTS: Record<AccountField, Input> = {
  fullName: { autoCapitalize: 'words', autoComplete: 'name' },
  email: { ...AS_TYPED, keyboardType: 'email-address', autoComplete: 'email' },
  username: { ...AS_TYPED, autoComplete: 'username-new' },
  password: NEW_PASSWORD,
  confirm: NEW_PASSWORD,
};

const HELPERS: Partial<Record<AccountField, TextKey>> = {
  username: 'auth.signup.usernameHelper',
  password: 'auth.password.minLength',
};

/** Who the owner is; the e-mail address is proved in the next step. */
export function AccountStep({ signup }: { signup: Signup }) {
  const t = useT();
  return (
    <AppCard title={t('auth.signup.accountTitle')} icon="account-outline">
      <View style={styles.content}>
        <Text variant="bodyMedium">{t('auth.signup.accountBody')}</Text>
        {ACCOUNT_FIELDS.map((field) => {
          // Undefined for a field without a helper, and the && below then passes undefined on
          // instead of translating a missing key. INPUTS is spread last, so its props win over
          // those set above it.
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

const styles = StyleSheet.create({
  content: { gap: spacing.lg },
});
