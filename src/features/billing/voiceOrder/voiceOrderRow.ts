import type { ApiClient } from '@/api/createApiClient';
import { formMessage } from '@/api/formErrors';
import { searchProducts, type Product, type ProductSummary } from '@/features/catalog/products/product';
import { needsPharmacist } from '@/features/catalog/products/schedules';
import { t } from '@/i18n/translate';
import { newId } from '@/platform/newId';

import type { ParsedOrderItem } from './parseOrder';
import { draftFor, quantityOk, type AddedLine, type LineDraft } from '../lineReview/orderedQuantity';
import type { ReviewRules } from '../lineReview/useReviewRows';

/** One medicine of a spoken order while it is checked. */
export interface VoiceOrderRow extends LineDraft {
  key: string;
  line: ParsedOrderItem;
  /** "matched" was taken without asking, "chosen" by the user, and "error" could not be searched. */
  status: 'searching' | 'matched' | 'chosen' | 'ambiguous' | 'unmatched' | 'error';
  /** Why it has no product. */
  reason: string | null;
  /** What the catalogue has under its name. */
  candidates: ProductSummary[];
  chosenId: string | null;
  /** The chosen product, once it is opened. */
  product: Product | null;
  loading: boolean;
  /** Ticked to go on the bill. */
  include: boolean;
  /** The user is choosing another candidate. */
  changing: boolean;
}

export function newRow(line: ParsedOrderItem): VoiceOrderRow {
  return {
    key: newId(),
    line,
    status: line.term ? 'searching' : 'unmatched',
    reason: line.term ? null : t('voice.sheet.noName'),
    candidates: [],
    chosenId: null,
    product: null,
    loading: false,
    include: false,
    mode: 'pack',
    packId: null,
    quantity: '',
    note: null,
    changing: false,
  };
}

const MOST_CANDIDATES = 5;
const LONGEST_SEARCH = 100;

/**
 * Searches the catalogue for a spoken name, and gives the line of the order with what was found. A number
 * that proves to be a strength ("Dolo 650") goes from the quantity into the name.
 */
export async function findCandidates(
  api: ApiClient,
  line: ParsedOrderItem,
): Promise<Pick<VoiceOrderRow, 'line' | 'candidates'>> {
  const find = (term: string) =>
    searchProducts(api, term.slice(0, LONGEST_SEARCH), { pageSize: MOST_CANDIDATES });

  if (mayBeStrength(line)) {
    const strong = { ...line, term: `${line.term} ${line.quantity}`, quantity: null };
    const candidates = await find(strong.term);
    const isStrengthOf = ({ name }: ProductSummary) =>
      !name.includes('+') && name.match(/\d+(\.\d+)?/g)?.includes(String(line.quantity));
    if (candidates.some(isStrengthOf)) return { line: strong, candidates };
  }
  return { line, candidates: await find(line.term) };
}

/** "Thyroxine 25 tablet" may be 25 tablets or one strip of 25 mcg; "25 thyroxine tablets" are 25. */
function mayBeStrength({ text, term, quantity, unit, strength }: ParsedOrderItem): boolean {
  const [name = ''] = term.split(' ');
  const isPack = unit !== null && unit !== 'tablet' && unit !== 'capsule';
  return !isPack && strength === null && text.indexOf(` ${quantity}`) > text.indexOf(name);
}

export const VOICE_ORDER_RULES: ReviewRules<VoiceOrderRow, ProductSummary> = {
  productIdOf: ({ id }) => id,
  chosenIdOf: ({ chosenId }) => chosenId,

  withChosen: (row, { id }) => ({
    ...row,
    status: row.status === 'ambiguous' ? 'chosen' : row.status,
    reason: null,
    chosenId: id,
    product: null,
    loading: true,
    include: false,
    changing: false,
  }),

  /** Ticked when nobody has to look at it first. */
  withProduct: (row, product) => {
    const draft = draftFor(product, row.line);
    return {
      ...row,
      ...draft,
      product,
      loading: false,
      include: !needsPharmacist(product) && !product.incomplete && quantityOk(draft, product),
      note: draft.note ?? (product.incomplete ? t('voice.sheet.noHsn') : null),
    };
  },

  withoutProduct: (row, error) => ({
    ...row,
    status: row.status === 'chosen' || row.candidates.length > 1 ? 'ambiguous' : row.status,
    reason: t('voice.sheet.openFailed', { error: formMessage(error) }),
    chosenId: null,
    loading: false,
  }),
};

/** The ticked rows that can go on the bill. */
export function readyLines(rows: readonly VoiceOrderRow[]): AddedLine[] {
  return rows.flatMap((row) => {
    const { product, include, mode, packId, quantity } = row;
    return include && product && quantityOk(row, product) ? [{ product, mode, packId, quantity }] : [];
  });
}
