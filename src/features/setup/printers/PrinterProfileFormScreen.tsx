/*
 * Loads a printer, or the presets for a new one, and lets the user type, check and save it. The
 * outer screen fetches and shows the form only once there is data, so the draft begins with loaded
 * values. Typed text stays text in the draft, which feeds the cards and the preview; submit checks
 * it and turns it into numbers. A successful save or a switch on or off leaves the screen, while a
 * refused save keeps what was typed.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useFieldFaults } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { SaveBar } from '@/components/forms/SaveBar';
import { SplitColumns } from '@/components/layout/Columns';
import { useLayoutChange } from '@/components/motion/useMovingValue';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import { messageText } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import {
  fieldsOf,
  faultsOf,
  inputOf,
  isDefaultAmong,
  placeOf,
  TYPED_FIELDS,
  withPreset,
  type TypedField,
} from './printerFields';
import { PaperCard, PresetCard, PrinterCard, ReceiptPreview } from './PrinterFormCards';
import {
  addPrinterProfile,
  fetchAllPrinterProfiles,
  fetchPrinterPresets,
  savePrinterProfile,
  setPrinterActive,
  type PrinterPreset,
  type PrinterProfile,
} from './printerProfile';

/** A new printer, or one to look at and to edit. */
export function PrinterProfileFormScreen({ navigation, route }: ScreenProps<'PrinterProfileForm'>) {
  const t = useT();
  const { api } = useAuth();
  // Missing for a new printer. Otherwise it gives the id to look for, a fallback and the title.
  const opened = route.params?.profile;
  const page = useScreenData(async () => {
    // Both requests run side by side, and one that fails makes the whole load fail. The presets
    // are skipped for an existing printer, which has no preset card.
    const [profiles, presets] = await Promise.all([
      fetchAllPrinterProfiles(api),
      opened ? [] : fetchPrinterPresets(api),
    ]);
    // The list that it was opened from may not know yet of the last change.
    const profile = opened ? (profiles.find(({ id }) => id === opened.id) ?? opened) : null;
    // The whole list goes along too, because the default mark of a new printer depends on the
    // others.
    return { profile, profiles, presets };
  }, [opened?.id]);
  useHeaderTitle(navigation, opened?.name ?? t('setup.printerForm.addTitle'));

  if (page.data) return <PrinterForm query={page} {...page.data} navigation={navigation} route={route} />;
  return <DataScreen testID="printer-form-screen" query={page} skeleton="form" maxWidth="splitForm" />;
}

/**
 * Without setData the form can reload the query but not overwrite what it loaded.
 */
interface PrinterFormProps extends Pick<ScreenProps<'PrinterProfileForm'>, 'navigation' | 'route'> {
  query: Omit<ScreenQuery<unknown>, 'setData'>;
  /** Null for a new one. */
  profile: PrinterProfile | null;
  /** All printers of the business. */
  profiles: readonly PrinterProfile[];
  /** The usual printers that a new one can begin as. */
  presets: readonly PrinterPreset[];
}

/** For which paper the server lays documents out, drawn as it is typed. */
function PrinterForm({ query, profile, profiles, presets, navigation, route }: PrinterFormProps) {
  const t = useT();
  const { api, can, canAt } = useAuth();
  const { show } = useSnackbar();
  // The base is the printer that the draft began from, null for a new one. Submit takes the id and
  // version from it, so that they belong to the values that were edited.
  const { base, fields, isChanged, change, save } = useDraft(profile, fieldsOf, {
    reload: query.reload,
    maybeSaved: t('setup.common.maybeSaved'),
  });
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  // Found by submit alone, so a message stays until the next press on Save, even when the field
  // has been corrected.
  const [faults, setFaults] = useState<ReturnType<typeof faultsOf>>({});
  useLayoutChange(fields.presetKey);
  const inputs = useFieldFaults(save.error, TYPED_FIELDS);
  // A printer of one branch needs the right in that branch. For a new one, or one of all branches,
  // no branch is named.
  const canEdit = profile?.branchId ? canAt(profile.branchId, 'settings.manage') : can('settings.manage');
  /** A new one begins as one of the usual printers: before that nothing can be typed. */
  const isUnchosen = !profile && fields.presetKey === '';
  // Worked out on each render, since the mark of a new printer is null until somebody touches the
  // switch. With a default receipt printer in the list it is false for a receipt preset, and turns
  // true on choosing a page preset if no page printer has the mark.
  const isDefault = isDefaultAmong(profiles, fields);

  // Joins two sources of faults under one name: what submit found comes before what the server
  // refused. Both use names such as paper.widthMm, so these must stay the server's names.
  const field = (name: TypedField) => {
    const { error: refused, ...input } = inputs.field(name);
    return { ...input, error: messageText(faults[name], t) ?? refused };
  };

  const card = { fields, onChange: change, field, canEdit };

  // The guard has to be released before leaveForm, or it would still see a changed draft and ask
  // whether to leave.
  const leave = (message: string, tone: 'success' | 'neutral') => {
    show(message, { tone });
    allowLeave();
    leaveForm({ navigation, route });
  };

  // A fault ends it before any request. The focus goes to the topmost wrong field, because
  // TYPED_FIELDS runs from top to bottom.
  const submit = async () => {
    const found = faultsOf(fields);
    setFaults(found);
    const first = TYPED_FIELDS.find((name) => found[name]);
    if (first) return inputs.focus(first);
    // The mark is added here because inputOf leaves it out: the draft may still hold null, and the
    // server gets the value that the switch shows.
    const input = { ...inputOf(fields), isDefault };
    // An existing printer is sent with its version and without kind and branch, which are fixed. A
    // new one needs both, and the key that marks a repeated request as the same one.
    const saved = await save.run((key) =>
      base
        ? savePrinterProfile(api, base, input)
        : addPrinterProfile(api, { ...input, ...placeOf(fields) }, key),
    );
    if (saved) leave(t('setup.printerForm.saved'), 'success');
  };

  // A new printer shows just the presets and a hint until one is chosen, with Save blocked.
  // Switching on or off sends its own request at once and takes nothing from the draft.
  return (
    <DataScreen
      testID="printer-form-screen"
      query={query}
      maxWidth="splitForm"
      footer={
        canEdit && (
          <SaveBar
            title={t('setup.printerForm.save')}
            isNew={profile === null}
            isChanged={isChanged}
            isBlocked={isUnchosen}
            busy={save.busy}
            onSave={() => void submit()}
            testID="printer-save"
          />
        )
      }
    >
      {() => (
        <>
          <FormError message={formMessage(save.error)} />
          {!profile && (
            <PresetCard
              presets={presets}
              chosen={fields.presetKey}
              canEdit={canEdit}
              onChoose={(preset, last) => change(withPreset(fields, preset, last))}
            />
          )}
          {isUnchosen ? (
            <InfoNote>{t('setup.printerForm.pickHint')}</InfoNote>
          ) : (
            <SplitColumns
              left={
                <>
                  <PrinterCard {...card} isNew={!profile} isDefault={isDefault} faultOf={inputs.faultOf} />
                  <PaperCard {...card} />
                </>
              }
              right={<ReceiptPreview fields={fields} />}
            />
          )}
          {profile && canEdit && (
            <ActivationZone
              record={profile}
              stop={{
                hint: t('setup.printerForm.offBody'),
                button: t('setup.printerForm.turnOff'),
                icon: 'printer-off-outline',
                title: t('setup.printerForm.confirmTitle'),
                message: t('setup.printerForm.confirmBody'),
                confirm: t('setup.printerForm.confirmOff'),
              }}
              resume={{
                heading: t('setup.printerForm.printer'),
                hint: t('setup.printerForm.onBody'),
                button: t('setup.printerForm.turnOn'),
                icon: 'printer-check',
              }}
              send={({ id }, isActive, key) => setPrinterActive(api, id, isActive, key)}
              onDone={({ isActive }) =>
                leave(t(isActive ? 'setup.printerForm.turnedOn' : 'setup.printerForm.turnedOff'), 'neutral')
              }
              testID="printer-toggle"
            />
          )}
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}
