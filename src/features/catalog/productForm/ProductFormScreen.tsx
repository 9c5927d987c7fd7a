/*
 * Holds the draft of a product and turns it into a request that either adds a product or edits the
 * one passed in the route. useDraft keeps the fields and runs the save, and the cards share the
 * same fields, change and inputs. Save checks the draft locally first and moves the focus to the
 * first fault; only without one is anything sent. A refusal comes back through saving.error, joins
 * the same errors and also moves the focus. After a success the message is shown, the leave guard
 * is released and the screen is left, in that order.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { IconBadge } from '@/components/display/IconBadge';
import { StatusChip } from '@/components/display/StatusChip';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useFormInputs } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData } from '@/data/useScreenData';
import { typedCount } from '@/format/typed';
import { messageTexts } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';

import { addProduct, type SavedProduct } from './addProduct';
import { HsnPicker } from './HsnPicker';
import { PrintedOnPack } from './PrintedOnPack';
import {
  faultsOf,
  fieldsOf,
  needsPrescription,
  openingFaults,
  toProductInput,
  type ProductFields,
} from './productFields';
import { SellingRules } from './SellingRules';
import { OpeningStockCard, StockAndPacks } from './StockAndPacks';
import { BASE_UNIT_ICONS } from '../products/baseUnits';
import { DOSAGE_FORM_ICONS } from '../products/dosageForms';
import { fetchManufacturers } from '../products/manufacturer';
import { defaultPack, type ProductPack } from '../products/pack';
import { editProduct, fetchProduct } from '../products/product';
import { SCHEDULE_META, SCHEDULES } from '../products/schedules';
import { unitWord } from '../products/unitTexts';

/** Adds a medicine with its first pack and its stock, or edits what is known about one. */
export function ProductFormScreen({ navigation, route }: ScreenProps<'ProductForm'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const start = route.params;
  // Decides the mode for everything below: a product in the route is edited, and without one a new
  // product is added.
  const edited = start?.product;
  useHeaderTitle(navigation, t(edited ? 'catalog.form.editTitle' : 'catalog.form.addTitle'));

  const makers = useScreenData(() => fetchManufacturers(api));
  const {
    base,
    fields,
    change,
    isChanged,
    save: saving,
  } = useDraft(start, fieldsOf, {
    // Puts a freshly fetched product into the route params, so that start carries its current
    // version. A new product has nothing to fetch.
    reload: async () => {
      if (edited) navigation.setParams({ product: await fetchProduct(api, edited.id) });
    },
    maybeSaved: t('catalog.form.maybeSaved'),
    about: ({ name }) => (edited ? '' : `product ${name.trim()}`),
    secondOne: 'mistaken',
  });
  // Kept apart from the draft fields, so it is passed to addProduct separately; null means there
  // is no code to add.
  const [barcode, setBarcode] = useState(start?.barcode ?? null);
  /** From the first press on Save; then each message goes with what was wrong. */
  const [isChecked, setIsChecked] = useState(false);
  const [isChoosingHsn, setIsChoosingHsn] = useState(false);
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const inputs = useFormInputs<keyof ProductFields>();
  const scrollRef = useRef<ScrollView>(null);

  const faults = messageTexts(faultsOf(fields, !edited), t);
  // Opening stock belongs to a new product only, so an edit can't be stopped by these checks.
  const stockFaults = edited ? {} : openingFaults(fields);
  // The later spread wins: where a local fault and a refusal share a name, the local message
  // shows. Spreading false adds nothing, so before the first Save only messages from saving.error
  // can appear.
  const errors = {
    ...fieldErrors(saving.error, { prefix: 'product.', typed: TYPED }),
    ...(isChecked && faults),
  };

  // Reads the errors of the latest render without being a dependency, so the effect below runs
  // when saving.error changes and not on each keystroke.
  const focusFirstFault = useEffectEvent(() => inputs.focus(fieldsAt(errors)[0]));
  useEffect(() => {
    if (saving.error) focusFirstFault();
  }, [saving.error]);

  // Waits for the manufacturers, because the picker is drawn only inside the loaded form. As a
  // boolean it doesn't change when the list merely grows, so a dismissed picker isn't opened again
  // by that.
  const opensHsn = start?.focus === 'hsn' && makers.data !== undefined;
  useEffect(() => {
    if (!opensHsn) return;
    const timer = setTimeout(() => setIsChoosingHsn(true), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [opensHsn]);

  const save = async () => {
    // Takes effect with the next render. The check below therefore reads faults and stockFaults,
    // which don't depend on it.
    setIsChecked(true);
    // Product faults come before stock faults, and only the first counts: with a missing name and
    // a wrong pack count, the focus goes to the name.
    const [atFault] = [...fieldsAt(faults), ...(Object.keys(stockFaults) as (keyof ProductFields)[])];
    if (atFault) return inputs.focus(atFault);

    // An edit passes the base product, whose version goes out with the changes. An add passes the
    // idempotency key that run supplies, along with barcode and branch.
    const saved = await saving.run(async (idempotencyKey): Promise<SavedProduct> =>
      base?.product
        ? {
            product: await editProduct(api, base.product, toProductInput(fields)),
            message: t('catalog.form.saved'),
          }
        : addProduct(t, api, { fields, barcode, branchId: branch?.branchId, idempotencyKey }),
    );
    // Without a result the form stays open with what was typed, and saving.error feeds the
    // messages.
    if (!saved) return;
    show(saved.message, { tone: saved.tone });
    // Has to come before leaveForm, since the guard is there to hold back a screen with changes.
    allowLeave();
    // Only an add names a destination: the page of the new product, under the id that came back
    // with it.
    if (edited) leaveForm({ navigation, route });
    else leaveForm({ navigation, route }, 'ProductDetail', { id: saved.product.id });
  };

  // Shared by the cards. OpeningStockCard gets its own errors after this spread, so the stock
  // faults replace the product errors there.
  const part = { fields, change, errors, inputs };
  return (
    <DataScreen
      testID="product-form"
      query={makers}
      skeleton="form"
      maxWidth="form"
      scrollRef={scrollRef}
      footer={
        <StickyActionBar>
          <AppButton
            large
            fullWidth
            icon={edited ? 'content-save-outline' : 'plus'}
            title={t(edited ? 'catalog.form.save' : 'catalog.form.addTitle')}
            loading={saving.busy}
            onPress={() => void save()}
            testID="product-save"
          />
        </StickyActionBar>
      }
    >
      {(loaded) => (
        <>
          <FormError message={errors['product.hsnCode'] ?? formMessage(saving.error)} scrollRef={scrollRef} />
          <ProductPreview
            fields={fields}
            makerName={loaded.find(({ id }) => id === fields.manufacturerId)?.name}
            pack={edited && defaultPack(edited.packs)}
          />
          <PrintedOnPack
            {...part}
            isNew={!edited}
            makers={loaded}
            reloadMakers={makers.reload}
            onMakerAdded={(maker) => makers.setData((now = []) => [...now, maker])}
          />
          <SellingRules {...part} onChooseHsn={() => setIsChoosingHsn(true)} />
          <StockAndPacks
            {...part}
            isNew={!edited}
            barcode={barcode}
            onRemoveBarcode={() => setBarcode(null)}
          />
          {!edited && <OpeningStockCard {...part} errors={isChecked ? stockFaults : {}} />}
          <HsnPicker
            visible={isChoosingHsn}
            value={fields.hsnCode}
            onPick={(code) => {
              // Code and description change together. Picking none clears both, so no description
              // is left over from an earlier code.
              change({ hsnCode: code?.code ?? '', hsnDescription: code?.description ?? '' });
              setIsChoosingHsn(false);
            }}
            onOpenTaxMaster={() => {
              // Closes the picker before moving on, so that it isn't still open when the user
              // comes back.
              setIsChoosingHsn(false);
              navigation.navigate('TaxMaster');
            }}
            onDismiss={() => setIsChoosingHsn(false)}
          />
          {leaveDialog}
        </>
      )}
    </DataScreen>
  );
}

/**
 * Names without the "product." prefix, which fieldErrors gets as a separate option.
 */
const TYPED = ['name', 'genericName', 'composition', 'notes', 'shelfCode', 'hsnCode', 'defaultDiscount'];

/** Where the keyboard goes after a refused save: to the first field that is at fault. */
const FOCUS_ORDER: [error: string, field: keyof ProductFields][] = [
  ['product.name', 'name'],
  ['product.defaultDiscountPercent', 'defaultDiscount'],
  ['product.genericName', 'genericName'],
  ['product.composition', 'composition'],
  ['firstPack.name', 'packName'],
  ['firstPack.unitsPerPack', 'unitsPerPack'],
  ['product.notes', 'notes'],
];

/** The text fields at fault, from top to bottom. */
function fieldsAt(errors: Record<string, string | undefined>): (keyof ProductFields)[] {
  // The result follows FOCUS_ORDER and not the order of the errors: with faults at product.notes
  // and product.name it is name, then notes. A name without a row there yields no field, and save
  // takes an empty result as no fault, so a new check that should stop a save needs its row.
  return FOCUS_ORDER.flatMap(([name, field]) => (errors[name] ? [field] : []));
}

interface ProductPreviewProps {
  fields: ProductFields;
  makerName: string | undefined;
  /** The pack to show for a product that is edited. */
  pack: ProductPack | undefined;
}

/** How the product will stand in lists and on bills. */
function ProductPreview({ fields, makerName, pack }: ProductPreviewProps) {
  const t = useT();
  const { name, genericName, dosageForm, baseUnit, schedule, hsnCode } = fields;
  const icon = (dosageForm && DOSAGE_FORM_ICONS[dosageForm]) || BASE_UNIT_ICONS[baseUnit] || 'pill';
  const origin = [genericName.trim(), makerName].filter(Boolean).join(' · ');
  // An existing pack wins over the typed one, since the form has no pack inputs for a product that
  // is edited.
  const packName = pack?.name ?? fields.packName.trim();
  const units = pack?.unitsPerPack ?? typedCount(fields.unitsPerPack);
  // False without a count above zero, and the filter below then drops it together with its
  // separator. 10 asks for the plural word, 1 for the singular.
  const size = units > 0 && `${units} ${unitWord(baseUnit, units !== 1)}`;
  const isRx = needsPrescription(fields);
  const isScheduled = schedule !== 'NotScheduled';

  return (
    <AppCard variant="tonal" title={t('catalog.form.preview')} testID="product-preview">
      <View style={styles.product}>
        <IconBadge icon={icon} tone="teal" size={48} />
        <View style={styles.texts}>
          <Text variant="titleMedium" numberOfLines={2}>
            {name.trim() || t('catalog.form.newProduct')}
          </Text>
          {origin !== '' && <Text variant="bodyMedium">{origin}</Text>}
          {packName !== '' && (
            <Text variant="bodyMedium">{[packName, size].filter(Boolean).join(' · ')}</Text>
          )}
        </View>
      </View>
      {(isRx || isScheduled || !hsnCode) && (
        <View style={styles.chips}>
          {isRx && <StatusChip size="sm" tone="info" label="Rx" />}
          {isScheduled && (
            <StatusChip
              size="sm"
              tone={SCHEDULE_META[schedule]?.tone ?? 'warning'}
              label={SCHEDULES[schedule] ?? schedule}
            />
          )}
          {!hsnCode && <StatusChip size="sm" tone="warning" label={t('catalog.form.hsnMissing')} />}
        </View>
      )}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  product: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  texts: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginTop: spacing.md },
});
