/*
 * Builds a transfer from one or more lines and sends it, either between places of the user's
 * branch or to another branch. The outer component loads the branches, the locations and the first
 * line, and mounts the form only when all three are there. The form keeps the destination and
 * notes in its own state, while the lines live in a store shared with StockLines and the cards.
 * Saving checks both parts, sends one request, lifts the leave guard and opens the new transfer.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { SelectField } from '@/components/fields/SelectField';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { areLinesChanged, useFormLines } from '@/components/forms/useFormLines';
import { SplitColumns } from '@/components/layout/Columns';
import { ComesIntoSight } from '@/components/layout/ComesIntoSight';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DataScreen } from '@/components/states/DataScreen';
import { useSavedOnce } from '@/data/useSavedOnce';
import { useScreenData } from '@/data/useScreenData';
import { useStore } from '@/data/useStore';
import { fetchBranches, type BranchSummary } from '@/features/setup/branches/branch';
import { optional } from '@/format/typed';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { sendTransfer } from './transfer';
import {
  emptyLine,
  firstLine,
  NEW_TRANSFER,
  OF_PRODUCT,
  problemsOf,
  readFields,
  requestLine,
  type TransferFields,
  type TransferFormLine,
} from './transferFields';
import { TransferLineCard } from './TransferLineCard';
import { fetchLocations, type Location } from '../locations/location';
import { fetchProductStock } from '../productStock/productStock';
import { LocationsMissing, productsIn, StockLines } from '../StockLines';
import { countOf } from '../stockTexts';

type FormProps = ScreenProps<'TransferForm'>;

/** Moves stock to another place of the branch, or sends it to another branch. */
export function TransferFormScreen({ navigation, route }: FormProps) {
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';

  // The requests run side by side, and Promise.all fails as a whole if one of them fails, so the
  // form doesn't open with half its data.
  const form = useScreenData(async () => {
    const [branches, locations, first] = await Promise.all([
      fetchBranches(api),
      fetchLocations(api, branchId),
      firstLine(api, branchId, route.params ?? {}),
    ]);
    // Leaves out closed branches and the user's own, which is what a move within the branch is
    // for. If none remain, the form hides the choice between shelf and branch.
    const otherBranches = branches.filter(({ id, isActive }) => isActive && id !== branchId);
    return { otherBranches, locations, first };
  });

  // The early return covers loading and failure. TransferForm needs it, since its lines start from
  // the first line, which must be known when it mounts.
  if (!form.data) {
    return <DataScreen testID="transfer-form-screen" query={form} skeleton="form" maxWidth="form" />;
  }
  return <TransferForm {...form.data} navigation={navigation} route={route} />;
}

/**
 * The loaded data joins the screen's own props, because the form still needs navigation and route
 * for the leave guard and for moving on after a save.
 */
interface TransferFormProps extends FormProps {
  otherBranches: readonly BranchSummary[];
  locations: readonly Location[];
  first: TransferFormLine;
}

function TransferForm({ otherBranches, locations, first, navigation, route }: TransferFormProps) {
  const t = useT();
  const { api, branch } = useAuth();
  const branchId = branch?.branchId ?? '';
  const { show } = useSnackbar();
  const [fields, setFields] = useState(NEW_TRANSFER);
  /** How often the user was sent back to the branch, which wasn't chosen. */
  const [timesAsked, setTimesAsked] = useState(0);
  // Merges into the latest state, so two changes in a row don't overwrite each other's fields.
  const change = (changes: Partial<TransferFields>) => setFields((now) => ({ ...now, ...changes }));

  // The lines have a store of their own instead of a place in fields. The form reads the count,
  // the products and the changed state from it, and StockLines gets the same store to show and
  // edit the lines.
  const lines = useFormLines(() => [first]);
  const lineCount = useStore(lines, (state) => state.lines.length);
  const { run, busy, error } = useSavedOnce(
    t('stock.form.maybeSaved'),
    `transfer ${useStore(lines, productsIn)}`,
  );
  // Worked out anew on every render and not kept in state, so it can't fall out of step with the
  // fields. isBlocked disables the submit button and brings up the note about missing locations.
  const { isShelfMove, isBlocked, toBranchId } = readFields(fields, otherBranches, locations);
  // Sending to a branch counts as a change by itself, and switching back to a shelf move takes
  // that away again. Notes made up of spaces alone don't count.
  const isChanged = useStore(lines, areLinesChanged) || !isShelfMove || fields.notes.trim() !== '';
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);

  // Checks everything first, then sends, then leaves. Nothing is sent while the branch is missing
  // or a line has a problem.
  const save = async () => {
    const hasBranch = isShelfMove || toBranchId !== undefined;
    // Runs even if the branch is missing, so one press checks the lines as well as the branch. The
    // kind of move is passed on because a line's problems depend on it.
    const areLinesGood = lines.check((line) => problemsOf(line, isShelfMove));
    // Only one place can be brought into view, and the branch goes before the lines. The number
    // grows with each failed press, 0 to 1 to 2, so ComesIntoSight sees a new value every time; a
    // plain true would look the same on the second press. Any value above 0 also turns on the
    // field's error until a branch is chosen.
    if (!hasBranch) setTimesAsked(timesAsked + 1);
    else if (!areLinesGood) lines.showProblem();
    if (!areLinesGood || !hasBranch) return;

    const sent = await run((idempotencyKey) =>
      lines.send((all) => {
        // A shelf move carries the same branch at both ends, which is how TransferDetail
        // recognises it later. In the other case toBranchId has passed the check above, so its
        // fallback only satisfies the type.
        const request = {
          fromBranchId: branchId,
          toBranchId: isShelfMove ? branchId : (toBranchId ?? ''),
          notes: optional(fields.notes),
          lines: all.map((line) => requestLine(line, isShelfMove)),
        };
        return sendTransfer(api, request, idempotencyKey);
      }),
    );
    // Without an answer the user stays on the form with the lines still there, and FormError shows
    // the error that useSavedOnce reports.
    if (!sent) return;
    show(t(isShelfMove ? 'stock.form.moved' : 'stock.form.sent'), { tone: 'success' });
    // Must come before leaveForm. The fields still hold what was typed, so isChanged is still true
    // and the guard would hold up the way out.
    allowLeave();
    leaveForm({ navigation, route }, 'TransferDetail', { id: sent.id });
  };

  // The stock for a chosen product is loaded per line and always for the user's own branch, as
  // that is where the goods leave from. A failed load gives null for that product and leaves the
  // rest of the form usable.
  return (
    <ScreenContainer
      testID="transfer-form-screen"
      maxWidth="splitForm"
      footer={
        <StickyActionBar
          summary={
            <Text variant="bodyMedium">
              {t(isShelfMove ? 'stock.form.summaryShelf' : 'stock.form.summaryBranch', {
                lines: countOf(lineCount, 'line'),
              })}
            </Text>
          }
        >
          <AppButton
            icon={isShelfMove ? 'swap-horizontal' : 'truck-fast-outline'}
            title={t(isShelfMove ? 'stock.product.moveStock' : 'stock.form.sendTransfer')}
            loading={busy}
            disabled={isBlocked}
            onPress={() => void save()}
            testID="transfer-submit"
          />
        </StickyActionBar>
      }
    >
      <FormError message={formMessage(error)} />
      <SplitColumns
        shares={[2, 3]}
        left={
          <AppCard
            {...(otherBranches.length > 0
              ? { title: t('stock.form.whereTo'), icon: 'map-marker-radius-outline', iconTone: 'teal' }
              : { title: t('stock.form.details'), icon: 'note-text-outline', iconTone: 'slate' })}
          >
            {otherBranches.length > 0 && (
              <SegmentedField
                hideLabel
                label={t('stock.product.move')}
                options={[
                  { value: 'shelf', label: t('stock.form.modeShelf') },
                  { value: 'branch', label: t('stock.form.modeBranch') },
                ]}
                value={fields.to}
                onChange={(to) => change({ to })}
                testID="transfer-mode"
              />
            )}
            {!isShelfMove && (
              <ComesIntoSight times={timesAsked}>
                <SelectField
                  label={t('stock.form.toBranch')}
                  value={toBranchId}
                  options={otherBranches.map(({ id, name, code }) => ({
                    value: id,
                    label: `${name} (${code})`,
                  }))}
                  onChange={(id) => change({ toBranchId: id })}
                  error={timesAsked > 0 && !toBranchId ? message('stock.form.chooseBranch') : undefined}
                  testID="transfer-to-branch"
                />
              </ComesIntoSight>
            )}
            {isBlocked && (
              <LocationsMissing
                title={t('stock.form.needTwo')}
                body={t(locations.length === 0 ? 'stock.form.noLocations' : 'stock.form.oneLocation')}
                onOpenLocations={() => navigation.navigate('Locations')}
                testID="transfer-no-shelf-move"
              />
            )}
            <InfoNote compact>{t(isShelfMove ? 'stock.form.shelfNote' : 'stock.form.branchNote')}</InfoNote>
            <AppTextInput
              multiline
              label={t('stock.form.notes')}
              value={fields.notes}
              onChangeText={(notes) => change({ notes })}
              testID="transfer-notes"
            />
          </AppCard>
        }
        right={
          <StockLines
            lines={lines}
            emptyLine={emptyLine}
            forget={OF_PRODUCT}
            load={async (productId) => ({
              stock: await fetchProductStock(api, productId, branchId).catch(() => null),
            })}
            typedFirst="quantity"
            addTestID="transfer-add-line"
          >
            {(tools, chooseProduct) => (
              <TransferLineCard
                {...tools}
                locations={locations}
                isShelfMove={isShelfMove}
                onChooseProduct={chooseProduct}
              />
            )}
          </StockLines>
        }
      />
      {leaveDialog}
    </ScreenContainer>
  );
}
