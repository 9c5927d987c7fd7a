import { useEffect, useRef, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import type { FormLines } from '@/components/forms/useFormLines';
import { AppDialog } from '@/components/overlays/AppDialog';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { useOcr, type CapturedImage, type OcrDevice } from '@/devices/photos/useOcr';
import { createSupplier, type SupplierPrefill, type SupplierSummary } from '@/features/suppliers/supplier';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { newId } from '@/platform/newId';
import { useAuth } from '@/session/useAuth';

import {
  addedSupplier,
  billDate,
  inputOf,
  matchSupplier,
  NOTHING_KNOWN,
  prefillOf,
  readBill,
  summaryOf,
  type BillReading,
  type BillReadSummary,
} from './billReading';
import { billLines, linesFromBill, missingIn, withBill } from './linesFromBill';
import type { InvoiceFields } from '../receiptForm/receiptFields';
import { MOST_OPEN_LINES, type ReceiptFormLine } from '../receiptForm/receiptLine';

interface SupplierChoice extends Pick<ScreenProps<'ReceiptForm'>, 'navigation'> {
  suppliers: readonly SupplierSummary[];
  supplierId: string;
  onChoose: (supplierId: string) => void;
  /** A supplier that was added from the bill. */
  onAdded: (supplier: SupplierSummary) => void;
}

interface BilledForm extends Pick<SupplierChoice, 'navigation' | 'suppliers' | 'onAdded'> {
  lines: FormLines<ReceiptFormLine>;
  invoice: InvoiceFields;
  onChange: (changes: Partial<InvoiceFields>) => void;
  /** A draft and the goods of an order keep their supplier. */
  isSupplierFixed: boolean;
  /** The reason stands on the invoice's card, which may be folded by then. */
  onFailed: () => void;
}

export type BillPhoto = ReturnType<typeof useBillPhoto>;

/** Fills a receipt's form from the photo of its bill. Reading takes its time; the form can be used meanwhile. */
export function useBillPhoto({ lines, invoice, onChange, isSupplierFixed, onFailed, ...choice }: BilledForm) {
  const { api } = useAuth();
  const { suppliers } = choice;
  const [isReading, setIsReading] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);
  const [summary, setSummary] = useState<BillReadSummary | null>(null);
  const [isAddingMedicines, setIsAddingMedicines] = useState(false);
  const supplier = useBillSupplier({
    ...choice,
    supplierId: invoice.supplierId,
    onChoose: (supplierId) => onChange({ supplierId }),
  });

  // What a late answer meets: the suppliers of then, and perhaps no form any more.
  const form = useRef({ isOpen: true, suppliers });
  useEffect(() => {
    form.current = { isOpen: true, suppliers };
    return () => {
      form.current.isOpen = false;
    };
  }, [suppliers]);

  const fill = async (image: CapturedImage) => {
    const reading = await readBill(api, image);
    if (!form.current.isOpen) return;
    const known = matchSupplier(form.current.suppliers, reading);
    supplier.setOnBill(known || isSupplierFixed ? null : prefillOf(reading));
    onChange({ ...headOf(reading), ...(known && !isSupplierFixed && { supplierId: known.id }) });

    const fromBill = await linesFromBill(api, billLines(reading.csv));
    if (!form.current.isOpen) return;
    // Of a long bill only what still lacks something stands open.
    const isDone = (line: ReceiptFormLine) => line.product !== null && missingIn(line).length === 0;
    const folded = fromBill.length > MOST_OPEN_LINES ? fromBill.filter(isDone) : [];
    for (const { key } of folded) lines.fold(key, true);
    lines.update((now) => withBill(now, fromBill));
    setSummary(summaryOf(reading, known, fromBill));
  };

  const fail = (error: Error) => {
    setFailure(formMessage(error));
    onFailed();
  };

  const read = async (take: OcrDevice['scan']) => {
    setFailure(null);
    const taken = await outcomeOf(take);
    if (taken.failure) fail(taken.failure);
    const image = taken.result?.image;
    if (!image?.base64) return;
    setIsReading(true);
    const filled = await outcomeOf(() => fill(image));
    setIsReading(false);
    if (filled.failure) fail(filled.failure);
  };

  return {
    read: (take: OcrDevice['scan']) => void read(take),
    isReading,
    failure,
    summary,
    setSummary,
    isAddingMedicines,
    setIsAddingMedicines,
    /** From whom the bill is, as long as that is no supplier of ours and none was chosen. */
    newSupplier: supplier.missing,
    addSupplier: supplier.add,
    addNamedSupplier: supplier.addNamed,
    /** The receipt is saved: nothing comes into it any more. */
    end: () => {
      form.current.isOpen = false;
    },
  };
}

/** What the bill says of itself; the rest stays as it was entered. */
function headOf(reading: BillReading): Partial<InvoiceFields> {
  const { invoiceNumber, total } = reading;
  const invoiceDate = billDate(reading);
  return {
    ...(invoiceNumber && { invoiceNumber }),
    ...(invoiceDate && { invoiceDate }),
    ...(total && { supplierTotal: String(total) }),
  };
}

/** Keeps from whom a bill is while that is no supplier of ours, and adds them. */
function useBillSupplier({ suppliers, supplierId, onChoose, onAdded, navigation }: SupplierChoice) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { run } = useAction();
  const [onBill, setOnBill] = useState<SupplierPrefill | null>(null);
  const missing = supplierId ? null : onBill;

  const added = missing && addedSupplier(suppliers, missing);
  if (added) {
    // Somebody has added them meanwhile, as a rule in the supplier's own form.
    setOnBill(null);
    onChoose(added.id);
  }

  const add = async () => {
    if (!missing) return;
    const input = inputOf(missing);
    const supplier = input && (await run(() => createSupplier(api, input, newId())));
    if (!supplier) return navigation.navigate('SupplierForm', { prefill: missing });
    onAdded(supplier);
    onChoose(supplier.id);
    setOnBill(null);
    show(t('purchasing.billPhoto.supplierAdded', { supplier: supplier.name }), { tone: 'success' });
  };

  /** For a bill that is typed; the name may be empty while there is no supplier at all. */
  const addNamed = (name: string) => {
    const prefill = { ...NOTHING_KNOWN, name };
    setOnBill(prefill);
    navigation.navigate('SupplierForm', { prefill });
  };

  return { missing: missing?.name ? missing : null, setOnBill, add: () => void add(), addNamed };
}

/** Fills the form from a photo, where the device can take or open one. */
export function BillPhotoButton({
  read,
  isReading,
  failure,
}: Pick<BillPhoto, 'read' | 'isReading' | 'failure'>) {
  const t = useT();
  const { available } = useOcr();
  const [isChoosing, setIsChoosing] = useState(false);
  if (!available) return null;
  return (
    <>
      <AppButton
        fullWidth
        variant="tonal"
        icon="camera-outline"
        title={t(isReading ? 'purchasing.billPhoto.reading' : 'purchasing.billPhoto.fill')}
        loading={isReading}
        disabled={isReading}
        onPress={() => setIsChoosing(true)}
        testID="receipt-photo"
      />
      <FormError message={failure} testID="receipt-photo-error" />
      <PhotoChoice
        visible={isChoosing}
        onTake={(take) => {
          setIsChoosing(false);
          read(take);
        }}
        onDismiss={() => setIsChoosing(false)}
      />
    </>
  );
}

interface PhotoChoiceProps {
  visible: boolean;
  onTake: (take: OcrDevice['scan']) => void;
  onDismiss: () => void;
}

/** Asks where the photo of the bill comes from. */
function PhotoChoice({ visible, onTake, onDismiss }: PhotoChoiceProps) {
  const t = useT();
  const { ocr, scanner, picker } = useOcr();
  return (
    <AppDialog
      visible={visible}
      icon="camera-outline"
      title={t('purchasing.billPhoto.chooseTitle')}
      message={t('purchasing.billPhoto.chooseHint')}
      onDismiss={onDismiss}
      testID="bill-photo-choice"
    >
      <ButtonsRow>
        {ocr && scanner && (
          <AppButton
            icon="camera-outline"
            title={t('purchasing.billPhoto.camera')}
            onPress={() => onTake(() => ocr.scan())}
            testID="bill-photo-camera"
          />
        )}
        {ocr && picker && (
          <AppButton
            variant="tonal"
            icon="image-multiple-outline"
            title={t('purchasing.billPhoto.gallery')}
            onPress={() => onTake(() => ocr.pick())}
            testID="bill-photo-gallery"
          />
        )}
      </ButtonsRow>
    </AppDialog>
  );
}
