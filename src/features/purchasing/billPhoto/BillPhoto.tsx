import { useEffect, useRef, useState } from 'react';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { FormError } from '@/components/feedback/FormError';
import type { FormLines } from '@/components/forms/useFormLines';
import { AppDialog } from '@/components/overlays/AppDialog';
import { outcomeOf } from '@/data/outcomeOf';
import { useOcr, type CapturedImage, type OcrDevice } from '@/devices/photos/useOcr';
import type { SupplierSummary } from '@/features/suppliers/supplier';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { billDate, readBill, type BillReading } from './billReading';
import { billLines, linesFromBill, missingValues, withBill } from './linesFromBill';
import { matchSupplier } from './matchSupplier';
import { withNewMedicine } from './newMedicine';
import { useBillSupplier, type SupplierChoice } from './useBillSupplier';
import type { InvoiceFields } from '../receiptForm/receiptFields';
import { MOST_OPEN_LINES, type ReceiptFormLine } from '../receiptForm/receiptLine';

interface BilledForm extends Pick<SupplierChoice, 'navigation' | 'suppliers' | 'loadedAt' | 'onAdded'> {
  lines: FormLines<ReceiptFormLine>;
  invoice: InvoiceFields;
  onChange: (changes: Partial<InvoiceFields>) => void;
  /** A draft and the goods of an order keep their supplier; null for a new bill. */
  fixedSupplier: Pick<SupplierSummary, 'id' | 'name' | 'gstin'> | null;
  /** The reason stands on the invoice's card, which may be folded by then. */
  onFailed: () => void;
}

/** What was read, and what it has put into the form. */
interface BillReadSummary {
  reading: BillReading;
  /** Null when the bill comes from none of our suppliers. */
  supplier: Pick<SupplierSummary, 'id' | 'name'> | null;
  /** The name of the form's supplier, where that can't be changed and the bill is from another one. */
  otherSupplier: string | null;
  lines: readonly ReceiptFormLine[];
}

export type BillPhoto = ReturnType<typeof useBillPhoto>;

/** Fills a receipt's form from the photo of its bill. Reading takes its time; the form can be used meanwhile. */
export function useBillPhoto({ lines, invoice, onChange, fixedSupplier, onFailed, ...choice }: BilledForm) {
  const { api } = useAuth();
  const { suppliers } = choice;
  const [isReading, setIsReading] = useState(false);
  const [failure, setFailure] = useState<string | null>(null);
  /** Until the user has compared it with the form. */
  const [justRead, setJustRead] = useState<BillReadSummary | null>(null);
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
    const known =
      matchSupplier(form.current.suppliers, reading) ??
      // They may have been deactivated since.
      matchSupplier(fixedSupplier ? [fixedSupplier] : [], reading);
    supplier.setBill(known || fixedSupplier ? null : reading);
    onChange({ ...headOf(reading), ...(known && !fixedSupplier && { supplierId: known.id }) });

    const fromBill = await linesFromBill(api, billLines(reading.csv));
    if (!form.current.isOpen) return;
    // Of a long bill only what still lacks something stands open.
    const isDone = (line: ReceiptFormLine) => line.product !== null && missingValues(line).length === 0;
    const folded = fromBill.length > MOST_OPEN_LINES ? fromBill.filter(isDone) : [];
    for (const { key } of folded) lines.fold(key, true);
    lines.update((now) => withBill(now, fromBill));
    const isOther = (known || reading.supplierName) && known?.id !== fixedSupplier?.id;
    const otherSupplier = (isOther && fixedSupplier?.name) || null;
    setJustRead({ reading, supplier: known, otherSupplier, lines: fromBill });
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
    justRead,
    closeSummary: () => setJustRead(null),
    isAddingMedicines,
    setIsAddingMedicines,
    addMedicine: (lineKey: string) => {
      lines.update((all) => withNewMedicine(all, lineKey));
      setIsAddingMedicines(true);
    },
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
