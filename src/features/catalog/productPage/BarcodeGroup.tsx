/*
 * Lists a product's barcodes and lets those who may manage the catalog add or retire them. Both
 * actions go to the server and come back as a changed product, which is passed to the parent with
 * a message; the list is then drawn from the product the parent hands down, and no copy of it is
 * kept here. Adding has its own dialog with a draft, while retiring asks for confirmation first.
 * When an action fails, the product is reloaded.
 */
import { useState } from 'react';

import { dialogMessage, fieldErrors } from '@/api/formErrors';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { StatusChip } from '@/components/display/StatusChip';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { FlashRow } from '@/components/lists/FlashRow';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { useAction } from '@/data/useAction';
import { useRecordAction } from '@/data/useRecordAction';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { ProductPart } from './useChangedParts';
import { PackField } from '../picker/PackField';
import {
  addBarcode,
  retireBarcode,
  usualBarcode,
  type NewBarcode,
  type ProductBarcode,
} from '../products/barcode';

/** The barcodes of a product. */
export function BarcodeGroup({ product, canManage, flashOf, reload, onChanged }: ProductPart) {
  const t = useT();
  const { api } = useAuth();
  const [isAdding, setIsAdding] = useState(false);
  // Serves as the key of the add dialog. A new key mounts the dialog afresh, which is what
  // discards the draft and the error of an earlier opening.
  const opening = useOpening(isAdding);
  const retirement = useRecordAction({
    // The idempotency key goes along so that a repeated request can be recognised as the same one.
    send: ({ id }: ProductBarcode, { idempotencyKey }) => retireBarcode(api, product.id, id, idempotencyKey),
    onDone: (changed) => onChanged(changed, t('catalog.detail.barcodeRetired')),
    onRefused: reload,
    // Reads from the current product whether the barcode is already retired: the product itself if
    // the barcode is listed and inactive, otherwise false. A barcode that is no longer listed
    // gives false too.
    outcome: (barcode) =>
      product.barcodes.some(({ id, isActive }) => id === barcode.id && !isActive) && product,
    byWhomever: true,
  });

  // Retired barcodes stay in the list, disabled and with a chip, and lose the button to retire
  // them. An empty list shows a row in their place, worded by whether the user can add one.
  return (
    <>
      <ListGroup
        title={t('catalog.detail.barcodesTitle')}
        subtitle={t('catalog.detail.barcodesSubtitle')}
        headerAction={
          canManage
            ? {
                label: t('catalog.detail.addBarcode'),
                icon: 'plus',
                onPress: () => setIsAdding(true),
                testID: 'product-add-barcode',
              }
            : undefined
        }
      >
        {product.barcodes.map((barcode) => (
          <FlashRow
            key={barcode.id}
            flash={flashOf(barcode.id)}
            title={barcode.code}
            description={localizeWord('packName', barcode.packName)}
            leading={{ icon: 'barcode' }}
            disabled={!barcode.isActive}
            trailing={
              barcode.isActive ? (
                <>
                  <StatusChip
                    size="sm"
                    variant="soft"
                    label={t(
                      barcode.kind === 'Gtin' ? 'catalog.detail.kindGtin' : 'catalog.detail.kindInternal',
                    )}
                  />
                  {canManage && (
                    <AppIconButton
                      icon="archive-outline"
                      accessibilityLabel={t('catalog.detail.retireBarcodeLabel', { code: barcode.code })}
                      onPress={() => retirement.ask(barcode)}
                    />
                  )}
                </>
              ) : (
                <StatusChip size="sm" variant="outline" label={t('catalog.detail.retired')} />
              )
            }
            testID={`product-barcode-${barcode.code}`}
          />
        ))}
        {product.barcodes.length === 0 && (
          <ListRow
            title={t('catalog.detail.noBarcodes')}
            description={t(canManage ? 'catalog.detail.noBarcodesManage' : 'catalog.detail.noBarcodesView')}
            leading={{ icon: 'barcode-off' }}
          />
        )}
      </ListGroup>

      <AddBarcodeDialog
        key={opening}
        visible={isAdding}
        product={product}
        reload={reload}
        onChanged={(changed, message) => {
          // The dialog calls this only after a successful add, so a failed one stays open with
          // what was typed.
          onChanged(changed, message);
          setIsAdding(false);
        }}
        onDismiss={() => setIsAdding(false)}
      />
      <ConfirmDialog
        {...retirement.dialog}
        destructive
        title={t('catalog.detail.retireBarcodeTitle', { code: retirement.asked?.code })}
        message={t('catalog.detail.retireBarcodeMessage')}
        confirmLabel={t('catalog.detail.retire')}
      />
    </>
  );
}

/**
 * Holds the draft of a new barcode from opening to confirming. The parent closes it through
 * `visible`; it never closes itself.
 */
function AddBarcodeDialog({
  visible,
  product,
  reload,
  onChanged,
  onDismiss,
}: DialogControl & Pick<ProductPart, 'product' | 'reload' | 'onChanged'>) {
  const t = useT();
  const { api } = useAuth();
  const { run, busy, error } = useAction();
  // The initial value is worked out once, on mounting. A reload that brings a new `product` while
  // the dialog is open therefore leaves the user's input alone.
  const [barcode, setBarcode] = useState(() => usualBarcode(product));
  const { code, kind, packId } = barcode;
  // Merges into the newest draft and not the one of this render, so two quick changes, say a
  // scanned code and a chosen pack, don't undo each other.
  const set = (changes: Partial<NewBarcode>) => setBarcode((now) => ({ ...now, ...changes }));

  const add = async () => {
    // Spaces are trimmed only in what is sent: " 8901 " goes out as "8901", while the field keeps
    // the text as typed.
    const changed = await run(() => addBarcode(api, product.id, { ...barcode, code: code.trim() }));
    // A falsy result is taken as failure: the dialog stays, `error` feeds the messages below, and
    // the product is reloaded in case it has changed meanwhile.
    if (changed) onChanged(changed, t('catalog.detail.barcodeAdded'));
    else await reload();
  };

  // Errors about the code stand at its field; 'code' is also named to `dialogMessage`, which
  // supplies the message under the form. A new field with its own error has to be added in both
  // places.
  return (
    <AppDialog
      scroll
      visible={visible}
      title={t('catalog.detail.addBarcode')}
      confirmLabel={t('catalog.detail.add')}
      loading={busy}
      onConfirm={() => void add()}
      onDismiss={onDismiss}
      confirmTestID="new-barcode-confirm"
      testID="new-barcode"
    >
      <SegmentedField
        label={t('catalog.detail.barcodeType')}
        value={kind}
        options={[
          { value: 'Gtin', label: t('catalog.detail.kindGtin') },
          { value: 'Internal', label: t('catalog.detail.kindInternal') },
        ]}
        onChange={(chosen) => set({ kind: chosen })}
      />
      <AppTextInput
        takesScans
        label={t('catalog.detail.barcode')}
        helper={t('catalog.detail.barcodeHelper')}
        value={code}
        onChangeText={(typed) => set({ code: typed })}
        autoCapitalize="characters"
        autoCorrect={false}
        leftIcon="barcode"
        error={fieldErrors(error).code}
        testID="new-barcode-code"
      />
      <PackField
        label={t('catalog.detail.barcodePack')}
        product={product}
        value={packId}
        onChange={(chosen) => set({ packId: chosen })}
        testID="new-barcode-pack"
      />
      <InfoNote compact>{t('catalog.detail.barcodeNote')}</InfoNote>
      <FormError message={dialogMessage(error, ['code'])} />
    </AppDialog>
  );
}
