import { useEffect, useEffectEvent, useRef } from 'react';
import type { ScrollView } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { StatusStepper } from '@/components/cards/StatusStepper';
import { FormError } from '@/components/feedback/FormError';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';

import { AccountStep } from './AccountStep';
import { CodeStep } from './CodeStep';
import { PharmacyStep } from './PharmacyStep';
import { SIGNUP_STEPS } from './signup';
import { useSignup } from './useSignup';

/** Lets a new owner create an account and a pharmacy without help. */
export function SignupScreen({ navigation }: ScreenProps<'Signup'>) {
  const t = useT();
  const signup = useSignup();
  const scrollView = useRef<ScrollView>(null);

  // The removal that follows a completed sign-up happens while its action still runs, and goes through.
  const stepBack = useEffectEvent((event: { preventDefault: () => void }) => {
    if (signup.step === 'account' || signup.busy) return;
    event.preventDefault();
    signup.go('account');
  });
  useEffect(() => navigation.addListener('beforeRemove', (event) => stepBack(event)), [navigation]);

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
