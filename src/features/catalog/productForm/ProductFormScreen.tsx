import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ScrollView } from 'react-native';

import { fieldErrors, formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { useFormInputs } from '@/components/fields/useFieldFaults';
import { useLeaveGuard } from '@/components/fields/useLeaveGuard';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { REVEAL_DELAY_MS } from '@/components/layout/useReveal';
import { DataScreen } from '@/components/states/DataScreen';
import { useDraft } from '@/data/useDraft';
import { useScreenData } from '@/data/useScreenData';
import { messageTexts } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { leaveForm } from '@/navigation/leaveForm';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { addProduct, type SavedProduct } from './addProduct';
import { HsnPicker } from './HsnPicker';
import { openingErrors } from './openingStock';
import { OpeningStockCard } from './OpeningStockCard';
import { PrintedOnPack } from './PrintedOnPack';
import { faultsOf, fieldsOf, toProductInput, type ProductFields } from './productFields';
import { ProductPreview } from './ProductPreview';
import { SellingRules } from './SellingRules';
import { StockAndPacks } from './StockAndPacks';
import { fetchManufacturers } from '../products/manufacturer';
import { defaultPack } from '../products/pack';
import { fetchProduct } from '../products/product';
import { editProduct } from '../products/productChanges';

/** Adds a medicine with its first pack and its stock, or edits what is known about one. */
export function ProductFormScreen({ navigation, route }: ScreenProps<'ProductForm'>) {
  const t = useT();
  const { api, branch } = useAuth();
  const { show } = useSnackbar();
  const start = route.params;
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
    reload: async () => {
      if (edited) navigation.setParams({ product: await fetchProduct(api, edited.id) });
    },
    mayBeSaved: t('catalog.form.maybeSaved'),
  });
  const [barcode, setBarcode] = useState(start?.barcode ?? null);
  /** From the first press on Save; then each message goes with what was wrong. */
  const [isChecked, setIsChecked] = useState(false);
  const [isChoosingHsn, setIsChoosingHsn] = useState(false);
  const { allowLeave, leaveDialog } = useLeaveGuard(navigation, isChanged);
  const inputs = useFormInputs<keyof ProductFields>();
  const scrollRef = useRef<ScrollView>(null);

  const faults = messageTexts(faultsOf(fields, !edited), t);
  const stockFaults = edited ? {} : openingErrors(fields);
  const errors = {
    ...fieldErrors(saving.error, { prefix: 'product.', typed: TYPED }),
    ...(isChecked && faults),
  };

  const focusFirstFault = useEffectEvent(() => inputs.focus(fieldsAt(errors)[0]));
  useEffect(() => {
    if (saving.error) focusFirstFault();
  }, [saving.error]);

  const opensHsn = start?.focus === 'hsn' && makers.data !== undefined;
  useEffect(() => {
    if (!opensHsn) return;
    const timer = setTimeout(() => setIsChoosingHsn(true), REVEAL_DELAY_MS);
    return () => clearTimeout(timer);
  }, [opensHsn]);

  const save = async () => {
    setIsChecked(true);
    const [atFault] = [...fieldsAt(faults), ...(Object.keys(stockFaults) as (keyof ProductFields)[])];
    if (atFault) return inputs.focus(atFault);

    const saved = await saving.run(async (idempotencyKey): Promise<SavedProduct> =>
      base?.product
        ? {
            product: await editProduct(api, base.product, toProductInput(fields)),
            message: t('catalog.form.saved'),
          }
        : addProduct(t, api, { fields, barcode, branchId: branch?.branchId, idempotencyKey }),
    );
    if (!saved) return;
    show(saved.message, { tone: saved.tone });
    allowLeave();
    if (edited) leaveForm({ navigation, route });
    else leaveForm({ navigation, route }, 'ProductDetail', { id: saved.product.id });
  };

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
              change({ hsnCode: code?.code ?? '', hsnDescription: code?.description ?? '' });
              setIsChoosingHsn(false);
            }}
            onOpenTaxMaster={() => {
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
  return FOCUS_ORDER.flatMap(([name, field]) => (errors[name] ? [field] : []));
}
