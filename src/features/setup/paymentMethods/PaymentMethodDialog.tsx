/*
 * Shows one dialog for adding a payment method and for changing an existing one; a null method
 * means adding. The typed values live in a draft, and the draft's base decides throughout whether
 * the form adds or edits. Saving sends the whole draft once on confirm, while switching on or off
 * goes to the server at once and leaves the draft alone. Both paths report to the caller, which
 * closes the dialog or shows a message, since nothing here hides it.
 */
import { dialogMessage, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useAction } from '@/data/useAction';
import { useDraft } from '@/data/useDraft';
import { uncapitalized } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  addPaymentMethod,
  MAX_SORT_ORDER,
  PAYMENT_KIND_ICONS,
  PAYMENT_KINDS,
  savePaymentMethod,
  setPaymentMethodActive,
  USUAL_METHOD,
  type PaymentKind,
  type PaymentMethod,
} from './paymentMethod';

interface PaymentMethodDialogProps {
  visible: boolean;
  /** Null for a new one. */
  method: PaymentMethod | null;
  /**
   * Loads the methods again. Both the draft and the switch need it, because a save must carry the
   * version that the server last gave.
   */
  reload: () => Promise<unknown>;
  /**
   * Called after a successful add or change; closing the dialog is left to the caller.
   */
  onSaved: () => void;
  /** Called when the method was switched on or off; the dialog then stays open. */
  onSwitched: (method: PaymentMethod) => void;
  onDismiss: () => void;
}

/** Adds a way to pay, or changes one. Every opening begins anew. */
export function PaymentMethodDialog(dialog: PaymentMethodDialogProps) {
  // The key changes with the opening, so React mounts a new OneOpening and drops the draft, the
  // errors and the busy state of the one before.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

function OneOpening({ visible, method, reload, onSaved, onSwitched, onDismiss }: PaymentMethodDialogProps) {
  const t = useT();
  const { api } = useAuth();
  // The base is null while adding. While editing it supplies the id and the version for the save,
  // so it has to keep up with a reload that happens under the open dialog.
  const draft = useDraft(method, fieldsOf, { reload, maybeSaved: t('setup.common.maybeSaved') });
  const { base: edited, fields, change, save } = draft;
  const { name, kind, requiresReference, sortOrder } = fields;
  // Kept apart from the save, so that each has its own busy state and error: a failed switch shows
  // above its button and not as a failed save.
  const switching = useAction();
  // The name and the order take their faults through field; the kind has no such props and asks
  // faultOf instead.
  const { field, faultOf } = useFieldFaults(save.error, ['name', 'sortOrder']);

  const submit = async () => {
    // Unless it was typed anew, the name is the server's own in the user's language.
    const isRenamed = !edited || draft.changes.name !== undefined;
    // With an untouched name the server's own text goes back, not the translation that the field
    // shows, so saving only a new order can't rename the method. An empty or unreadable order
    // becomes 0: Number('') is 0, and NaN falls back to 0.
    const input = {
      name: isRenamed ? name.trim() : edited.name,
      requiresReference,
      sortOrder: Number(sortOrder) || 0,
    };
    // Only adding needs the key, which lets the server recognise a repeated request. A change is
    // guarded by the version of the edited method, and it leaves out the kind, which stays as it
    // was first chosen.
    const saved = await save.run((key) =>
      edited ? savePaymentMethod(api, edited, input) : addPaymentMethod(api, { ...input, kind }, key),
    );
    if (saved) onSaved();
  };

  // Turns an active method off and an inactive one on, without saving what is typed in the form.
  const toggle = async (asked: PaymentMethod) => {
    const isActive = !asked.isActive;
    const isSwitched = await switching.run(async () => {
      await setPaymentMethodActive(api, asked.id, isActive);
      // Switching gives the method a new version. Without this reload, a save from the dialog,
      // which is still open, would send the old one.
      await reload();
      return true;
    });
    // Passes on the method as it was asked for with only isActive turned round; its version is
    // still the old one, so it suits a message but not another save.
    if (isSwitched) onSwitched({ ...asked, isActive });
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
        onChangeText={(typed) => change({ name: typed })}
        testID="payment-name"
      />
      {!edited && (
        <ChoiceChips
          variant="tiles"
          label={t('setup.payments.type')}
          helper={t('setup.payments.typeHint')}
          value={kind}
          options={paymentKindOptions(t)}
          onChange={(chosen) => change({ kind: chosen })}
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
        onValueChange={(asks) => change({ requiresReference: asks })}
      />
      <NumberStepper
        {...field('sortOrder')}
        label={t('setup.payments.order')}
        helper={t('setup.payments.orderHint')}
        value={sortOrder}
        onChangeText={(typed) => change({ sortOrder: typed })}
        step={10}
        max={MAX_SORT_ORDER}
        testID="payment-order"
      />
      <FormError message={dialogMessage(save.error, ['name', 'kind', 'sortOrder'])} />
      {edited && (
        <>
          <FormError message={formMessage(switching.error)} testID="payment-toggle-error" />
          <AppButton
            variant="text"
            icon={edited.isActive ? 'power-plug-off-outline' : 'power'}
            title={t(edited.isActive ? 'setup.payments.turnOff' : 'setup.payments.turnOn')}
            loading={switching.busy}
            onPress={() => void toggle(edited)}
            testID="payment-toggle"
          />
        </>
      )}
    </AppDialog>
  );
}

/**
 * Labels use the uncapitalized kind in their key, but the notes use the kind as it is written in
 * PAYMENT_KINDS, so a new kind needs a text under both forms.
 */
function paymentKindOptions(t: Translate) {
  return PAYMENT_KINDS.map((kind) => ({
    value: kind,
    label: t(`setup.paymentKind.${uncapitalized(kind)}`),
    icon: PAYMENT_KIND_ICONS[kind],
    description: t(`setup.payments.kindNotes.${kind}`),
  }));
}

/**
 * Gives the first values of the form: a new method starts with an empty name, a required reference
 * and the order '50'. The kind is the usual one even for an existing method, which does no harm
 * because the kind is then neither shown nor sent. The order is text, since it is edited as typed.
 */
function fieldsOf(method: PaymentMethod | null) {
  const { requiresReference, sortOrder } = method ?? USUAL_METHOD;
  return {
    name: method ? localizeWord('method', method.name) : '',
    kind: USUAL_METHOD.kind as PaymentKind,
    requiresReference,
    sortOrder: String(sortOrder),
  };
}
