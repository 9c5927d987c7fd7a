import { formMessage } from '@/api/formErrors';
import { useRecordAction } from '@/data/useRecordAction';

import { DangerZone } from './DangerZone';
import { AppButton } from '../buttons/AppButton';
import { Text } from '../display/Text';
import { FormError } from '../feedback/FormError';
import { ConfirmDialog } from '../overlays/ConfirmDialog';

interface ActivationTexts {
  /** What it means, beside the button. */
  hint: string;
  button: string;
  /** The question that the button asks. */
  title: string;
  message: string;
  confirm: string;
}

interface ActivationZoneProps<Row extends { isActive: boolean }> {
  record: Row;
  /** For a record in use. */
  stop: ActivationTexts;
  /** For one that is out of use. */
  resume: ActivationTexts;
  send: (record: Row, isActive: boolean) => Promise<Row>;
  onDone: (changed: Row) => void;
  onRefused: () => void;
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
    send: (asked: Row) => send(asked, !asked.isActive),
    onDone,
    onRefused,
  });
  const { hint, button } = record.isActive ? stop : resume;
  const stops = (change.asked ?? record).isActive;
  const { title, message, confirm } = stops ? stop : resume;
  const { visible, error } = change.dialog;

  return (
    <>
      <FormError message={visible ? null : formMessage(error)} />
      <DangerZone>
        <Text variant="bodyMedium">{hint}</Text>
        <AppButton
          variant={record.isActive ? 'destructive' : 'secondary'}
          icon={record.isActive ? 'store-off-outline' : 'restore'}
          title={button}
          onPress={() => change.ask(record)}
          testID={testID}
        />
        <ConfirmDialog
          {...change.dialog}
          destructive={stops}
          title={title}
          message={message}
          confirmLabel={confirm}
        />
      </DangerZone>
    </>
  );
}
