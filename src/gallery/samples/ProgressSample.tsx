/*
 * Shows progress through steps, a history, reconciliation pills and a success mark. The two text
 * buttons move one step index back and forth, and the stepper is given the key found at that
 * index. The timeline and the pills use fixed values, and a separate counter replays the success
 * mark.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { StatusStepper } from '@/components/cards/StatusStepper';
import { Timeline, type TimelineItem } from '@/components/cards/Timeline';
import { ReconciliationPill } from '@/components/display/ReconciliationPill';
import { SuccessMark } from '@/components/display/SuccessMark';
import { spacing } from '@/theme/tokens';

import { YearTimelineSample } from './YearTimelineSample';
import { WrappedRow } from '../WrappedRow';

/**
 * The label doubles as the key, so two steps must not share a label.
 */
const STEPS = ['Draft', 'Sent', 'Received', 'Closed'].map((label) => ({ key: label, label }));
/**
 * Derived from the list, so adding a step moves the limit too: four steps give 3.
 */
const LAST_STEP = STEPS.length - 1;

/**
 * Listed from earliest to latest, with "current" set on the last entry. These entries are fixed
 * and do not follow the step chosen above.
 */
const HISTORY: TimelineItem[] = [
  {
    key: 'draft',
    title: 'Drafted',
    meta: 'Meera · 12 Oct, 10:42 AM',
    tone: 'neutral',
    icon: 'pencil-outline',
  },
  { key: 'sent', title: 'Sent for approval', meta: '12 Oct, 11:05 AM', tone: 'info', icon: 'send-outline' },
  {
    key: 'approved',
    title: 'Approved',
    meta: '12 Oct, 4:05 PM',
    tone: 'success',
    icon: 'check-circle-outline',
    current: true,
  },
];

export function ProgressSample() {
  // An index into STEPS, so 1 starts at "Sent". It stays between 0 and LAST_STEP: the buttons are
  // disabled at the ends and the handlers clamp as well.
  const [step, setStep] = useState(1);
  // Used as the React key of the success mark. A new number makes React unmount the old mark and
  // mount a fresh one, which replays it though its props are the same.
  const [replays, setReplays] = useState(0);
  return (
    <AppCard title="Progress and history">
      <StatusStepper steps={STEPS} current={STEPS[step]?.key} />
      <WrappedRow>
        <AppButton
          variant="text"
          title="Back a step"
          disabled={step === 0}
          onPress={() => setStep(Math.max(0, step - 1))}
        />
        <AppButton
          variant="text"
          title="Next step"
          disabled={step === LAST_STEP}
          onPress={() => setStep(Math.min(LAST_STEP, step + 1))}
        />
      </WrappedRow>
      <Timeline items={HISTORY} />
      <YearTimelineSample />
      <View style={styles.pills}>
        <ReconciliationPill difference={0} invoiceTotal={12_500} />
        <ReconciliationPill difference={-0.4} invoiceTotal={12_500} />
        <ReconciliationPill difference={12} compact approximate />
      </View>
      <WrappedRow>
        <SuccessMark key={replays} visible label="Sample saved" />
        <AppButton variant="tonal" title="Replay success" onPress={() => setReplays(replays + 1)} />
      </WrappedRow>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  pills: { gap: spacing.md },
});
