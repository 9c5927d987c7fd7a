import { formMessage } from '@/api/formErrors';
import type { Product } from '@/features/catalog/products/product';
import { needsPharmacist } from '@/features/catalog/products/schedules';
import { t } from '@/i18n/translate';

import type {
  PrescriptionReading,
  ReadingCandidate,
  ReadingDraftLine,
  ReadingLine,
} from './prescriptionReading';
import { draftQuantity, quantityOk, type AddedLine, type LineDraft } from '../lineReview/orderedQuantity';
import type { ReviewRules } from '../lineReview/useReviewRows';

/** One line of a prescription while it is being checked. */
export interface PrescriptionRow extends LineDraft {
  key: string;
  line: ReadingLine;
  /** "chosen" after the user picked one of the candidates. */
  status: 'matched' | 'ambiguous' | 'unmatched' | 'chosen';
  candidates: ReadingCandidate[];
  /** What the row stands for. */
  chosen: ReadingCandidate | null;
  /** The server's quantity for the matched product. */
  draft: ReadingDraftLine | null;
  /** The chosen product, once it is opened. */
  product: Product | null;
  loading: boolean;
  error: string | null;
  /** Ticked to go on the bill. */
  include: boolean;
  /** The user is choosing another candidate. */
  changing: boolean;
}

/** One unticked row for each line that was read, in the order of the prescription. */
export function reviewRows(reading: PrescriptionReading | null): PrescriptionRow[] {
  return (reading?.lines ?? []).map((line) => {
    const reported = line.status?.toLowerCase();
    const chosen = (reported === 'matched' && line.match) || null;
    const isAmbiguous = reported === 'ambiguous';
    const statusWithoutMatch = isAmbiguous ? 'ambiguous' : 'unmatched';
    const draft = reading?.draftLines?.find(
      ({ lineIndex, productId }) => lineIndex === line.index && productId === chosen?.productId,
    );
    return {
      key: String(line.index),
      line,
      status: chosen ? 'matched' : statusWithoutMatch,
      candidates: (isAmbiguous && line.alternatives) || [],
      chosen,
      draft: draft ?? null,
      product: null,
      loading: false,
      error: null,
      include: false,
      mode: 'pack',
      packId: null,
      quantity: '',
      note: null,
      changing: false,
    };
  });
}

export const PRESCRIPTION_RULES: ReviewRules<PrescriptionRow, ReadingCandidate> = {
  productIdOf: ({ productId }) => productId,
  chosenIdOf: ({ chosen }) => chosen?.productId,

  withChosen: (row, candidate) => ({
    ...row,
    status: row.status === 'ambiguous' ? 'chosen' : row.status,
    chosen: candidate,
    product: null,
    loading: true,
    error: null,
    include: false,
    changing: false,
  }),

  /** Never ticked by itself: somebody has to compare it with the paper. */
  withProduct: (row, product) => {
    const draft = draftQuantity(product, row.line, row.draft);
    const note = draft.note ?? (product.incomplete ? t('prescriptions.read.noHsn') : null);
    return { ...row, ...draft, product, loading: false, include: false, note };
  },

  withoutProduct: (row, error) => ({
    ...row,
    ...(row.status === 'chosen' && { status: 'ambiguous', chosen: null }),
    loading: false,
    error: t('prescriptions.read.openFailed', { message: formMessage(error) }),
  }),
};

/** The ticked rows that may go on the bill; a pharmacist's medicines only from somebody who may confirm them. */
export function readyLines(
  rows: readonly PrescriptionRow[],
  { canConfirmScheduled = false }: { canConfirmScheduled?: boolean } = {},
): AddedLine[] {
  return rows.flatMap((row) => {
    const { product, chosen, include, mode, packId, quantity } = row;
    if (!include || !product || !quantityOk(row, product)) return [];
    if (!canConfirmScheduled && (needsPharmacist(product) || needsPharmacist(chosen))) return [];
    return [{ product, mode, packId, quantity, source: 'Prescription' }];
  });
}
