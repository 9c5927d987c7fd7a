/*
 * Draws the two cards that describe a product: a heading with its name and warnings, and a grid of
 * facts for selling it. Both are built purely from the product passed in, with no requests and no
 * state of their own. Stored codes are turned into labels and icons through lookup tables. Where a
 * value is missing, the grid keeps its cell and says so, while the optional facts below it are
 * left out altogether.
 */
import { StyleSheet, View } from 'react-native';

import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { ResponsiveGrid } from '@/components/layout/ResponsiveGrid';
import { FactCell } from '@/components/lists/FactCell';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { BASE_UNIT_ICONS } from '../products/baseUnits';
import { DOSAGE_FORM_ICONS, DOSAGE_FORMS } from '../products/dosageForms';
import type { Product } from '../products/product';
import { SCHEDULE_META, SCHEDULES } from '../products/schedules';
import { STORAGE, STORAGE_META } from '../products/storage';
import { unitWord } from '../products/unitTexts';

/** What the product is called, and what to watch out for when it is sold. */
export function ProductHero({ product }: { product: Product }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { name, genericName, manufacturerName, dosageForm, baseUnit } = product;
  const { isActive, requiresPrescription, schedule, incomplete } = product;
  // Goes from the most specific icon to the most general. Without a dosage form, or with one that
  // has no icon, the base unit's icon is used, and 'pill' if that is lacking too.
  const icon = (dosageForm && DOSAGE_FORM_ICONS[dosageForm]) ?? BASE_UNIT_ICONS[baseUnit] ?? 'pill';
  // Missing parts are dropped before joining, so the dot appears only between two names: with just
  // a manufacturer the line is the manufacturer alone. With neither it is empty and isn't drawn.
  const origin = [genericName, manufacturerName].filter(Boolean).join(' · ');
  // 'NotScheduled' is a value of its own rather than null, hence the comparison.
  const isScheduled = schedule !== 'NotScheduled';

  // The row of chips is left out when there is nothing to warn about, because its top margin would
  // otherwise leave a gap. A schedule that the tables don't know is still shown, by its raw value
  // and in the warning tone, so that a restriction doesn't vanish from the card.
  return (
    <AppCard testID="product-hero">
      <View style={styles.names}>
        <IconBadge icon={icon} tone="teal" size={56} />
        <View style={styles.texts}>
          <RecordName>{name}</RecordName>
          {origin !== '' && (
            <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
              {origin}
            </Text>
          )}
        </View>
      </View>
      {(!isActive || requiresPrescription || isScheduled || incomplete) && (
        <View style={styles.chips}>
          {!isActive && (
            <StatusChip variant="outline" icon="store-off-outline" label={t('catalog.detail.inactive')} />
          )}
          {requiresPrescription && (
            <StatusChip tone="info" icon="file-document-outline" label={t('catalog.detail.prescription')} />
          )}
          {isScheduled && (
            <StatusChip
              tone={SCHEDULE_META[schedule]?.tone ?? 'warning'}
              label={SCHEDULES[schedule] ?? schedule}
            />
          )}
          {incomplete && <StatusChip tone="warning" icon="alert-outline" label={t('catalog.detail.noHsn')} />}
        </View>
      )}
    </AppCard>
  );
}

/**
 * The minimum width given to the grid for a cell; together with the limit of three columns it
 * decides how the facts wrap.
 */
const NARROWEST_CELL = 120;

/** What selling the product needs to know. */
export function KeyFacts({ product }: { product: Product }) {
  const t = useT();
  const { dosageForm, storage, hsnCode, hsnDescription, composition, shelfCode, notes } = product;
  // Tested with Boolean() further down, so that neither null nor 0 draws a cell. A bare 0 before
  // && would itself be handed to React as something to render.
  const discount = product.defaultDiscountPercent;
  // Just 'Import' counts as imported; any other source is labelled as entered by hand.
  const isImported = product.source === 'Import';
  // A word meant for running text, so its cell raises the first letter: 'tablets' becomes
  // 'Tablets'.
  const unit = unitWord(product.baseUnit, true);

  // Storage that isn't set reads as 'Ambient', and neither case gets an icon, so an icon stands
  // out as a special condition. The HSN description appears just when there is a code for it to
  // describe. An unknown dosage form falls back on its raw value, and a missing one on the text
  // for not set.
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

/**
 * The flex on the texts gives them the width left beside the icon, so a long name wraps instead of
 * pushing out of the card; the chips wrap onto further lines.
 */
const styles = StyleSheet.create({
  names: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
