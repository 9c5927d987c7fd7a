import { useRef, useState } from 'react';

import { ApiError, isUnanswered } from '@/api/ApiError';
import { fieldErrors } from '@/api/formErrors';
import { fetchGstStates, type GstState } from '@/components/fields/address';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import type { PharmacyDetails, PharmacyField } from '@/features/platform/pharmacies/platformCustomer';

import type { TokenPair } from '../tokens';
import { useAuth } from '../useAuth';
import {
  accountFaults,
  BLANK_ACCOUNT,
  CODE_LENGTH,
  createPharmacy,
  fingerprintOf,
  pharmacyFaults,
  requestCode,
  RESEND_WAIT_S,
  SIGNUP_STEPS,
  verifyCode,
  type AccountField,
  type Faults,
  type SignupStep,
} from './signup';

/** What the server has already done for the details typed. */
interface Progress {
  /** Fingerprint of the details for which the last code was sent. */
  sentFor?: string;
  signupKey?: string;
  /** Held once the e-mail address is proved. */
  signupToken?: string;
}

/** A new owner's way from an e-mail address to a pharmacy: what was typed, what is done, what comes next. */
export function useSignup() {
  const { api, signIn, startSession, deviceName } = useAuth();
  const action = useAction();
  const [step, setStep] = useState<SignupStep>(SIGNUP_STEPS[0]);
  const [account, setAccount] = useState(BLANK_ACCOUNT);
  const [pharmacy, setPharmacy] = useState<PharmacyDetails>({});
  const [code, setCode] = useState('');
  const [faults, setFaults] = useState<Faults>({});
  const [progress, setProgress] = useState<Progress>({});
  const [resendAt, setResendAt] = useState<number | null>(null);
  const [gstStates, setGstStates] = useState<GstState[] | null>(null);
  /** The pharmacy exists, also when opening its session failed: the next press must not create it again. */
  const created = useRef<TokenPair | null>(null);
  /** No answer came to the last try, which may have created it. */
  const isPerhapsCreated = useRef(false);

  const fingerprint = fingerprintOf(account);
  const isCodeSent = progress.sentFor === fingerprint;

  const go = (next: SignupStep) => {
    action.setError(null);
    setStep(next);
  };

  const sendCode = () =>
    action.run(async () => {
      const answer = await requestCode(api, account).catch((error: Error) => {
        if (error instanceof ApiError && error.code === 'signup.code_too_soon' && isCodeSent) {
          setResendAt(Date.now() + Number(error.problem.retryAfterSeconds ?? RESEND_WAIT_S) * 1000);
          setStep('code');
        }
        throw error;
      });
      setProgress({ sentFor: fingerprint, signupKey: answer?.signupKey });
      setResendAt(Date.now() + RESEND_WAIT_S * 1000);
      setCode('');
      setStep('code');
    });

  /** Without the list the state's code is typed. */
  const openPharmacyStep = async () => {
    if (!gstStates) {
      setGstStates(await fetchGstStates(api).catch(() => null));
    }
    setStep('pharmacy');
  };

  const continueAccount = async () => {
    const found = accountFaults(account);
    setFaults(found);
    if (Object.keys(found).length > 0) return;
    if (!isCodeSent) await sendCode();
    else if (progress.signupToken) await action.run(openPharmacyStep);
    else go('code');
  };

  const verify = () =>
    action.run(async () => {
      const { signupToken } = await verifyCode(api, account.email, code, progress.signupKey);
      setProgress((done) => ({ ...done, signupToken }));
      await openPharmacyStep();
    });

  const complete = () =>
    action.run(async () => {
      const found = pharmacyFaults(pharmacy);
      setFaults(found);
      if (Object.keys(found).length > 0) return;
      const { result, failure } = await outcomeOf(
        async () =>
          created.current ?? (await createPharmacy(api, progress.signupToken, pharmacy, deviceName())),
      );
      if (failure) {
        if (isUnanswered(failure)) isPerhapsCreated.current = true;
        // A code serves once, so an earlier try may have used it.
        const isUsed = failure instanceof ApiError && failure.code === 'signup.token_invalid';
        const mayExist = isUsed || (isPerhapsCreated.current && !isUnanswered(failure));
        if (mayExist && !(await outcomeOf(() => signIn(account.username, account.password))).failure) return;
        if (isUsed) {
          setProgress({});
          setStep('account');
        }
        throw failure;
      }
      created.current = result;
      await startSession(result);
    });

  const clearFault = (field: AccountField | PharmacyField) =>
    setFaults((found) => ({ ...found, [field]: undefined }));

  return {
    step,
    go,
    busy: action.busy,
    error: action.error,
    account,
    pharmacy,
    code,
    resendAt,
    gstStates,
    continueAccount,
    sendCode,
    verify,
    complete,
    /** The field's own fault, else what the server says of it. */
    errorOf: (field: AccountField | PharmacyField | 'code') => {
      const own = field === 'code' ? undefined : faults[field];
      return own ?? fieldErrors(action.error)[field];
    },
    typeAccount(field: AccountField, text: string) {
      setAccount((typed) => ({ ...typed, [field]: text }));
      clearFault(field);
    },
    typePharmacy(field: PharmacyField, text: string) {
      setPharmacy((typed) => ({ ...typed, [field]: text }));
      clearFault(field);
    },
    typeCode: (text: string) => setCode(text.replace(/\D/g, '').slice(0, CODE_LENGTH)),
  };
}

export type Signup = ReturnType<typeof useSignup>;
