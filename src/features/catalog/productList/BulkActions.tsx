/*
 * Gives many picked products the same shelf code, manufacturer or HSN code in one request. The
 * selection hook keeps the picked products in a store that the list's rows and the action bar
 * read. An action copies them into a change, after a picker where one is needed, and the record
 * action holds that change while the user confirms it. Sending matches the products with the
 * loaded list once more, because the request names a version for each.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { ConfirmDialog } from '@/components/overlays/ConfirmDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { useRecordAction } from '@/data/useRecordAction';
import { createStore, useStore, type Store } from '@/data/useStore';
import type { HsnCode } from '@/features/setup/taxMaster/hsnCode';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import { HsnPicker } from '../productForm/HsnPicker';
import { fetchManufacturers, type Manufacturer } from '../products/manufacturer';
import { changeProducts, LONGEST_SHELF_CODE, MOST_CHANGED, type ProductSummary } from '../products/product';

interface BulkActionsProps {
  picked: Selection['picked'];
  /** The products as the list has last loaded them. */
  loaded: ProductSummary[];
  navigation: Pick<ScreenProps<'Sections'>['navigation'], 'navigate'>;
  onDone: () => void;
  onRefused: () => void;
}

/** The one thing that all picked products get. */
interface Change {
  /**
   * Fixed when the question is asked, so the dialog's count and names do not move with later
   * ticks.
   */
  products: ProductSummary[];
  /**
   * Undefined for a change of maker or HSN code; an empty string is a shelf change whose code has
   * not been typed yet.
   */
  shelfCode?: string;
  maker?: Manufacturer;
  hsn?: HsnCode;
}

/** The changes that can be made to all picked products at once. */
export function BulkActions({ picked, loaded, navigation, onDone, onRefused }: BulkActionsProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  // Without a selection this is an empty list, which shows a count of 0 and disables the actions.
  const ids = useStore(picked, (products) => [...(products?.keys() ?? [])]);
  const [choosing, setChoosing] = useState<'maker' | 'hsn' | null>(null);

  /** A colleague may have changed some of them since they were picked. */
  const asLoaded = (products: ProductSummary[]) => {
    // Looked up by id. A picked product that the list no longer holds, for example after another
    // search, keeps the copy from when it was picked.
    const newest = new Map(loaded.map((product) => [product.id, product]));
    return products.map((product) => newest.get(product.id) ?? product);
  };
  const change = useRecordAction({
    // The versions are looked up again here because the list may have been reloaded while the
    // question stood open. A field that this change does not set goes out as null, or as undefined
    // for the shelf code.
    send: ({ products, shelfCode, maker, hsn }: Change, { idempotencyKey }) =>
      changeProducts(
        api,
        {
          products: asLoaded(products).map(({ id, version }) => ({ id, version })),
          hsnCode: hsn?.code ?? null,
          manufacturerId: maker?.id ?? null,
          shelfCode: shelfCode?.trim(),
        },
        idempotencyKey,
      ),
    // The message needs both sides: what was asked tells which kind of change it was, and the
    // server's count tells how many products got it, which can be fewer than were picked.
    onDone({ updated }, asked) {
      show(doneText(t, asked, updated));
      onDone();
    },
    onRefused,
  });
  // Before anything has been asked, an empty change stands in, so that the closed dialog can still
  // work out its title, count and names.
  const { asked = { products: [] } } = change;
  // Whether a shelf code is defined decides if the dialog shows its text field. Only a defined but
  // blank code blocks confirming; for a maker or an HSN code the optional call gives undefined,
  // which is not equal to the empty string.
  const { shelfCode, hsn } = asked;
  const count = asked.products.length;

  // Closes the picker together with opening the question, so that the two dialogs do not lie on
  // top of each other.
  const ask = (chosen: Omit<Change, 'products'>) => {
    setChoosing(null);
    change.ask({ products: asLoaded([...(picked.get()?.values() ?? [])]), ...chosen });
  };
  // A shelf code needs no picker: the question opens at once with an empty code, which is then
  // typed in the dialog itself. The other two open a picker first and ask once something is
  // chosen.
  const actions = [
    { title: t('catalog.bulk.setShelf'), onPress: () => ask({ shelfCode: '' }) },
    { title: t('catalog.bulk.setMaker'), onPress: () => setChoosing('maker') },
    { title: t('catalog.bulk.setHsn'), onPress: () => setChoosing('hsn') },
  ];

  return (
    <>
      <StickyActionBar
        summary={
          <Text variant="titleMedium" aria-live="polite">
            {t('catalog.bulk.selected', { count: ids.length })}
          </Text>
        }
        testID="bulk-actions"
      >
        {actions.map((action, index) => (
          <AppButton
            key={action.title}
            fullWidth
            variant={index === actions.length - 1 ? 'primary' : 'tonal'}
            disabled={ids.length === 0}
            {...action}
          />
        ))}
      </StickyActionBar>

      <MakerPicker
        visible={choosing === 'maker'}
        onPick={(chosen) => ask({ maker: chosen })}
        onDismiss={() => setChoosing(null)}
      />
      <HsnPicker
        visible={choosing === 'hsn'}
        onPick={(chosen) => chosen && ask({ hsn: chosen })}
        onOpenTaxMaster={() => {
          // The picker's visibility hangs on this state alone, so without the reset it would stay
          // open behind the tax master.
          setChoosing(null);
          navigation.navigate('TaxMaster');
        }}
        onDismiss={() => setChoosing(null)}
      />
      <ConfirmDialog
        {...change.dialog}
        title={questionText(t, asked)}
        confirmLabel={t('catalog.bulk.confirm', { count })}
        confirmDisabled={shelfCode?.trim() === ''}
        canBeCorrected={shelfCode !== undefined}
        testID="bulk-confirm"
      >
        {hsn && <Text variant="bodyMedium">{hsn.description}</Text>}
        {shelfCode !== undefined && (
          <AppTextInput
            label={t('catalog.bulk.shelfLabel')}
            value={shelfCode}
            // Another shelf code is another request, with a key of its own.
            onChangeText={(typed) => change.ask({ ...asked, shelfCode: typed })}
            autoCapitalize="characters"
            autoCorrect={false}
            maxLength={LONGEST_SHELF_CODE}
            testID="bulk-shelf"
          />
        )}
        <Text variant="bodyMedium">
          {t('catalog.bulk.body', { count, names: namesText(t, asked.products) })}
        </Text>
      </ConfirmDialog>
    </>
  );
}

/** Offers the makers that products can still get. */
function MakerPicker({
  visible,
  onPick,
  onDismiss,
}: DialogControl & { onPick: (maker: Manufacturer) => void }) {
  const t = useT();
  const { api } = useAuth();
  // Nothing is fetched until the picker is shown.
  const { data: makers, error } = useOptionalQuery(() => fetchManufacturers(api), [], { enabled: visible });
  return (
    <AppDialog
      picker
      visible={visible}
      title={t('catalog.bulk.makerTitle')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      testID="bulk-makers"
    >
      <FormError message={formMessage(error)} />
      {makers?.length === 0 && <InfoNote>{t('catalog.bulk.noMakers')}</InfoNote>}
      {makers
        ?.filter(({ isActive }) => isActive)
        .map((maker) => (
          <ListRow key={maker.id} title={maker.name} onPress={() => onPick(maker)} />
        ))}
    </AppDialog>
  );
}

/**
 * How many products the question names before it only counts the rest.
 */
const NAMED = 3;

function namesText(t: Translate, products: ProductSummary[]): string {
  const names = products
    .slice(0, NAMED)
    .map(({ name }) => name)
    .join(', ');
  // With 4 products the text names the first 3 and adds 1 more; with exactly 3 it is the plain
  // list.
  return products.length > NAMED ? t('catalog.bulk.more', { names, count: products.length - NAMED }) : names;
}

/**
 * The shelf title is the fallback, so it also serves the empty change before the first question.
 */
function questionText(t: Translate, { hsn, maker }: Change): string {
  if (hsn) return t('catalog.bulk.hsnTitle', { code: hsn.code });
  return maker ? t('catalog.bulk.makerConfirmTitle', { name: maker.name }) : t('catalog.bulk.shelfTitle');
}

/**
 * Takes the kinds in the same order as the question. A typed " aa1 " is shown as "AA1"; the upper
 * case is for this message only, as the request carries the code as typed, without the outer
 * spaces.
 */
function doneText(t: Translate, { hsn, maker, shelfCode = '' }: Change, count: number): string {
  if (hsn) return t('catalog.bulk.hsnDone', { code: hsn.code, count });
  if (maker) return t('catalog.bulk.makerDone', { name: maker.name, count });
  return t('catalog.bulk.shelfDone', { code: shelfCode.trim().toUpperCase(), count });
}

/** In the order of picking; null while nothing is being picked. */
type Picked = ReadonlyMap<string, ProductSummary> | null;

export interface Selection {
  /**
   * Readers can only get and subscribe; changes go through the methods below, which keep the
   * limit.
   */
  picked: Pick<Store<Picked>, 'get' | 'subscribe'>;
  begin: () => void;
  end: () => void;
  pick: (products: readonly ProductSummary[]) => void;
  toggle: (product: ProductSummary) => void;
}

/** Products picked for a common change. Each row reads its own part, so that a tick draws one row. */
export function useSelection(): Selection {
  const t = useT();
  const { show } = useSnackbar();
  // Made once by the initialiser and kept for the component's life. Ticks change the store's
  // content and not this state, so they do not by themselves render the component that owns the
  // selection.
  const [picked] = useState(() => createStore<Picked>(null));

  const pick = (products: readonly ProductSummary[]) => {
    // Works on a copy, so that a map already handed to readers never changes under them. From null
    // the copy is empty, so picking also starts a selection.
    const next = new Map(picked.get());
    for (const product of products) {
      // A product that is already picked passes even at the limit, since it does not make the map
      // larger. With 2 places left and 5 new products, the first 2 are added and the message
      // appears once.
      if (next.size >= MOST_CHANGED && !next.has(product.id)) {
        show(t('catalog.bulk.limit', { count: MOST_CHANGED }));
        break;
      }
      // For an id already in the map this replaces the product but keeps its place in the order of
      // picking.
      next.set(product.id, product);
    }
    // Published once after the loop, also when the limit cut it short, so what did fit stays
    // picked.
    picked.set(next);
  };

  return {
    picked,
    // An empty map and not null: picking is on, with nothing ticked yet.
    begin: () => picked.set(new Map()),
    end: () => picked.set(null),
    pick,
    toggle(product: ProductSummary) {
      const next = new Map(picked.get());
      // Deleting tells whether the product was picked. If it was not, it is added through the same
      // path as a group, so the limit holds for single ticks too.
      if (next.delete(product.id)) picked.set(next);
      else pick([product]);
    },
  };
}
