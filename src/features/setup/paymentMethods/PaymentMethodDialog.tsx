import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useOpening';
import { useAction } from '@/data/useAction';
import { useSavedOnce } from '@/data/useSavedOnce';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { PAYMENT_KIND_ICONS, paymentKindOptions, type PaymentKind } from './paymentKinds';
import {
  addPaymentMethod,
  MAX_SORT_ORDER,
  savePaymentMethod,
  setPaymentMethodActive,
  type PaymentMethod,
} from './paymentMethod';

interface PaymentMethodDialogProps {
  visible: boolean;
  /** Null for a new one. */
  method: PaymentMethod | null;
  onSaved: () => void;
  /** The dialog stays open then. */
  onSwitched: (method: PaymentMethod) => void;
  onDismiss: () => void;
}

/** Adds a way to pay, or changes one. Every opening begins anew. */
export function PaymentMethodDialog(dialog: PaymentMethodDialogProps) {
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ visible, method, onSaved, onSwitched, onDismiss }: PaymentMethodDialogProps) {
  const t = useT();
  const { api } = useAuth();
  const save = useSavedOnce(t('setup.common.maybeSaved'));
  const change = useAction();
  /** As the server has it: switching it off or on gives it another version. */
  const [edited, setEdited] = useState(method);
  const ownName = method ? localizeWord('method', method.name) : '';
  const [name, setName] = useState(ownName);
  const [kind, setKind] = useState<PaymentKind>('Upi');
  const [requiresReference, setRequiresReference] = useState(method?.requiresReference ?? true);
  const [order, setOrder] = useState(String(method?.sortOrder ?? 50));
  const { field, faultOf } = useFieldFaults(save.error, ['name', 'sortOrder']);

  const submit = async () => {
    // What the server calls it comes back from the field in the user's language.
    const isRenamed = !method || name.trim() !== ownName;
    const input = {
      name: isRenamed ? name.trim() : method.name,
      requiresReference,
      sortOrder: Number(order) || 0,
    };
    const saved = await save.run((key) =>
      edited ? savePaymentMethod(api, edited, input) : addPaymentMethod(api, { ...input, kind }, key),
    );
    if (saved) onSaved();
  };

  const toggle = async ({ id, isActive }: PaymentMethod) => {
    const changed = await change.run(() => setPaymentMethodActive(api, id, !isActive));
    if (!changed) return;
    setEdited(changed);
    onSwitched(changed);
  };

  return (
    <AppDialog
      scroll
      visible={visible}
      title={t(edited ? 'setup.payments.edit' : 'setup.payments.add')}
      confirmLabel={t('setup.payments.save')}
      loading={save.busy}
      onConfirm={() => void submit()}
      onDismiss={onDismiss}
      confirmTestID="payment-save"
    >
      <AppTextInput
        {...field('name')}
        label={t('setup.payments.name')}
        value={name}
        onChangeText={setName}
        testID="payment-name"
      />
      {!edited && (
        <ChoiceChips
          variant="tiles"
          label={t('setup.payments.type')}
          helper={t('setup.payments.typeHint')}
          value={kind}
          options={paymentKindOptions(t).map((option) => ({
            ...option,
            icon: PAYMENT_KIND_ICONS[option.value],
            description: t(`setup.payments.kindNotes.${option.value}`),
          }))}
          onChange={setKind}
          error={faultOf('kind')}
          testID="payment-kind"
        />
      )}
      {!edited && kind === 'Credit' && (
        <InfoNote compact tone="warning">
          {t('setup.payments.creditNote')}
        </InfoNote>
      )}
      <SwitchRow
        label={t('setup.payments.askReference')}
        description={t('setup.payments.askReferenceHint')}
        value={requiresReference}
        onValueChange={setRequiresReference}
      />
      <NumberStepper
        {...field('sortOrder')}
        label={t('setup.payments.order')}
        helper={t('setup.payments.orderHint')}
        value={order}
        onChangeText={setOrder}
        step={10}
        max={MAX_SORT_ORDER}
        testID="payment-order"
      />
      <FormError message={formMessage(save.error)} />
      {edited && (
        <>
          <FormError message={formMessage(change.error)} testID="payment-toggle-error" />
          <AppButton
            variant="text"
            icon={edited.isActive ? 'power-plug-off-outline' : 'power'}
            title={t(edited.isActive ? 'setup.payments.turnOff' : 'setup.payments.turnOn')}
            loading={change.busy}
            onPress={() => void toggle(edited)}
            testID="payment-toggle"
          />
        </>
      )}
    </AppDialog>
  );
}
