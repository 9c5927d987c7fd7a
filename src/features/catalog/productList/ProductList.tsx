/*
 * Draws the catalog's product list and runs its two modes: opening one product, or ticking many
 * for a common change. The filtered list comes in as a prop with its rows, counts and search
 * state, while the selection is held here and shared with the rows and the bulk footer. Whether
 * picking is on decides which tools, add button and footer show, and what a press on a row does.
 * When no row is left, the list explains why from the search and filter that its rows belong to,
 * and mostly offers a way back.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { StatusChip } from '@/components/display/StatusChip';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { Fab } from '@/components/layout/Fab';
import { useRoomyRows } from '@/components/layout/useCrowded';
import { useKeyboardVisible } from '@/components/layout/useKeyboard';
import { FilterChips } from '@/components/lists/FilterChips';
import { ListHeaderFrame } from '@/components/lists/ListHeaderFrame';
import { ListRow } from '@/components/lists/ListRow';
import { ListSegment } from '@/components/lists/ListSegment';
import { PagedFooter } from '@/components/lists/PagedFooter';
import { DataScreen } from '@/components/states/DataScreen';
import { EmptyState } from '@/components/states/EmptyState';
import { useStore } from '@/data/useStore';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { BulkActions, useSelection, type Selection } from './BulkActions';
import { ProductSearch } from './ProductSearch';
import { PRODUCT_FILTERS, type FilteredProducts, type ProductFilter } from './useProductFilters';
import { BASE_UNIT_ICONS } from '../products/baseUnits';
import type { ProductSummary } from '../products/product';

interface ProductListProps {
  products: FilteredProducts;
  /** The product whose page stands beside the list. */
  openId: string | null;
  /**
   * Gets the id of a row pressed outside picking, and also that of a product found through the
   * search field.
   */
  onOpen: (id: string) => void;
  /** Many products have been changed at once. */
  onBulkChange: () => void;
  /**
   * Shared with the search field and the bulk footer, which get it passed on.
   */
  navigation: ScreenProps<'Sections'>['navigation'];
}

/** The list of products: to look for one, or to pick many and give them the same shelf, maker or HSN code. */
export function ProductList({ products, openId, onOpen, onBulkChange, navigation }: ProductListProps) {
  const t = useT();
  // Gates the add, import and select buttons and the long press, so without this permission
  // nothing on this screen starts picking.
  const canManage = useAuth().can('catalog.manage');
  // The chips follow `filter`, the choice itself; the list key and the empty text follow `shown`,
  // which carries a filter and term of its own next to its rows.
  const { filter, setFilter, counts, loaded, shown, query } = products;
  const selection = useSelection();
  // Above the keyboard stands what the search has found.
  const isTyping = useKeyboardVisible().visible;
  // Null means that picking is off, while an empty collection means that it is on with nothing
  // ticked yet. Testing for emptiness instead would end the mode as soon as the last tick is taken
  // away.
  const isPicking = useStore(selection.picked, (picked) => picked !== null);

  const open = (product: ProductSummary) => onOpen(product.id);
  // A long press starts picking with that product already ticked; `pick` takes a list, hence the
  // array of one.
  const pickFirst = (product: ProductSummary) => selection.pick([product]);
  // The bulk footer calls this when it is done. The selection ends before the parent is told, so
  // no ticks are left over from a change that has already been made.
  const finishPicking = () => {
    selection.end();
    onBulkChange();
  };
  // `as const` keeps 'text' and 'sm' as literal types when this is spread into the buttons;
  // without it both would widen to string.
  const textButton = { variant: 'text', size: 'sm' } as const;

  return (
    <DataScreen
      testID="product-list"
      query={query}
      refreshable
      header={
        <ListHeaderFrame>
          <ProductSearch products={products} onOpen={onOpen} navigation={navigation} />
          <FilterChips
            scroll
            accessibilityLabel={t('catalog.list.filterLabel')}
            options={PRODUCT_FILTERS.map(({ value, text }) => ({
              value,
              label: t(`catalog.list.${text}`),
              count: counts[value],
            }))}
            value={filter}
            onChange={setFilter}
            testID="product-filter"
          />
          {isPicking && (
            <View style={styles.tools}>
              <AppButton
                {...textButton}
                title={t('catalog.bulk.selectAll')}
                onPress={() => selection.pick(shown.rows)}
              />
              <AppButton {...textButton} title={t('common.actions.cancel')} onPress={selection.end} />
            </View>
          )}
        </ListHeaderFrame>
      }
      fab={
        canManage &&
        !isPicking && (
          <Fab
            icon="plus"
            label={t('catalog.list.add')}
            onPress={() => navigation.navigate('ProductForm')}
            testID="product-add"
          />
        )
      }
      footer={
        isPicking && (
          <BulkActions
            picked={selection.picked}
            loaded={loaded}
            navigation={navigation}
            onDone={finishPicking}
            onRefused={() => void query.reload()}
          />
        )
      }
      listKey={`${shown.filter} ${shown.term}`}
      list={{
        data: shown.rows,
        // Keys by id and not by index, so a row keeps its identity when a filter or a further page
        // changes its place.
        keyExtractor: ({ id }) => id,
        // A press toggles the tick while picking and opens the product otherwise; the long press
        // is withheld while picking, since it would only start what is already on. `last` is
        // measured against the shown rows: with 3 of them, index 2 closes the segment, and the end
        // moves on once more rows are appended.
        renderItem: ({ item, index }) => (
          <ProductRow
            product={item}
            first={index === 0}
            last={index === shown.rows.length - 1}
            isOpen={item.id === openId}
            picked={selection.picked}
            onPress={isPicking ? selection.toggle : open}
            onLongPress={canManage && !isPicking ? pickFirst : undefined}
          />
        ),
        ListHeaderComponent: (
          <View style={styles.aboveRows}>
            {canManage && !isPicking && !isTyping && (
              <View style={styles.tools}>
                {hasScreen('CatalogImport') && (
                  <AppButton
                    {...textButton}
                    title={t('catalog.list.import')}
                    onPress={() => navigation.navigate('CatalogImport')}
                  />
                )}
                <AppButton {...textButton} title={t('catalog.bulk.select')} onPress={selection.begin} />
              </View>
            )}
            {loaded.some(({ incomplete }) => incomplete) && (filter === 'all' || filter === 'hsn') && (
              <InlineBanner
                tone="warning"
                message={t('catalog.list.hsnBanner')}
                action={
                  filter === 'all'
                    ? { label: t('catalog.list.showThem'), onPress: () => setFilter('hsn') }
                    : undefined
                }
              />
            )}
          </View>
        ),
        ListEmptyComponent: <NoProducts products={products} canManage={canManage} />,
        ListFooterComponent: (
          <PagedFooter
            list={products}
            filtered={shown.isPart}
            noun={t('catalog.list.noun')}
            testID="product-more"
          />
        ),
      }}
    />
  );
}

interface ProductRowProps {
  product: ProductSummary;
  /**
   * Both this and `last` are true for a list of one row.
   */
  first: boolean;
  last: boolean;
  /** Whether the page of this record stands beside the list. */
  isOpen: boolean;
  /**
   * The store itself and not a ready tick, so that each row can subscribe to its own part of it.
   */
  picked: Selection['picked'];
  /**
   * Takes the whole product, because picking keeps the record and opening needs just its id.
   */
  onPress: (product: ProductSummary) => void;
  /**
   * Left undefined where a long press must do nothing: without the permission to manage, or while
   * picking is on.
   */
  onLongPress?: (product: ProductSummary) => void;
}

/**
 * Turns one product into a list row. `checked` has three states that steer the look: undefined
 * gives the base unit's icon, while true or false gives a tick state in its place.
 */
const ProductRow = memo(function ProductRow({
  product,
  first,
  last,
  isOpen,
  picked,
  onPress,
  onLongPress,
}: ProductRowProps) {
  const t = useT();
  const isRoomy = useRoomyRows();
  /** Undefined while nothing is being picked. */
  const checked = useStore(picked, (products) => products?.has(product.id));
  const { id, name, genericName, baseUnit, isActive, requiresPrescription, incomplete } = product;
  const pack = localizeWord('packName', product.defaultPackName ?? '');
  // Missing parts are dropped before joining, so no stray dot appears: shelf "A3", pack "Strip"
  // and no manufacturer give "A3 · Strip".
  const kept = [product.shelfCode, pack, product.manufacturerName];

  // The open product is marked as selected only outside picking, so its highlight can't be
  // mistaken for a tick. A base unit without an icon of its own falls back to the pill.
  return (
    <ListSegment first={first} last={last}>
      <ListRow
        title={isActive ? name : t('catalog.list.inactiveName', { name })}
        description={genericName}
        meta={kept.filter(Boolean).join(' · ')}
        leading={
          checked === undefined ? { icon: BASE_UNIT_ICONS[baseUnit] ?? 'pill', tone: 'teal' } : undefined
        }
        checked={checked}
        trailing={
          (requiresPrescription || incomplete) && (
            <>
              {requiresPrescription && <StatusChip size="sm" tone="info" label="Rx" />}
              {incomplete && <StatusChip size="sm" tone="warning" label={t('catalog.list.hsnMissing')} />}
            </>
          )
        }
        chevron={isRoomy}
        selected={isOpen && checked === undefined}
        onPress={() => onPress(product)}
        onLongPress={onLongPress && (() => onLongPress(product))}
        testID={`product-${id}`}
      />
    </ListSegment>
  );
});

/**
 * Each `text` is the stem of translation keys: 'rxEmpty' leads to catalog.list.rxEmptyTitle and
 * catalog.list.rxEmptyBody. A new filter needs an entry here, or the record no longer compiles.
 */
const EMPTY: Record<
  Exclude<ProductFilter, 'all'>,
  { icon: string; text: 'hsnDone' | 'rxEmpty' | 'inactiveEmpty' }
> = {
  hsn: { icon: 'check-circle-outline', text: 'hsnDone' },
  rx: { icon: 'prescription', text: 'rxEmpty' },
  inactive: { icon: 'store-off-outline', text: 'inactiveEmpty' },
};

/** Why no product shows, and the way back to some. */
function NoProducts({ products, canManage }: { products: FilteredProducts; canManage: boolean }) {
  const t = useT();
  const { loaded, isWhole, setFilter, setSearch } = products;
  const { term, filter } = products.shown;
  // A search that loaded nothing is explained first, whatever the filter, and clearing it is the
  // way back. If the search did load products and only the filter hides them, the filter's own
  // text below is used.
  if (loaded.length === 0 && term) {
    return (
      <EmptyState
        icon="magnify-close"
        title={t('catalog.list.noMatchTitle')}
        body={t('catalog.list.noMatchBody')}
        actionLabel={t('catalog.list.clearSearch')}
        onAction={() => setSearch('')}
      />
    );
  }
  // There is no filter to lift here, so no button is offered; only the body differs for those who
  // may add products.
  if (filter === 'all') {
    return (
      <EmptyState
        icon="pill"
        title={t('catalog.list.emptyTitle')}
        body={t(canManage ? 'catalog.list.emptyManage' : 'catalog.list.emptyView')}
      />
    );
  }
  // The return above has ruled out 'all', which leaves just the keys that EMPTY has.
  const { icon, text } = EMPTY[filter];
  // No product without an HSN code is good news, hence the success tone. The body says so for all
  // products only when `isWhole` is set; otherwise it speaks of those so far, as pages yet to be
  // loaded may still hold some.
  return (
    <EmptyState
      icon={icon}
      tone={filter === 'hsn' ? 'success' : undefined}
      title={t(`catalog.list.${text}Title`)}
      body={
        text === 'hsnDone'
          ? t(`catalog.list.hsnDone${isWhole ? 'All' : 'SoFar'}`)
          : t(`catalog.list.${text}Body`)
      }
      actionLabel={t('catalog.list.showAll')}
      onAction={() => setFilter('all')}
    />
  );
}

const styles = StyleSheet.create({
  // The labels stand in line with the fields above, not the room around them.
  tools: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    marginHorizontal: -spacing.md,
  },
  aboveRows: { gap: spacing.sm, paddingBottom: spacing.md },
});
