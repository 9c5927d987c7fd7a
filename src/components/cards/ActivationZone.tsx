import { formMessage } from '@/api/formErrors';
import { useRecordAction } from '@/data/useRecordAction';

import { AppCard } from './AppCard';
import { DangerZone } from './DangerZone';
import { AppButton } from '../buttons/AppButton';
import type { IconName } from '../display/icons';
import { Text } from '../display/Text';
import { FormError } from '../feedback/FormError';
import { ConfirmDialog } from '../overlays/ConfirmDialog';

interface ChangeTexts {
  /** What the change means; stands beside the button. */
  hint: string;
  button: string;
  icon?: IconName;
  /** In place of "Danger zone". */
  heading?: string;
}

interface ChangeAtOnce extends ChangeTexts {
  title?: undefined;
}

interface ChangeAfterQuestion extends ChangeTexts {
  /** The question that the button asks. */
  title: string;
  message: string;
  confirm: string;
}

interface ActivationZoneProps<Row extends { isActive: boolean }> {
  record: Row;
  /** What is offered for a record in use. */
  stop: ChangeAfterQuestion;
  /** What is offered for a record that is out of use. */
  resume: ChangeAfterQuestion | ChangeAtOnce;
  send: (record: Row, isActive: boolean, idempotencyKey: string) => Promise<Row | true>;
  /** Gets what the server answered, or the record as it was asked for: its version is then out of date. */
  onDone: (changed: Row) => void;
  /** Loads the record again. */
  onRefused?: () => unknown;
  testID?: string;
}

/** Takes a record out of use at the end of its page, and back into it. */
export function ActivationZone<Row extends { isActive: boolean }>({
  record,
  stop,
  resume,
  send,
  onDone,
  onRefused,
  testID,
}: ActivationZoneProps<Row>) {
  const change = useRecordAction({
    // Whatever else a colleague has changed meanwhile stays as it is.
    send: ({ isActive }: Row, { idempotencyKey }) => send(record, !isActive, idempotencyKey),
    onDone: (answer, asked) => onDone(answer === true ? { ...asked, isActive: !asked.isActive } : answer),
    onRefused,
    outcome: (asked) => record.isActive !== asked.isActive && record,
    byWhomever: true,
  });
  const next = record.isActive ? stop : resume;
  const stops = (change.asked ?? record).isActive;
  const question = stops ? stop : resume;
  const { visible, error, busy } = change.dialog;

  const offer = (
    <>
      <Text variant="bodyMedium">{next.hint}</Text>
      <AppButton
        variant={record.isActive ? 'destructive' : 'secondary'}
        icon={next.icon ?? (record.isActive ? 'store-off-outline' : 'restore')}
        title={next.button}
        loading={busy && !visible}
        onPress={() => (next.title ? change.ask(record) : change.actAtOnce(record))}
        testID={testID}
      />
    </>
  );

  return (
    <>
      <FormError message={visible ? null : formMessage(error)} />
      {record.isActive ? (
        <DangerZone title={next.heading}>{offer}</DangerZone>
      ) : (
        <AppCard title={next.heading}>{offer}</AppCard>
      )}
      {question.title && (
        <ConfirmDialog
          {...change.dialog}
          destructive={stops}
          title={question.title}
          message={question.message}
          confirmLabel={question.confirm}
          confirmTestID={testID && `${testID}-confirm`}
        />
      )}
    </>
  );
}
