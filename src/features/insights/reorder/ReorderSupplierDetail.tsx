/*
 * Shows the products to order from one supplier, lets the user tick them and makes a draft order
 * of the ticked ones. The detail stands alone as a screen, which loads the suggestions itself, or
 * beside the list of suppliers, which hands them in. In both cases it gets a `reload`, which it
 * calls before saving to see whether the lines are still open, and again afterwards. Ticks are
 * kept apart from the lines, and what is ordered is always where the two meet. Products without a
 * supplier need one chosen first.
 */
import { useState, type ComponentProps } from 'react';

import { isUnanswered } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SelectField } from '@/components/fields/SelectField';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { sectionedList } from '@/components/lists/sectionedList';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData } from '@/data/useScreenData';
import { fetchActiveSuppliers } from '@/features/suppliers/supplier';
import { plural } from '@/format/words';
import { useT } from '@/i18n/useLanguage';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  createDraftOrder,
  fetchSuggestions,
  groupBySupplier,
  preselected,
  tickOf,
  type ReorderSuggestionSet,
  type ReorderSupplierGroup,
} from './reorderSuggestion';
import { SuggestionItem } from './SuggestionItem';
import { InsightGuard } from '../InsightGuard';

type Props = ScreenProps<'ReorderSupplier'>;

/** The products to order from one supplier, as a screen of its own. */
export function ReorderSupplierScreen(props: Props) {
  return (
    <InsightGuard area="reorder" testID="reorder-supplier">
      <Lines {...props} />
    </InsightGuard>
  );
}

function Lines({ navigation, route }: Props) {
  const t = useT();
  const { api, branch } = useAuth();
  const suggestions = useScreenData(() => fetchSuggestions(api, branch?.branchId ?? ''));
  // The route holds only the key, so the group comes from this screen's own request and may be
  // gone by the time it is opened.
  const group = groupBySupplier(suggestions.data?.suggestions).find(({ key }) => key === route.params.key);

  if (group) {
    // The key resets ticks and chosen supplier when the branch or the group changes.
    return (
      <ReorderSupplierDetail
        key={`${branch?.branchId} ${group.key}`}
        group={group}
        navigation={navigation}
        refreshing={suggestions.refreshing}
        onRefresh={suggestions.refresh}
        reload={suggestions.reload}
      />
    );
  }
  // Reached without a group: while loading, after an error, or when the suggestions have loaded
  // and hold nothing more for this supplier. Only the last case renders the content given here,
  // for instance after all of its lines were ordered.
  return (
    <DataScreen testID="reorder-supplier" query={suggestions} refreshable>
      {() => (
        <EmptyState
          icon="check-circle-outline"
          tone="success"
          title={t('insights.reorder.nothingLeftTitle')}
          body={t('insights.reorder.nothingLeftBody')}
        />
      )}
    </DataScreen>
  );
}

/**
 * Pulling to refresh is optional: the screen of its own passes both on to the container, while the
 * list of suppliers leaves them out, as it refreshes by itself.
 */
interface ReorderSupplierDetailProps extends Pick<
  ComponentProps<typeof ScreenContainer>,
  'refreshing' | 'onRefresh'
> {
  group: ReorderSupplierGroup;
  navigation: RecordNavigation;
  /** Whether the page stands beside the list of suppliers. */
  embedded?: boolean;
  /** Loads the suggestions again. They say which lines are on a draft order, be it a colleague's. */
  reload: () => Promise<ReorderSuggestionSet | undefined>;
}

/** The products to order from one supplier, and the way to a draft order for them. */
export function ReorderSupplierDetail({
  group,
  navigation,
  embedded = false,
  reload,
  ...pull
}: ReorderSupplierDetailProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const { show } = useSnackbar();
  const { lines, supplierId: usualSupplierId } = group;
  // Runs only on mounting. A reload brings new lines but leaves the user's ticks alone, which is
  // why whoever renders this gives it a key by branch and supplier.
  const [ticks, setTicks] = useState(() => preselected(lines));
  const [chosenSupplierId, setChosenSupplierId] = useState<string | null>(null);
  const canOrder = can('purchases.create');
  // The group's own supplier comes first; the chosen one counts only for products that have none.
  // It stays null until a choice is made, and nothing can be ordered before that.
  const supplierId = usualSupplierId ?? chosenSupplierId;
  const save = useSavedOnce(t('insights.reorder.maybeSaved'), `suggested order ${supplierId}`);
  // No answer came to the last attempt, so the order may exist all the same. This decides what is
  // said below when lines have disappeared.
  const wasLost = isUnanswered(save.error);
  // Starts from the current lines, so a tick whose line has gone after a reload is neither counted
  // nor ordered.
  const pickedLines = lines.filter((line) => ticks.has(tickOf(line)));
  const title = group.supplierName ?? t('insights.reorder.noSupplier');
  useHeaderTitle(navigation, title, !embedded);

  const toggle = (tick: string) =>
    setTicks((now) => {
      // A copy, because React wouldn't notice a change within the same set. `delete` returns false
      // when the tick wasn't there, and only then is it added.
      const next = new Set(now);
      if (!next.delete(tick)) next.add(tick);
      return next;
    });

  // Checks the ticked lines against fresh suggestions, saves them as a draft, takes away their
  // ticks and opens the order. `pickedLines` and `wasLost` are those of the render in which the
  // button was pressed, so they stay the same throughout, even when the reload changes the screen.
  const order = async () => {
    if (!supplierId) return;
    const ordered = pickedLines.map(({ productId, suggestedPacks: packs }) => ({ productId, packs }));
    const request = { branchId: branch?.branchId ?? '', supplierId, lines: ordered };
    const draft = await save.run(async (key) => {
      // Loads within the save, so the button stays busy meanwhile and a line that is no longer
      // open shows up as an error of the save.
      const open = (await reload())?.suggestions.map(tickOf);
      // One missing line stops the whole order: with A and B ticked and B no longer suggested,
      // nothing is created for A either. If the reload brings no data, `open` is undefined and the
      // order goes ahead without this check.
      if (open && !pickedLines.every((line) => open.includes(tickOf(line)))) {
        // After an attempt without an answer, the lines may be missing because that very attempt
        // went through, so the message says that it may have been saved. Otherwise something else
        // has changed them.
        throw new Error(t(wasLost ? 'insights.reorder.maybeSaved' : 'common.form.changedBeforeDone'));
      }
      return createDraftOrder(api, request, key);
    });
    // Done after a failure too, since an order without an answer may have taken lines off the
    // list. Nothing waits for it.
    void reload();
    // Without a draft the ticks stay, so that the user can try again.
    if (!draft) return;
    // Works on the ticks as they are now and removes only those ordered, so a line ticked while
    // the order was being saved keeps its tick.
    setTicks((now) => new Set([...now].filter((tick) => !pickedLines.map(tickOf).includes(tick))));
    show(t('insights.reorder.created'), { tone: 'success' });
    // The user may have left during the save and shouldn't be pulled away from where they are now.
    if (navigation.isFocused()) navigation.navigate('OrderDetail', { id: draft.id });
  };

  // Without the right to order, the footer is left out and the rows get `checked` as undefined
  // instead of false, so the lines can only be read. The choice of supplier appears only for those
  // who may order, and only when the group has no supplier of its own.
  return (
    <ScreenContainer
      testID="reorder-supplier"
      maxWidth="form"
      {...pull}
      footer={
        canOrder && (
          <StickyActionBar
            summary={
              <Text variant="bodyMedium">
                {t('insights.reorder.picked', { picked: pickedLines.length, count: lines.length })}
              </Text>
            }
          >
            <AppButton
              icon="clipboard-plus-outline"
              title={t('insights.reorder.create')}
              disabled={pickedLines.length === 0 || !supplierId}
              loading={save.busy}
              onPress={order}
              testID="reorder-create"
            />
          </StickyActionBar>
        )
      }
      list={sectionedList({
        sections: [{ key: group.key, items: lines }],
        keyOf: ({ productId }) => productId,
        renderRow: (suggestion) => (
          <SuggestionItem
            suggestion={suggestion}
            checked={canOrder ? ticks.has(tickOf(suggestion)) : undefined}
            onToggle={toggle}
          />
        ),
        header: (
          <>
            {embedded && (
              <SectionHeader title={title} subtitle={plural(lines.length, 'insights.units.product')} />
            )}
            {save.error && (
              // What was ordered without an answer has lost its ticks: there is nothing to try again.
              <FormError
                message={
                  pickedLines.length === 0 && wasLost
                    ? t('insights.reorder.maybeSaved')
                    : formMessage(save.error)
                }
              />
            )}
            {canOrder ? (
              <InfoNote>{t('insights.reorder.draftsOnly')}</InfoNote>
            ) : (
              <InfoNote tone="neutral">{t('insights.reorder.viewOnly')}</InfoNote>
            )}
            {canOrder && !usualSupplierId && (
              <SupplierChoice value={chosenSupplierId} onChange={setChosenSupplierId} />
            )}
          </>
        ),
      })}
    />
  );
}

interface SupplierChoiceProps {
  value: string | null;
  onChange: (supplierId: string) => void;
}

/** Of whom to order what has no supplier yet. */
function SupplierChoice({ value, onChange }: SupplierChoiceProps) {
  const t = useT();
  const { api, can } = useAuth();
  const canChoose = can('suppliers.view');
  // The hook has to be called on each render, so it stands above the early return; `enabled` keeps
  // it from asking for suppliers that the user may not see.
  const suppliers = useOptionalQuery(() => fetchActiveSuppliers(api), [], { enabled: canChoose });
  // Without the right to see suppliers none can be chosen, so `supplierId` stays null and the
  // order button disabled; the note tells why.
  if (!canChoose) return <InfoNote tone="warning">{t('insights.reorder.noSupplierNoPermission')}</InfoNote>;
  // The options are empty until the suppliers arrive, so the text for an empty list has to say
  // whether they are still loading.
  return (
    <SelectField
      label={t('insights.reorder.orderFrom')}
      placeholder={t('insights.reorder.chooseSupplier')}
      helper={t('insights.reorder.noSupplierHelper')}
      emptyText={t(
        suppliers.status === 'loading'
          ? 'insights.reorder.loadingSuppliers'
          : 'insights.reorder.noActiveSuppliers',
      )}
      options={(suppliers.data ?? []).map(({ id, name }) => ({ value: id, label: name }))}
      value={value}
      onChange={onChange}
      testID="reorder-order-from"
    />
  );
}
