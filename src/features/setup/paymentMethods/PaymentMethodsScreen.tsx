/*
 * Lists the payment methods with the active ones first, above them a preview of what the counter
 * offers, and opens the dialog to add or edit one. Everything shown comes from one loaded list,
 * sorted on each render; changes go to the server and come back through a reload, not through
 * local state. Moving a method may take several saves, so its order of steps matters. Without the
 * permission for the whole organization the same list is shown, but with nothing to press.
 */
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { Fab } from '@/components/layout/Fab';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { ROW_INSET } from '@/components/lists/RowDivider';
import { RowWithButtons } from '@/components/lists/RowWithButtons';
import { useLayoutChange } from '@/components/motion/useMovingValue';
import { useDialogAbout } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { uncapitalized } from '@/format/words';
import { localizeWord } from '@/i18n/serverWords';
import { translate, type Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import {
  fetchPaymentMethods,
  inOrder,
  movedMethods,
  PAYMENT_KINDS,
  paymentIcon,
  savePaymentMethod,
  type PaymentMethod,
} from './paymentMethod';
import { PaymentMethodDialog } from './PaymentMethodDialog';

/** How customers can pay, in the order in which the counter offers it. */
export function PaymentMethodsScreen() {
  const t = useT();
  const { api, canOrgWide } = useAuth();
  const { show } = useSnackbar();
  // Inactive methods are asked for too, as this is where they are turned on again.
  const methods = useScreenData(() => fetchPaymentMethods(api, { includeInactive: true }));
  const { run, busy, error } = useAction();
  // Its item is the method being edited, or null for a new one.
  const editor = useDialogAbout<PaymentMethod | null>(methods.reload);
  // Before the list has loaded, both parts are empty.
  const { active, inactive } = inOrder(methods.data ?? []);
  // Joins the ids into one string, which differs only when an active method comes, goes or changes
  // place. An array would be a new value on every render.
  useLayoutChange(active.map(({ id }) => id).join());
  const canManage = canOrgWide('settings.manage');

  // Moves an active method one place, up with -1 and down with 1. Only the active list is passed
  // on, so inactive methods neither count as neighbours nor get new numbers.
  const move = (id: string, direction: -1 | 1) =>
    run(async () => {
      // Holds a failure back instead of letting it end the action, so that the reload below still
      // runs.
      const { failure } = await outcomeOf(async () => {
        // Saves one after the other, and the first failure stops the rest. Each moved method
        // serves twice: for its id and version, and for the values to save, of which only the sort
        // number is new. With Cash at 10 and UPI at 20, moving UPI up saves UPI with 10 and then
        // Cash with 20.
        for (const moved of movedMethods(active, id, direction)) await savePaymentMethod(api, moved, moved);
      });
      // Also after a failure: some may be saved, and the next move needs their new versions.
      await methods.reload();
      // Thrown again only now, so that the action still ends with an error and the message above
      // the list appears.
      if (failure) throw failure;
    });

  // Builds a row for either part of the list. Only active methods get a position, counted from 1,
  // and without one there are no move buttons. The first can't go up and the last active one can't
  // go down, and all of them wait while a move is running, because the next move needs the
  // versions that this one brings.
  const row = (method: PaymentMethod, position?: number) => (
    <PaymentRow
      key={method.id}
      method={method}
      position={position}
      onEdit={canManage ? () => editor.open(method) : undefined}
      buttons={
        canManage &&
        position !== undefined && (
          <>
            <AppIconButton
              icon="arrow-up"
              accessibilityLabel={t('setup.payments.moveUp', { name: localizeWord('method', method.name) })}
              disabled={busy || position === 1}
              onPress={() => void move(method.id, -1)}
            />
            <AppIconButton
              icon="arrow-down"
              accessibilityLabel={t('setup.payments.moveDown', { name: localizeWord('method', method.name) })}
              disabled={busy || position === active.length}
              onPress={() => void move(method.id, 1)}
            />
          </>
        )
      }
    />
  );

  // The dialog's method is looked up by id in the loaded list instead of being taken from the
  // editor, so after a reload it has the current version and state. Adding leaves the editor's
  // item null, no id matches, and the dialog gets null.
  return (
    <DataScreen
      testID="payment-methods-screen"
      query={methods}
      refreshable
      maxWidth="list"
      fab={
        canManage && (
          <Fab
            icon="plus"
            label={t('setup.payments.add')}
            onPress={() => editor.open(null)}
            testID="payment-add"
          />
        )
      }
    >
      {(loaded) => (
        <>
          <CounterPreview active={active} />
          <FormError message={formMessage(error)} testID="payment-order-error" />
          {loaded.length === 0 ? (
            <EmptyState
              compact
              icon="cash-multiple"
              title={t('setup.payments.emptyTitle')}
              body={t(canManage ? 'setup.payments.emptyBodyAdmin' : 'setup.payments.emptyBody')}
            />
          ) : (
            <ListGroup
              title={t('setup.payments.listTitle')}
              subtitle={canManage ? t('setup.payments.listHint') : undefined}
              inset={ROW_INSET}
            >
              {active.map((method, index) => row(method, index + 1))}
              {inactive.map((method) => row(method))}
            </ListGroup>
          )}
          <PaymentMethodDialog
            {...editor.dialog}
            method={loaded.find(({ id }) => id === editor.item?.id) ?? null}
            reload={methods.reload}
            onSaved={() => {
              // The dialog doesn't close itself after a save, so it is dismissed here before the
              // message shows.
              editor.dialog.onDismiss();
              show(t('setup.payments.saved'), { tone: 'success' });
            }}
            onSwitched={(switched) => {
              // No dismissal here: after switching, the dialog stays open for further changes. The
              // message depends on the new state that the dialog hands over.
              const name = localizeWord('method', switched.name);
              show(t(switched.isActive ? 'setup.payments.turnedOn' : 'setup.payments.turnedOff', { name }), {
                tone: 'success',
              });
            }}
          />
        </>
      )}
    </DataScreen>
  );
}

/** What the customer's way to pay is chosen from. */
function CounterPreview({ active }: { active: readonly PaymentMethod[] }) {
  // The methods come in already sorted and without the inactive ones, so the chips keep the given
  // order. With none, only the subtitle says so.
  const t = useT();
  return (
    <AppCard
      title={t('setup.payments.previewTitle')}
      subtitle={t(active.length > 0 ? 'setup.payments.previewSubtitle' : 'setup.payments.previewEmpty')}
      testID="payment-preview"
    >
      {active.length > 0 && (
        <View style={styles.chips}>
          {active.map(({ id, name, kind }) => (
            <StatusChip key={id} label={localizeWord('method', name)} icon={paymentIcon(kind)} />
          ))}
        </View>
      )}
    </AppCard>
  );
}

interface PaymentRowProps {
  method: PaymentMethod;
  /** The method's place at the counter, from 1; an inactive one has none. */
  position?: number;
  /** Without it one may only look. */
  onEdit?: () => void;
  /**
   * The move buttons, or a falsy value for a row that has none.
   */
  buttons: React.ReactNode;
}

/**
 * Draws a single method and decides nothing about permissions: it can be pressed only if onEdit is
 * given, and the hint for screen readers goes with it. The title is translated, but the test ID
 * uses the server's name and so stays the same in every language.
 */
function PaymentRow({ method, position, onEdit, buttons }: PaymentRowProps) {
  const t = useT();
  const { name, kind, requiresReference, isActive } = method;
  return (
    <RowWithButtons buttons={buttons}>
      <ListRow
        title={localizeWord('method', name)}
        description={describeMethod(method, t)}
        leading={
          <IconBadge
            shape="circle"
            icon={paymentIcon(kind)}
            {...(isActive ? { tone: 'green' } : { status: 'neutral' })}
          />
        }
        below={
          <>
            {isActive ? (
              <StatusChip size="sm" tone="success" label={t('setup.payments.active')} />
            ) : (
              <StatusChip size="sm" variant="outline" label={t('setup.payments.off')} />
            )}
            {position !== undefined && (
              <StatusChip
                size="sm"
                label={`#${position}`}
                accessibilityLabel={t('setup.payments.positionA11y', { position })}
              />
            )}
            {requiresReference && (
              <StatusChip size="sm" tone="info" label={t('setup.payments.referenceNeeded')} />
            )}
          </>
        }
        onPress={onEdit}
        accessibilityHint={onEdit && t('setup.payments.editHint')}
        testID={`payment-${name}`}
      />
    </RowWithButtons>
  );
}

/** What kind of method it is, unless its name says so already, in English or in the user's language. */
function describeMethod({ name, kind }: PaymentMethod, t: Translate): string | null {
  // The server's kind is plain text. Finding it in the list proves that it is known and narrows
  // its type, so that a label key can be built; "Points" and unknown kinds get no description.
  const known = PAYMENT_KINDS.find((one) => one === kind);
  if (!known) return null;
  const key = `setup.paymentKind.${uncapitalized(known)}` as const;
  // A method named "UPI" of the kind Upi needs no second "UPI" below it, but "Shop QR" gets one.
  // English is compared as well, because the server's name may be English while the user reads
  // another language.
  return [t(key), translate('en', key)].includes(name) ? null : t(key);
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
