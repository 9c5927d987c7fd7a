/*
 * Loads one product and shows it as a page, either on its own or beside a list. Its groups don't
 * change the loaded product themselves: each sends its request and passes the product from the
 * answer to putInPlace, which marks what changed, swaps the data without another fetch and tells
 * the list. Refused changes lead to a reload instead. Printing labels is split: the action lives
 * here and is lent to the dialog, so that its outcome outlasts the dialog's closing.
 */
import { useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ActivationZone } from '@/components/cards/ActivationZone';
import { FormError } from '@/components/feedback/FormError';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { DrawnNext } from '@/components/layout/DrawnNext';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { DataScreen } from '@/components/states/DataScreen';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { SubstitutesSection } from '@/features/substitutes/SubstitutesSection';
import { useT } from '@/i18n/useLanguage';
import { hasScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { animateLayout } from '@/theme/motion';

import { BarcodeGroup } from './BarcodeGroup';
import { KeyFacts } from './KeyFacts';
import { LabelsDialog } from './LabelsDialog';
import { PackGroup } from './PackGroup';
import { ProductHero } from './ProductHero';
import { useChangedParts } from './useChangedParts';
import { fetchProduct, setProductActive, type Product } from '../products/product';

export function ProductDetailScreen({ navigation, route }: ScreenProps<'ProductDetail'>) {
  return <ProductDetail id={route.params.id} navigation={navigation} />;
}

interface ProductDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
  /** How often many products were changed in the list beside it: perhaps this one too. */
  bulkChanges?: number;
  /** Called after a change, for the list beside the page. */
  onChange?: () => void;
}

/** One product: what it is, how it is sold, and what a manager can do about it. */
export function ProductDetail({
  id,
  navigation,
  embedded = false,
  bulkChanges,
  onChange,
}: ProductDetailProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { show } = useSnackbar();
  // Decides over the footer, the HSN action and the selling zone, and is handed to the groups for
  // their own controls.
  const canManage = can('catalog.manage');
  // Fetched again when another product is chosen or when bulkChanges moves on, say from 2 to 3,
  // since this product may have been among those changed.
  const product = useScreenData(() => fetchProduct(api, id), [id, bulkChanges]);
  // There is no name until the product has loaded. The last argument is false for an embedded
  // page, whose header belongs to the list.
  useHeaderTitle(navigation, product.data?.name, !embedded);

  const { flashOf, markChanged } = useChangedParts();
  // Held by the page rather than the dialog, because the dialog closes before printing begins and
  // a printer's failure would otherwise have nowhere to show.
  const printing = useAction();
  const [isPrinting, setIsPrinting] = useState(false);
  // Used as the dialog's key, so that a new opening starts with the usual number of copies and the
  // default pack instead of the last ones entered.
  const openingOfLabels = useOpening(isPrinting);

  // The one way in which a changed product enters the page. It takes the full product from the
  // server's answer, so callers must not pass a partial one. The old and new products are compared
  // to find the parts to flash, and there is nothing to compare while no product is loaded.
  const putInPlace = (changed: Product, message: string) => {
    if (product.data) markChanged(product.data, changed);
    animateLayout();
    product.setData(changed);
    show(message);
    // Optional, as a page without a list beside it has nobody to tell.
    onChange?.();
  };

  // Shared by the pack and barcode groups. The product is passed to them separately, because it is
  // known to be loaded only inside the render function below.
  const part = { canManage, flashOf, reload: product.reload, onChanged: putInPlace };

  // The footer needs both the right to manage and a loaded product, since its edit button hands
  // that product to the form. A printing error is shown on the page just while the dialog is
  // hidden; the dialog shows it the rest of the time.
  return (
    <DataScreen
      testID="product-detail"
      query={product}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        canManage &&
        product.data && (
          <StickyActionBar>
            <AppButton
              variant="tonal"
              icon="barcode"
              title={t('catalog.labels.print')}
              onPress={() => {
                // Clears the error of an earlier attempt, which the dialog would otherwise show as
                // soon as it opens.
                printing.setError(null);
                setIsPrinting(true);
              }}
              testID="product-labels"
            />
            <AppButton
              variant="tonal"
              icon="pencil-outline"
              title={t('catalog.detail.editDetails')}
              onPress={() => navigation.navigate('ProductForm', { product: product.data as Product })}
              testID="product-edit"
            />
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <ProductHero product={loaded} />
          {loaded.incomplete && (
            <InlineBanner
              tone="warning"
              message={t(canManage ? 'catalog.detail.hsnBannerManage' : 'catalog.detail.hsnBannerView')}
              action={
                canManage
                  ? {
                      label: t('catalog.detail.addHsn'),
                      // Opens the same form as the edit button, but with the focus on the HSN code
                      // that the banner says is lacking.
                      onPress: () => navigation.navigate('ProductForm', { product: loaded, focus: 'hsn' }),
                    }
                  : undefined
              }
            />
          )}
          <KeyFacts product={loaded} />
          {can('inventory.view') && hasScreen('ProductStock') && (
            <ListGroup>
              <ListRow
                title={t('catalog.detail.stockTitle')}
                description={t('catalog.detail.stockDescription')}
                leading={{ icon: 'package-variant-closed', tone: 'blue' }}
                chevron
                onPress={() => navigation.navigate('ProductStock', { productId: id })}
                testID="product-stock"
              />
            </ListGroup>
          )}
          <DrawnNext>
            <SubstitutesSection productId={id} navigation={navigation} />
            <PackGroup {...part} product={loaded} />
            <BarcodeGroup {...part} product={loaded} />
            <FormError message={isPrinting ? null : formMessage(printing.error)} />
            {canManage && <SellingZone product={loaded} onChanged={putInPlace} onRefused={product.reload} />}
            <LabelsDialog
              key={openingOfLabels}
              visible={isPrinting}
              product={loaded}
              printing={printing}
              onNumbered={() => void product.reload()}
              onDismiss={() => setIsPrinting(false)}
            />
          </DrawnNext>
        </>
      )}
    </DataScreen>
  );
}

/**
 * The zone keeps no product of its own; it shows the one given and reports back.
 */
interface SellingZoneProps {
  product: Product;
  /**
   * Gets the product as the server returned it, together with the text to show.
   */
  onChanged: (product: Product, message: string) => void;
  /**
   * The page passes its reload here, so a refusal brings up the product's present state.
   */
  onRefused: () => void;
}

/** Stops selling a product, and sells it again. */
function SellingZone({ product, onChanged, onRefused }: SellingZoneProps) {
  const t = useT();
  const { api } = useAuth();
  const { name } = product;
  // The same component serves both directions, with one set of texts for stopping and one for
  // resuming. The message afterwards follows isActive in the answer rather than the button
  // pressed: false gives the deactivated text. The key goes along with the request so that a
  // repeat of it can be told from a new change.
  return (
    <ActivationZone
      record={product}
      stop={{
        hint: t('catalog.detail.stopHint'),
        button: t('catalog.detail.stopSelling'),
        title: t('catalog.detail.stopTitle'),
        message: t('catalog.detail.stopMessage', { name }),
        confirm: t('catalog.detail.stopConfirm'),
      }}
      resume={{
        hint: t('catalog.detail.inactiveHint'),
        button: t('catalog.detail.sellAgain'),
        title: t('catalog.detail.sellAgainTitle'),
        message: t('catalog.detail.sellAgainMessage', { name }),
        confirm: t('catalog.detail.sellAgainConfirm'),
      }}
      send={({ id }, isActive, key) => setProductActive(api, id, isActive, key)}
      onDone={(changed) =>
        onChanged(changed, t(changed.isActive ? 'catalog.detail.activated' : 'catalog.detail.deactivated'))
      }
      onRefused={onRefused}
      testID="product-selling"
    />
  );
}
