/*
 * Lists a product's packs and lets a manager add, rename, retire or choose the default one. One
 * state value decides which of the add and edit dialogs is open, and retiring hands over from the
 * edit dialog to a separate confirmation. Each successful change yields a whole product, which
 * goes up through onChanged with a message; the list is then drawn again from the product that
 * comes back down as a prop. Nothing here keeps its own list of packs.
 */
import { useState } from 'react';

import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { FormError } from '@/components/feedback/FormError';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { FlashRow } from '@/components/lists/FlashRow';
import { ListGroup } from '@/components/lists/ListGroup';
import { AppDialog } from '@/components/overlays/AppDialog';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import { FieldsDialog } from '@/components/overlays/FieldsDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useDraft } from '@/data/useDraft';
import { useRecordAction } from '@/data/useRecordAction';
import { typedCount } from '@/format/typed';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { ProductPart } from './useChangedParts';
import {
  addPack,
  makePackDefault,
  mayRetirePack,
  renamePack,
  retirePack,
  type ProductPack,
} from '../products/pack';
import type { Product } from '../products/product';
import { describePack, unitWord } from '../products/unitTexts';

/** The packs in which a product is sold. */
export function PackGroup({ product, canManage, flashOf, reload, onChanged }: ProductPart) {
  const t = useT();
  const { api } = useAuth();
  // A single value rather than two flags, so the add and edit dialogs can't both be open.
  const [open, setOpen] = useState<'add' | 'edit' | null>(null);
  // The pack as it was when its pencil was pressed. The dialog looks it up again by id in the
  // current product and falls back on this copy if it is no longer there. Closing doesn't clear
  // it: the dialog stays mounted with visible false, and the retirement still has its pack to ask
  // about.
  const [edited, setEdited] = useState<ProductPack>();
  // Serves as the key of the edit dialog: when it changes, React mounts the dialog anew, and its
  // draft starts from the pack instead of from what was typed before.
  const opening = useOpening(open === 'edit');
  const close = () => setOpen(null);
  // The unit word for the label and suffix of the field that asks how many units a pack holds.
  const units = unitWord(product.baseUnit, true);

  // Asking and sending are separate: ask(pack) starts the confirmation, and send goes out with the
  // pack that was asked about. The idempotency key travels with the request, so a repeat under the
  // same key can be recognised as the same retirement.
  const retirement = useRecordAction({
    send: (pack: ProductPack, { idempotencyKey }) => retirePack(api, product.id, pack.id, idempotencyKey),
    onDone: (changed) => onChanged(changed, t('catalog.detail.packRetired')),
    onRefused: reload,
    // Tells from the product at hand whether the pack is already retired. With pack 'box' listed
    // as inactive the result is the product itself; if it is still active, or not listed, the
    // result is false.
    outcome: (pack) => product.packs.some(({ id, isActive }) => id === pack.id && !isActive) && product,
    byWhomever: true,
  });

  return (
    <>
      <ListGroup
        title={t('catalog.detail.packsTitle')}
        subtitle={t('catalog.detail.packsSubtitle')}
        headerAction={
          canManage
            ? {
                label: t('catalog.detail.addPack'),
                icon: 'plus',
                onPress: () => setOpen('add'),
                testID: 'product-add-pack',
              }
            : undefined
        }
      >
        {product.packs.map((pack) => (
          <FlashRow
            key={pack.id}
            flash={flashOf(pack.id)}
            title={describePack(pack, product.baseUnit)}
            description={pack.isActive ? null : t('catalog.detail.retired')}
            leading={{ icon: 'package-variant' }}
            disabled={!pack.isActive}
            trailing={
              (pack.isDefault || (canManage && pack.isActive)) && (
                <>
                  {pack.isDefault && (
                    <StatusChip size="sm" tone="success" label={t('catalog.detail.default')} />
                  )}
                  {canManage && pack.isActive && (
                    <AppIconButton
                      icon="pencil-outline"
                      accessibilityLabel={t('catalog.detail.editPack', {
                        name: localizeWord('packName', pack.name),
                      })}
                      onPress={() => {
                        // The pack is set together with the opening, so the dialog's first visible
                        // render already has the right one.
                        setEdited(pack);
                        setOpen('edit');
                      }}
                    />
                  )}
                </>
              )
            }
            testID={`product-pack-${pack.id}`}
          />
        ))}
      </ListGroup>

      <FieldsDialog
        visible={open === 'add'}
        title={t('catalog.detail.addPack')}
        fields={[
          { key: 'name', label: t('catalog.detail.packName'), helper: t('catalog.detail.packNameHelper') },
          {
            key: 'unitsPerPack',
            label: t('catalog.detail.unitsPerPack', { unit: units }),
            helper: t('catalog.detail.unitsPerPackHelper'),
            keyboardType: 'number-pad',
            suffix: units,
          },
        ]}
        confirmLabel={t('catalog.detail.add')}
        onConfirm={async ({ name = '', unitsPerPack }) => {
          // Outer spaces are cut from the name, so ' Box ' is sent as 'Box'. The count is typed
          // text too, and text that isn't a plain number is still sent, for the server to refuse:
          // '1e2' goes out as 0.
          const pack = { name: name.trim(), unitsPerPack: typedCount(unitsPerPack) };
          // The await comes first on purpose: if the server refuses, neither the message nor the
          // closing below is reached, and the dialog keeps what was typed.
          onChanged(await addPack(api, product.id, pack), t('catalog.detail.packAdded'));
          close();
        }}
        reload={reload}
        onDismiss={close}
        testID="new-pack"
      />
      {edited && (
        <EditPackDialog
          key={opening}
          visible={open === 'edit'}
          product={product}
          pack={product.packs.find(({ id }) => id === edited.id) ?? edited}
          reload={reload}
          onChanged={(changed, message) => {
            // Reached only after a successful change, so a refused rename leaves the dialog open
            // with its error.
            onChanged(changed, message);
            close();
          }}
          onRetire={() => {
            // The edit dialog closes before the confirmation is asked for, so that the two don't
            // stand on top of each other. No request has been sent at this point; cancelling
            // leaves the pack as it was.
            close();
            retirement.ask(edited);
          }}
          onDismiss={close}
        />
      )}
      <ConfirmDialog
        {...retirement.dialog}
        destructive
        title={t('catalog.detail.retirePackTitle', {
          name: localizeWord('packName', retirement.asked?.name ?? ''),
        })}
        message={t('catalog.detail.retirePackMessage')}
        confirmLabel={t('catalog.detail.retirePack')}
      />
    </>
  );
}

/**
 * The parent owns visibility and the product; the dialog reports a finished change through
 * onChanged and leaves the retirement to the parent.
 */
interface EditPackDialogProps extends DialogControl, Pick<ProductPart, 'product' | 'reload' | 'onChanged'> {
  pack: ProductPack;
  /**
   * Called on the press itself, before anything is confirmed or sent.
   */
  onRetire: () => void;
}

/** Renames a pack. One that isn't the default can also become it, or be retired. */
function EditPackDialog({
  visible,
  product,
  pack,
  reload,
  onChanged,
  onRetire,
  onDismiss,
}: EditPackDialogProps) {
  const t = useT();
  const { api } = useAuth();
  // The name is the one field in the draft, so a change of default or units elsewhere is no part
  // of what a rename sends.
  const draft = useDraft(pack, ({ name }) => ({ name }), {
    reload,
    // Fetches the whole product again and picks this pack out of it by id. The result is undefined
    // when the reload brings no product or the pack is no longer in it.
    latest: async () => (await reload())?.packs.find(({ id }) => id === pack.id),
  });
  // Renaming and making default share this one run, so either of them disables the buttons for
  // both, and the error shown belongs to whichever ran last.
  const { run, busy, error } = draft.save;

  // Passes the product in the answer on to the parent. There is no catch here: a rejection has to
  // travel on to run, which the dialog reads its error from.
  const change = (answer: Promise<Product>, message: string) =>
    answer.then((changed) => onChanged(changed, message));

  // The title describes the pack as it is saved, not the name being typed. Making default ignores
  // the draft, so a name typed but not confirmed isn't sent with it.
  return (
    <AppDialog
      visible={visible}
      title={describePack(pack, product.baseUnit)}
      confirmLabel={t('catalog.detail.rename')}
      loading={busy}
      onConfirm={() =>
        void run((_key, { name }) =>
          change(renamePack(api, product.id, pack.id, name.trim()), t('catalog.detail.packRenamed')),
        )
      }
      onDismiss={onDismiss}
      testID="edit-pack"
    >
      <AppTextInput
        label={t('catalog.detail.packName')}
        value={draft.fields.name}
        onChangeText={(name) => draft.change({ name })}
        error={fieldErrors(error, { typed: ['name'] }).name}
        testID="edit-pack-name"
      />
      {!pack.isDefault && (
        <AppButton
          variant="tonal"
          icon="star-outline"
          title={t('catalog.detail.makeDefault')}
          disabled={busy}
          onPress={() =>
            void run(() =>
              change(makePackDefault(api, product.id, pack.id), t('catalog.detail.defaultChanged')),
            )
          }
        />
      )}
      {mayRetirePack(pack) && (
        <AppButton
          variant="destructive"
          icon="archive-outline"
          title={t('catalog.detail.retirePackButton')}
          disabled={busy}
          onPress={onRetire}
        />
      )}
      <FormError message={dialogMessage(error, ['name'])} />
    </AppDialog>
  );
}
