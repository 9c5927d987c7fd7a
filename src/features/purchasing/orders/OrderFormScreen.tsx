/*
 * Loads what the form needs, then lets the user write a purchase order or edit an existing one.
 * The typed head of the order lives in a draft and its products in a separate lines store; the two
 * meet when submit builds the request. Submit checks both parts, brings the first fault into sight
 * or saves, and then lifts the leave guard before it navigates. Low-stock filling is handed the
 * same lines store and hears of each new supplier through the form's change function.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { SelectField } from '@/components/fields/SelectField';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import {
  areLinesChanged,
  useFormLines,
  useSavedLines,
  type FormLines as Lines,
} from '@/components/forms/useFormLines';
import { SplitColumns } from '@/components/layout/Columns';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { AddLowStock, useAddLowStock } from './AddLowStock';
import {
  faultsOf,
  fieldOf,
  headOf,
  LINE_KIND,
  loadForm,
  problemsOf,
  requestOf,
  typedValue,
  USUAL_DELIVERY,
  type OrderFaults,
  type OrderFields,
  type OrderFormData,
  type OrderFormLine,
} from './orderFields';
import { OrderFormLines } from './OrderFormLines';
import { createOrder, saveOrder } from './purchaseOrder';

/** Writes an order, or changes one that hasn't been sent. */
export function OrderFormScreen({ navigation, route }: ScreenProps<'OrderForm'>) {
  const t = useT();
  const { api } = useAuth();
  const { id } = route.params ?? {};
  // Without an id loadForm fetches only the suppliers and gives null for edited, which is how the
  // form knows a new order.
  const form = useScreenData(() => loadForm(api, id));
  useHeaderTitle(navigation, t('purchasing.orderForm.editTitle'), Boolean(id));

  // OrderForm is mounted only when the data is there, because its hooks take their first values
  // from it. This return comes after all hooks, so their order stays the same from render to
  // render.
  if (!form.data) {
    return <DataScreen testID="order-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  return <OrderForm loaded={form.data} reload={form.reload} navigation={navigation} route={route} />;
}

interface OrderFormProps extends ScreenProps<'OrderForm'> {
  loaded: OrderFormData;
  /**
   * Handed to both the draft and the saved lines, so that head and products are reloaded by the
   * same call.
   */
  reload: () => Promise<unknown>;
}

function OrderForm({ loaded, reload, navigation, route }: OrderFormProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  // The head starts from the loaded order. With nothing to edit, headOf gets undefined and gives
  // empty texts for supplier, date and notes.
  const draft = useDraft(loaded.edited, (known) => headOf(known?.order), {
    reload,
    maybeSaved: t('purchasing.orderForm.maybeSaved'),
    about: ({ supplierId }) => (loaded.edited ? '' : `order ${supplierId}`),
  });
  // The code below tells an edit from a new order by this base, not by the route's id.
  const { base: edited, fields: order, save } = draft;
  // Replaced as a whole by each submit; in between, change only takes entries away.
  const [faults, setFaults] = useState<OrderFaults>({});
  /** What has to be corrected first, and how often something had to be. */
  const [wanted, setWanted] = useState({ part: 'order', times: 0 });

  const lines = useFormLines(() => edited?.lines ?? []);
  useSavedLines(lines, edited?.lines, { reload, ...LINE_KIND });
  // Only the number of lines is needed here: faultsOf reports a missing product list when it is 0.
  const count = useStore(lines, (state) => state.lines.length);
  // Head and products are tracked apart, so a change in either has to count as unsaved work for
  // the leave guard.
  const isChanged = useStore(lines, areLinesChanged) || draft.isChanged;
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  // The route's flag counts for new orders only. An edited order ignores it, so its lines aren't
  // filled unasked.
  const fromLowStock = !edited && Boolean(route.params?.fromLowStock);
  // This is the supplier the form begins with, empty for a new order. Later choices reach the fill
  // through follow, called in change.
  const fill = useAddLowStock(lines, {
    supplierId: headOf(edited?.order).supplierId,
    isAutomatic: fromLowStock,
  });
  const canFill = order.supplierId !== '';

  // The one way by which the head's fields are changed, so that draft, faults and low-stock
  // filling keep in step.
  const change = (changes: Partial<OrderFields>) => {
    draft.change(changes);
    // Clears the faults of just the fields that were changed. With faults for supplierId and
    // expectedOn, choosing a supplier leaves only the one for expectedOn.
    setFaults((now) => Object.fromEntries(Object.entries(now).filter(([field]) => !(field in changes))));
    // Compared with undefined and not tested for truth, so that an emptied supplier is followed
    // too, while typing a date or a note is not.
    if (changes.supplierId !== undefined) fill.follow(changes.supplierId);
  };

  // Checks, saves and leaves, in that order. Any return before allowLeave keeps the user on the
  // form with what was typed.
  const submit = async () => {
    // Both checks run before either result is acted on, so a fault in the head doesn't keep the
    // lines from being checked.
    const found = faultsOf(order, count);
    const areLinesGood = lines.check(problemsOf);
    setFaults(found);
    // Keys come in the order in which faultsOf adds them: supplier, date, lines. With neither
    // supplier nor products the first is supplierId, so the head is brought into sight and not the
    // product list.
    const [fault] = Object.keys(found);
    if (fault) {
      return setWanted(({ times }) => ({ part: fault === 'lines' ? fault : 'order', times: times + 1 }));
    }
    // Reached only with a good head and at least one line; what is wrong now sits inside a line.
    if (!areLinesGood) return lines.showProblem();

    // The idempotency key is used for creating only; an edit passes the order it started from
    // instead. The request is built inside lines.send, after the checks, because requestOf itself
    // rejects nothing. fieldOf turns the request's ratePerPack back into the form's rate.
    const saved = await save.run((idempotencyKey) =>
      lines.send((all) => {
        const request = requestOf(branch?.branchId ?? '', order, all);
        return edited ? saveOrder(api, edited.order, request) : createOrder(api, request, idempotencyKey);
      }, fieldOf),
    );
    // Without a saved order there is no id to go to, so the form stays open and its guard stays
    // on.
    if (!saved) return;
    show(t('purchasing.orderForm.saved'), { tone: 'success' });
    // Has to come before leaveForm: the typed values may still count as changed, and the guard
    // would then hold up the navigation.
    allowLeave();
    const { routes, index } = navigation.getState();
    // When the form is the first route, index - 1 is -1 and finds nothing, so the order's detail
    // page is opened with the saved id.
    const below = routes[index - 1]?.name;
    // The order is there already, on its own page or beside the list.
    if (edited && (below === 'Orders' || below === 'OrderDetail')) leaveForm({ navigation, route });
    else leaveForm({ navigation, route }, 'OrderDetail', { id: saved.id });
  };

  return (
    <ScreenContainer
      testID="order-form-screen"
      maxWidth="splitForm"
      footer={
        <StickyActionBar summary={<Summary lines={lines} />}>
          <AppButton
            icon="content-save-outline"
            title={t('purchasing.orderForm.save')}
            loading={save.busy}
            onPress={() => void submit()}
            testID="order-save"
          />
        </StickyActionBar>
      }
    >
      <FormError message={formMessage(save.error ?? fill.error)} />
      <SplitColumns
        shares={[2, 3]}
        left={
          <>
            <ComesIntoSight times={wanted.part === 'order' ? wanted.times : 0}>
              <OrderFormHead
                order={order}
                onChange={change}
                faults={faults}
                suppliers={loaded.suppliers}
                lockedSupplier={edited?.order.supplierName}
                saysWhatForSupplier={!fromLowStock}
              />
            </ComesIntoSight>
            {(canFill || fromLowStock) && <AddLowStock fill={fill} canFill={canFill} />}
          </>
        }
        right={
          <OrderFormLines
            lines={lines}
            isFilled={canFill || fromLowStock}
            fault={faults.lines}
            wantedTimes={wanted.part === 'lines' ? wanted.times : 0}
          />
        }
      />
      {leaveDialog}
    </ScreenContainer>
  );
}

/** The order in a line, always in sight above Save. */
function Summary({ lines }: { lines: Lines<OrderFormLine> }) {
  const t = useT();
  // A line without a rate adds nothing: 2 packs at 50 and 3 packs with no rate give a value of
  // 100. While the value is 0, only the number of products is shown.
  const { count, value } = useStore(lines, (state) => ({
    count: state.lines.length,
    value: typedValue(state.lines),
  }));
  const products = t('purchasing.orderForm.productCount', { count });
  return (
    <Text variant="titleMedium">
      {value > 0 ? t('purchasing.orderForm.summaryValue', { products, value: formatInr(value) }) : products}
    </Text>
  );
}

interface OrderFormHeadProps {
  order: OrderFields;
  /**
   * Carries only the fields that changed, since the parent clears faults by the keys it finds
   * here.
   */
  onChange: (changes: Partial<OrderFields>) => void;
  faults: OrderFaults;
  suppliers: readonly SupplierSummary[];
  /** Whose order it is, when that can't be changed any more. */
  lockedSupplier: string | undefined;
  /** Tells what choosing a supplier is good for. */
  saysWhatForSupplier: boolean;
}

/** Who is asked, until when, and what else they should know. */
function OrderFormHead({
  order,
  onChange,
  faults,
  suppliers,
  lockedSupplier,
  saysWhatForSupplier,
}: OrderFormHeadProps) {
  const t = useT();
  // All three values come from the parent, so nothing typed is kept here. For an edited order the
  // supplier's name comes from the order itself, so the locked field doesn't depend on that
  // supplier being among the options.
  const { supplierId, expectedOn, notes } = order;
  return (
    <AppCard icon="clipboard-text-outline" title={t('purchasing.orderForm.order')}>
      <SelectField
        label={t('purchasing.orderForm.supplier')}
        icon="truck-outline"
        value={supplierId}
        valueLabel={lockedSupplier}
        options={suppliers.map(({ id, name }) => ({ value: id, label: name }))}
        onChange={(chosen) => onChange({ supplierId: chosen })}
        error={faults.supplierId}
        helper={!supplierId && saysWhatForSupplier ? t('purchasing.orderForm.supplierHelper') : undefined}
        disabled={lockedSupplier !== undefined}
        testID="order-supplier"
      />
      <DateField
        optional
        allowFuture
        quickPicks={USUAL_DELIVERY}
        label={t('purchasing.orderForm.expectedOn')}
        keyboardType="numbers-and-punctuation"
        value={expectedOn}
        onChangeText={(typed) => onChange({ expectedOn: typed })}
        error={faults.expectedOn}
        testID="order-expected"
      />
      <AppTextInput
        multiline
        label={t('purchasing.orderForm.notes')}
        value={notes}
        onChangeText={(typed) => onChange({ notes: typed })}
        testID="order-notes"
      />
    </AppCard>
  );
}
