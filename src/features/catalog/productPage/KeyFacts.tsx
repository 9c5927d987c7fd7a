/*
 * Shows a product's main facts on one card. The first six stand in a grid and always have a value,
 * with a default or a "not set" text where the product has none; composition, discount, shelf code
 * and notes follow below and are left out when empty.
 */
import { AppCard } from '@/components/cards/AppCard';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FactCell } from '@/components/lists/FactCell';
import { useT } from '@/i18n/useLanguage';

import { DOSAGE_FORMS } from '../products/dosageForms';
import type { Product } from '../products/product';
import { STORAGE, STORAGE_META } from '../products/storage';
import { unitWord } from '../products/unitTexts';

/**
 * The least width of a grid cell; the grid has at most three columns.
 */
const NARROWEST_CELL = 120;

/** The facts of a product that matter when it is sold. */
export function KeyFacts({ product }: { product: Product }) {
  const t = useT();
  const { dosageForm, storage, hsnCode, hsnDescription, composition, shelfCode, notes } = product;
  // Wrapped in `Boolean` below, because a discount of 0 would otherwise be rendered as a bare 0
  // outside a text element, which React Native does not allow.
  const discount = product.defaultDiscountPercent;
  // Every source other than 'Import' reads as entered by hand.
  const isImported = product.source === 'Import';
  // Starts in lower case where the word does, so the cell raises the first letter: "tablets"
  // becomes "Tablets".
  const unit = unitWord(product.baseUnit, true);

  // Missing storage reads as 'Ambient' and gets no icon, just like 'Ambient' itself. A dosage form
  // without an entry in the table shows its raw value.
  return (
    <AppCard title={t('catalog.detail.keyFacts')} icon="clipboard-text-outline" iconTone="teal">
      <ResponsiveGrid minItemWidth={NARROWEST_CELL} maxColumns={3}>
        <FactCell
          label={t('catalog.detail.dosageForm')}
          value={dosageForm ? (DOSAGE_FORMS[dosageForm] ?? dosageForm) : t('catalog.detail.notSet')}
        />
        <FactCell
          label={t('catalog.detail.countedIn')}
          value={unit.charAt(0).toUpperCase() + unit.slice(1)}
        />
        <FactCell
          label={t('catalog.detail.looseSale')}
          value={t(product.allowLooseSale ? 'catalog.detail.looseAllowed' : 'catalog.detail.wholePacksOnly')}
        />
        <FactCell
          label={t('catalog.detail.storage')}
          value={STORAGE[storage ?? 'Ambient']}
          icon={storage && storage !== 'Ambient' ? STORAGE_META[storage].icon : undefined}
        />
        <FactCell
          tabular
          label="HSN"
          value={hsnCode ?? t('catalog.detail.notAdded')}
          detail={hsnCode ? (hsnDescription ?? undefined) : undefined}
        />
        <FactCell
          label={t('catalog.detail.source')}
          value={t(isImported ? 'catalog.detail.imported' : 'catalog.detail.byHand')}
          detail={isImported ? t('catalog.detail.fromList') : undefined}
        />
      </ResponsiveGrid>
      {composition && <FactCell label={t('catalog.detail.composition')} value={composition} />}
      {Boolean(discount) && (
        <FactCell
          tabular
          label={t('catalog.detail.customerDiscount')}
          value={`${discount}%`}
          detail={t('catalog.detail.customerDiscountDetail')}
        />
      )}
      {shelfCode && <FactCell label={t('catalog.detail.shelfCode')} value={shelfCode} />}
      {notes && <FactCell label={t('catalog.detail.notes')} value={notes} />}
    </AppCard>
  );
}
