/*
 * Lets somebody correct the stock of their branch by giving a reason, notes and lines of products.
 * The outer screen loads the locations and a first line, and mounts the form only when both are
 * there, so the form can take them as starting values. The lines live in the store from
 * useFormLines, while reason and notes are React state; checks and the request draw on both. After
 * a successful save the form gives way to the detail page of the new adjustment.
 */
import { useEffect, useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { areLinesChanged, useFormLines } from '@/components/forms/useFormLines';
import { SplitColumns } from '@/components/layout/Columns';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { fetchSettings } from '@/features/setup/settings/organizationSettings';
import { optional } from '@/format/typed';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  mayApproveOwn,
  needsNotes,
  reasonMeta,
  requestAdjustment,
  type AdjustmentReason,
} from './adjustment';
import {
  emptyLine,
  firstLine,
  lacksNotes,
  OF_PRODUCT,
  problemsOf,
  requestLine,
  underOtherReason,
  USUAL_REASON,
  type AdjustmentFormLine,
} from './adjustmentFields';
import { AdjustmentLineCard } from './AdjustmentLineCard';
import { reasonOptions } from './adjustmentTexts';
import { fetchBatches } from '../batches/batch';
import { fetchLocations, type Location } from '../locations/location';
import { LocationsMissing, productsIn, StockLines } from '../StockLines';
import { countOf } from '../stockTexts';

type FormProps = ScreenProps<'AdjustmentForm'>;

/** Corrects the stock of the branch, or asks somebody who may. */
export function AdjustmentFormScreen({ navigation, route }: FormProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';
  const { reason } = route.params ?? {};
  // Undefined without a reason and 0 for a reason that can go either way. Both make
  // Boolean(direction) false, so the title below is only for reasons that clearly add or remove.
  const direction = reason && reasonMeta(reason).direction;
  useHeaderTitle(
    navigation,
    reason === 'OpeningStock' ? t('stock.reason.openingStock') : t('stock.adjust.titleWriteOff'),
    Boolean(direction),
  );

  // The locations are awaited first because firstLine needs them to prepare its line.
  const form = useScreenData(async () => {
    const locations = await fetchLocations(api, branchId);
    return { locations, first: await firstLine(api, branchId, route.params ?? {}, locations) };
  });

  if (!form.data) {
    return <DataScreen testID="adjustment-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  return <AdjustmentForm {...form.data} navigation={navigation} route={route} />;
}

interface AdjustmentFormProps extends FormProps {
  locations: readonly Location[];
  first: AdjustmentFormLine;
}

function AdjustmentForm({ locations, first, navigation, route }: AdjustmentFormProps) {
  const t = useT();
  const { api, branch, can } = useAuth();
  const branchId = branch?.branchId ?? '';
  const { show } = useSnackbar();
  // Held in state so that it stays what it was at the first render; isChanged needs this fixed
  // point to compare with.
  const [firstReason] = useState(route.params?.reason ?? USUAL_REASON);
  const [reason, setReason] = useState(firstReason);
  const [notes, setNotes] = useState('');
  const notesField = useRef<TextInput>(null);
  // Set by a save attempt and not by typing, so the field doesn't complain before anyone has
  // tried. The field also checks lacksNotes again, which clears the error as soon as the notes
  // suffice.
  const [asksForNotes, setAsksForNotes] = useState(false);

  const lines = useFormLines(() => [first]);
  const lineCount = useStore(lines, (state) => state.lines.length);
  // The second text changes with the chosen products: lines about p1 and p2 give "adjustment p1
  // p2". A line without a product adds only an empty piece.
  const { run, busy, error } = useSavedOnce(
    t('stock.form.maybeSaved'),
    `adjustment ${useStore(lines, productsIn)}`,
  );
  // Changing the reason and then back again counts as no change, and so do notes made up of
  // blanks.
  const isChanged = useStore(lines, areLinesChanged) || reason !== firstReason || notes.trim() !== '';
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);

  // What is opened from a batch asks for one thing only.
  const { key: firstKey } = first;
  const onlyLacksQuantity = Boolean(first.batchId && first.locationId);
  // Runs after rendering, when the line is on the page. It depends on the key and not on the first
  // object, so a new object with the same key doesn't move the focus again while somebody types.
  useEffect(() => {
    if (onlyLacksQuantity) lines.goTo(firstKey, 'quantity');
  }, [lines, firstKey, onlyLacksQuantity]);

  const mayApprove = can('inventory.adjust.approve');
  const settings = useOptionalQuery(() => fetchSettings(api), [], { enabled: mayApprove, staleMs: 0 });
  // Governs only the icon, the button's title and the note about what will happen. Without the
  // permission to approve it is false and the settings aren't fetched.
  const changesNow = mayApprove && mayApproveOwn(settings.data);
  // One object for the line cards, the checks and the request, so that all of them judge a line by
  // the same reason and locations.
  const setting = { reason, locations };

  const chooseReason = (chosen: AdjustmentReason) => {
    setReason(chosen);
    lines.update((all) => all.map((line) => underOtherReason(line, reason)));
  };

  const save = async () => {
    const isUnexplained = lacksNotes(reason, notes);
    setAsksForNotes(isUnexplained);
    // Checked even when the notes are missing, so that one attempt brings up the problems of both.
    const areLinesGood = lines.check((line) => problemsOf(line, setting));
    // Only one place can have the focus, and missing notes come before faulty lines.
    if (isUnexplained) notesField.current?.focus();
    else if (!areLinesGood) lines.showProblem();
    if (!areLinesGood || isUnexplained) return;

    // run supplies the idempotency key and lines.send the lines. The request is built inside the
    // callback, from the lines that are handed over at that moment.
    const saved = await run((idempotencyKey) =>
      lines.send((all) => {
        const request = {
          branchId,
          reason,
          notes: optional(notes),
          lines: all.map((line) => requestLine(line, setting)),
        };
        return requestAdjustment(api, request, idempotencyKey);
      }),
    );
    // Without a result the form stays as it is, with its entries kept, and an error from run
    // appears above it.
    if (!saved) return;
    // The status in the answer chooses the message, not changesNow, which is only this form's
    // forecast. Any status but Approved is announced as a request that was sent.
    show(t(saved.status === 'Approved' ? 'stock.adjust.posted' : 'stock.adjust.sent'), { tone: 'success' });
    // Has to come before leaving: the entries still differ from the starting values, so the guard
    // would otherwise hold the user back.
    allowLeave();
    leaveForm({ navigation, route }, 'AdjustmentDetail', { id: saved.id });
  };

  // A failed load of batches becomes null instead of an error, because StockLines awaits load
  // without catching anything. In a line with its product, typing starts at the batch number for
  // reasons that add stock and at the quantity for all others, including those with direction 0.
  return (
    <ScreenContainer
      testID="adjustment-form-screen"
      maxWidth="splitForm"
      footer={
        <StickyActionBar>
          <AppButton
            icon={changesNow ? 'check' : 'send'}
            title={t(changesNow ? 'stock.adjust.saveNow' : 'stock.adjust.send', {
              lines: countOf(lineCount, 'line'),
            })}
            loading={busy}
            onPress={() => void save()}
            testID="adjustment-submit"
          />
        </StickyActionBar>
      }
    >
      <FormError message={formMessage(error)} />
      <SplitColumns
        shares={[2, 3]}
        left={
          <AppCard title={t('stock.adjust.why')} subtitle={t('stock.adjust.whySubtitle')}>
            <ReasonChoice reason={reason} onChange={chooseReason} />
            <AppTextInput
              ref={notesField}
              multiline
              label={t(needsNotes(reason) ? 'stock.adjust.notesRequired' : 'stock.form.notes')}
              value={notes}
              onChangeText={setNotes}
              error={asksForNotes && lacksNotes(reason, notes) ? message('stock.adjust.errNotes') : undefined}
              testID="adjustment-notes"
            />
            <InfoNote compact>
              {t(changesNow ? 'stock.adjust.changesNow' : 'stock.adjust.nothingChanges')}
            </InfoNote>
          </AppCard>
        }
        right={
          <>
            {locations.length === 0 && (
              <LocationsMissing
                title={t('stock.adjust.noLocationsTitle')}
                body={t('stock.adjust.noLocationsBody')}
                onOpenLocations={() => navigation.navigate('Locations')}
              />
            )}
            <StockLines
              lines={lines}
              emptyLine={() => emptyLine(firstReason)}
              forget={OF_PRODUCT}
              load={async (productId) => ({
                batches: await fetchBatches(api, productId, branchId).catch(() => null),
              })}
              typedFirst={reasonMeta(reason).direction > 0 ? 'batchNumber' : 'quantity'}
              addTestID="adjustment-add-line"
            >
              {(tools, chooseProduct, goOn) => (
                <AdjustmentLineCard
                  {...tools}
                  setting={setting}
                  onChooseProduct={chooseProduct}
                  onDone={goOn}
                />
              )}
            </StockLines>
          </>
        }
      />
      {leaveDialog}
    </ScreenContainer>
  );
}

interface ReasonChoiceProps {
  reason: AdjustmentReason;
  onChange: (reason: AdjustmentReason) => void;
}

function ReasonChoice({ reason, onChange }: ReasonChoiceProps) {
  const t = useT();
  const effectOf = (value: AdjustmentReason) => {
    const { direction } = reasonMeta(value);
    // Zero has to be handled first, or the comparison below would present a reason that goes
    // either way as one that removes.
    if (direction === 0) return t('stock.adjust.tileEither');
    return t(direction > 0 ? 'stock.adjust.tileAdds' : 'stock.adjust.tileRemoves');
  };
  // Icon and effect are looked up from each option's value, so the tiles agree with the direction
  // that the rest of the form uses.
  return (
    <ChoiceChips
      variant="tiles"
      columns={2}
      label={t('stock.adjust.reason')}
      options={reasonOptions().map((option) => ({
        ...option,
        icon: reasonMeta(option.value).icon,
        description: effectOf(option.value),
      }))}
      value={reason}
      onChange={onChange}
      testID="adjustment-reason"
    />
  );
}
