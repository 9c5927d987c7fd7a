/*
 * Edits one location of a branch, or adds a new one, in a dialog. The target says which of the two
 * it is and, for a new place, where it starts out. A draft holds the typed values against the
 * location as it was loaded, and saving and reactivating go through the draft's single save
 * runner, so they share its busy state and its error. Results go back to the parent through
 * callbacks: the parent closes the dialog, reloads the list and takes care of retiring.
 */
import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { ChoiceChips } from '@/components/fields/ChoiceChips';
import { SelectField } from '@/components/fields/SelectField';
import { FormGrid } from '@/components/layout/FormGrid';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useDraft } from '@/data/useDraft';
import { optional } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import {
  actOnLocation,
  addLocation,
  changeLocation,
  kindIcon,
  mayRetire,
  newLocation,
  type Location,
} from './location';
import { locationKindOptions } from './locationTexts';

/** A location to change, or the location in which a new one is to be; null for the top level. */
export type LocationTarget = { location: Location } | { inside: Location | null };

/**
 * The visibility and closing of the dialog come from DialogControl and are passed on to AppDialog
 * unchanged.
 */
interface LocationDialogProps extends DialogControl {
  /**
   * Undefined when the dialog is about nothing; the form then falls back to the values of a new
   * place at the top level.
   */
  target: LocationTarget | undefined;
  /** The places of the branch as they are now. */
  locations: readonly Location[];
  /**
   * Handed to the draft, which can use it to get the current locations.
   */
  reload: () => Promise<unknown>;
  /**
   * Called after success alone: 'saved' for an added or changed place, 'restored' for one that is
   * in use again.
   */
  onSaved: (message: 'saved' | 'restored') => void;
  /**
   * The dialog sends no retire request itself; it just reports that the user asked for it.
   */
  onRetire: (location: Location) => void;
}

/** Adds a location or changes one. Every opening begins anew. */
export function LocationDialog(dialog: LocationDialogProps) {
  // A different key makes React drop the old form with its draft and error and mount a fresh one.
  // The state therefore has to live in OneOpening; kept here, it would survive from one opening to
  // the next.
  return <OneOpening key={useOpening(dialog.visible)} {...dialog} />;
}

/**
 * The select field's value for having no parent. The other options use location ids as values, so
 * this must not equal any id.
 */
const TOP = '';

/**
 * The form of a single opening. It takes its own props out of the set, and the rest goes to
 * AppDialog.
 */
function OneOpening({ target, locations, reload, onSaved, onRetire, ...dialog }: LocationDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  // At most one of these two is set. Both are null when a place is added at the top level.
  const opened = target && 'location' in target ? target.location : null;
  const inside = target && 'inside' in target ? target.inside : null;
  // Suggested name and kind for a new place, worked out from those that exist. A location being
  // edited brings its own.
  const begun = newLocation(locations, t('stock.locations.shopFloor'));
  // The base is looked up in the current list by id, so after a reload the draft compares with the
  // newest version and not with the one that was opened; the opened one serves if the list no
  // longer has it. For a new place the base is null. Its parent is then the place it was opened
  // in: adding inside Rack starts with Rack's id, adding from the main button starts with TOP.
  const draft = useDraft(
    locations.find(({ id }) => id === opened?.id) ?? opened,
    (location) => ({
      name: location?.name ?? begun.name,
      code: location?.code ?? '',
      kind: location?.kind ?? begun.kind,
      parentId: location?.parentId ?? inside?.id ?? TOP,
    }),
    { reload },
  );
  // A null base means adding. It decides the title, the request that is sent and whether the
  // button at the bottom appears.
  const { base: edited, fields, change } = draft;
  const { run, busy, error } = draft.save;
  // Only the name and the code have room for an error of their own. The same two names go to
  // dialogMessage for the general message, so keep both lists in step.
  const errors = fieldErrors(error, { typed: ['name', 'code'] });

  // On failure onSaved isn't called, so the dialog stays open with the typed values and the error.
  const save = async () => {
    const { name, code, kind, parentId } = fields;
    // Trimmed here and not while typing, so that a space between two words can be typed: " Rack 2
    // " is sent as "Rack 2".
    const input = { name: name.trim(), code: optional(code), kind, parentId: parentId || null };
    // Adding passes on the runner's idempotency key, so that a repeated request needn't create a
    // second place. A change names the location it applies to and goes without the key.
    const isSaved = await run((idempotencyKey) =>
      edited
        ? changeLocation(api, edited, input)
        : addLocation(api, branch?.branchId ?? '', input, idempotencyKey),
    );
    if (isSaved) onSaved('saved');
  };
  // Sends nothing but the activation; edits in the form that haven't been saved are not part of
  // it.
  const useAgain = async (location: Location) => {
    const isRestored = await run(() => actOnLocation(api, location, 'activate', newId()));
    if (isRestored) onSaved('restored');
  };

  // The choice of parent leaves out retired places and the edited place, which can't lie inside
  // itself. Options are labelled by path, as shelves in different racks may share a name.
  return (
    <AppDialog
      {...dialog}
      scroll
      title={t(edited ? 'stock.locations.editTitle' : 'stock.locations.add')}
      confirmLabel={t('stock.reorder.save')}
      loading={busy}
      onConfirm={() => void save()}
    >
      <FormError message={dialogMessage(error, ['name', 'code'])} />
      <FormGrid>
        <AppTextInput
          label={t('stock.locations.name')}
          value={fields.name}
          onChangeText={(name) => change({ name })}
          error={errors.name}
          testID="location-name"
        />
        <AppTextInput
          label={t('stock.locations.code')}
          value={fields.code}
          onChangeText={(code) => change({ code })}
          autoCapitalize="characters"
          error={errors.code}
          testID="location-code"
        />
        <FormGrid.Full>
          <ChoiceChips
            label={t('stock.locations.kind')}
            options={locationKindOptions().map((option) => ({ ...option, icon: kindIcon(option.value) }))}
            value={fields.kind}
            onChange={(kind) => change({ kind })}
            testID="location-kind"
          />
        </FormGrid.Full>
        <FormGrid.Full>
          <SelectField
            label={t('stock.locations.inside')}
            options={[
              { value: TOP, label: t('stock.locations.topLevel') },
              ...locations
                .filter(({ id, isActive }) => isActive && id !== edited?.id)
                .map(({ id: value, path: label }) => ({ value, label })),
            ]}
            value={fields.parentId}
            onChange={(parentId) => change({ parentId })}
            testID="location-parent"
          />
        </FormGrid.Full>
      </FormGrid>
      {edited && <UseOrRetire location={edited} onRetire={onRetire} onUseAgain={useAgain} />}
    </AppDialog>
  );
}

/**
 * Gets the draft's base and not the typed fields, so the button follows the stored state.
 */
interface UseOrRetireProps {
  location: Location;
  onRetire: (location: Location) => void;
  onUseAgain: (location: Location) => Promise<void>;
}

/**
 * Offers one of three things: reactivation for a retired place, a note for one that may not be
 * retired, or the retire button. The two buttons can share a test id because they never appear
 * together.
 */
function UseOrRetire({ location, onRetire, onUseAgain }: UseOrRetireProps) {
  const t = useT();
  // Tested first, so a retired place gets its way back whatever mayRetire would say about it.
  if (!location.isActive) {
    return (
      <AppButton
        variant="text"
        icon="undo-variant"
        title={t('stock.locations.useAgain')}
        onPress={() => void onUseAgain(location)}
        testID="location-toggle"
      />
    );
  }
  // A note instead of a disabled button, so that the user learns the reason.
  if (!mayRetire(location)) {
    return <InfoNote compact>{t('stock.locations.receivingNoRetire')}</InfoNote>;
  }
  // Only reports the wish to retire. The parent's confirmation comes before any request.
  return (
    <AppButton
      variant="destructive"
      icon="archive-arrow-down-outline"
      title={t('stock.locations.retireLocation')}
      onPress={() => onRetire(location)}
      testID="location-toggle"
    />
  );
}
