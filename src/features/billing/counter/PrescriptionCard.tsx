/*
 * Edits who prescribed the shown bill's medicines and for whom. Nothing typed is kept here: each
 * keystroke goes through `change` into the `bills` store, and the selectors bring back the values
 * together with the list of missing details. That list decides both the closing message and the
 * field `fillIn` focuses. The three field refs are shared by `fillIn`, the keyboard's next key and
 * the effect that keeps the focused field in view.
 */
import { useEffect, useEffectEvent, useImperativeHandle, useRef, type Ref } from 'react';
import type { TextInput } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { StatusChip } from '@/components/display/StatusChip';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { FormGrid } from '@/components/layout/FormGrid';
import { REVEAL_DELAY_MS, useReveal } from '@/components/layout/useReveal';
import { useStore } from '@/data/useStore';
import { useT } from '@/i18n/useLanguage';

import { useCounter } from './useCounter';
import { useOpener } from './useDialogs';
import { useSellingRights } from './useSellingRights';
import type { BillPrescription } from '../bill/bill';
import { billNeedsRegistration, missingDetails } from '../bill/prescriptionNeeds';
import { useQuote } from '../quote/useQuote';

export interface PrescriptionCardHandle {
  /** Puts the cursor where the next detail is missing. */
  fillIn: () => void;
}

/** Who prescribed the medicines of the bill, and for whom. */
export function PrescriptionCard({ ref }: { ref?: Ref<PrescriptionCardHandle> }) {
  const t = useT();
  const reveal = useReveal();
  const reading = useOpener('prescription');
  const { canReadPrescriptions } = useSellingRights();
  const { bills } = useCounter();
  const { doctorName, registration, patientName } = useStore(bills, ({ shown }) => shown.prescription);
  const isRegistrationNeeded = useStore(bills, ({ shown }) => billNeedsRegistration(shown));
  const missing = useStore(bills, ({ shown }) => missingDetails(shown));
  // Counts lines, not units: one line of five strips counts as 1. At 0 the subtitle says that
  // nothing is needed, and neither the chip nor the warning is shown.
  const neededFor = useStore(
    bills,
    ({ shown }) => shown.lines.filter(({ product }) => product.requiresPrescription).length,
  );
  const doctorField = useRef<TextInput>(null);
  const registrationField = useRef<TextInput>(null);
  const patientField = useRef<TextInput>(null);

  // There is no dependency list, so the handle is rebuilt after every render and `fillIn` sees the
  // current `missing`. With an empty list it would keep the one from the first render.
  useImperativeHandle(ref, () => ({
    fillIn() {
      const fields = { doctorName: doctorField, registration: registrationField, patientName: patientField };
      // Only the first missing detail counts: ['registration', 'patientName'] leads to the
      // registration field. With nothing missing, the patient field is the fallback.
      const [next = 'patientName'] = missing;
      // The registration field is mounted only while it is needed or has text. Without it the ref
      // is null and the call does nothing.
      fields[next].current?.focus();
    },
  }));

  const isReady = missing.length === 0;
  const isPricing = useQuote((state) => state.isPricing);
  // An effect event reads the latest `reveal` and refs without being a dependency, so a new
  // `reveal` alone doesn't start the timer again.
  const keepInSight = useEffectEvent(() => {
    const fields = [doctorField, registrationField, patientField];
    reveal(fields.find(({ current }) => current?.isFocused())?.current ?? null);
  });
  // The lines above make room for their batches, and push down what is being typed.
  useEffect(() => {
    const atRest = setTimeout(() => keepInSight(), REVEAL_DELAY_MS);
    // If either flag flips again within the delay, or the card goes away, the waiting timer is
    // dropped and only the last change moves the screen.
    return () => clearTimeout(atRest);
  }, [isReady, isPricing]);

  // The patch is merged into the prescription as it is in the store at that moment, so typing a
  // doctor leaves the registration and patient untouched.
  const change = (patch: Partial<BillPrescription>) =>
    bills.changeShown(({ prescription }) => ({ prescription: { ...prescription, ...patch } }));

  return (
    <AppCard
      icon="prescription"
      title={t('billing.rx.title')}
      subtitle={neededFor > 0 ? t('billing.rx.neededFor', { count: neededFor }) : t('billing.rx.notNeeded')}
      headerAction={
        canReadPrescriptions
          ? {
              label: t('billing.counter.readRx'),
              ...reading,
              testID: 'rx-read-open',
            }
          : undefined
      }
    >
      <FormGrid>
        <AppTextInput
          ref={doctorField}
          label={t('billing.rx.doctor')}
          value={doctorName}
          onChangeText={(text) => change({ doctorName: text })}
          autoCapitalize="words"
          returnKeyType="next"
          submitBehavior="submit"
          onSubmitEditing={() => (isRegistrationNeeded ? registrationField : patientField).current?.focus()}
          testID="rx-doctor"
        />
        {(isRegistrationNeeded || registration !== '') && (
          <AppTextInput
            ref={registrationField}
            label={t('billing.rx.registration')}
            value={registration}
            onChangeText={(text) => change({ registration: text })}
            autoCapitalize="characters"
            returnKeyType="next"
            submitBehavior="submit"
            onSubmitEditing={() => patientField.current?.focus()}
            testID="rx-registration"
          />
        )}
        <AppTextInput
          ref={patientField}
          label={t('billing.rx.patient')}
          value={patientName}
          onChangeText={(text) => change({ patientName: text })}
          autoCapitalize="words"
          returnKeyType="done"
          testID="rx-patient"
        />
      </FormGrid>
      {neededFor > 0 &&
        (isReady ? (
          <StatusChip tone="success" icon="check-circle-outline" label={t('billing.rx.complete')} />
        ) : (
          <InfoNote compact tone="warning">
            {t(
              missing.join() === 'registration'
                ? 'billing.payReason.needRegistration'
                : 'billing.rx.needsDetails',
            )}
          </InfoNote>
        ))}
    </AppCard>
  );
}
