/*
 * Works out which products of a checked invoice could be added to the catalogue, keeps what is
 * typed over them, and sends them off. The proposals aren't stored: each render derives them from
 * the answer, the file's rows and the mapping, then lays the edits over them by key. A successful
 * import clears the edits and calls back, while a failed one leaves them in place for another try.
 */
import { useState } from 'react';

import { saysTheSame } from '@/data/keepUnchanged';
import { useAction } from '@/data/useAction';
import type { CsvImport } from '@/devices/imports/useCsvImport';
import type { NewProductProposal } from '@/features/catalog/imports/newProducts';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  createProducts,
  missingDetail,
  unknownProducts,
  withEdits,
  type ProductEdits,
  type ProductsOutcome,
} from './productProposals';
import type { ReceiptImportRequest, ReceiptImportResult } from './supplierInvoice';

interface CheckedInvoice {
  request: ReceiptImportRequest;
  supplierName: string;
  list: Pick<CsvImport, 'file' | 'mapping'>;
  answer: ReceiptImportResult | null;
  /** The catalogue has them now. */
  onCreated: () => void;
}

export type NewProductsTools = ReturnType<typeof useNewProducts>;

/** The products that a checked invoice names and the catalogue lacks, for whoever may add some. */
export function useNewProducts({ request, supplierName, list, answer, onCreated }: CheckedInvoice) {
  const t = useT();
  const { api, can } = useAuth();
  const { run, busy, error } = useAction();
  const [edits, setEdits] = useState<Record<string, ProductEdits>>({});
  const [hasTried, setHasTried] = useState(false);
  const [last, setLast] = useState<{ request: ReceiptImportRequest; outcome: ProductsOutcome } | null>(null);

  // Without an answer, a file or the right to manage the catalogue the list is empty, so callers
  // need no check of their own.
  const proposals =
    answer && list.file && can('catalog.manage')
      ? unknownProducts(answer, list.file.rows, list.mapping).map((proposal) =>
          withEdits(proposal, edits[proposal.key]),
        )
      : [];
  const missing = missingDetail(proposals);

  // The press is noted before the check for gaps, because `problem` shows a missing detail only
  // after a first try.
  const create = async () => {
    setHasTried(true);
    setLast(null);
    if (missing) return;
    const sourceDescription = t('purchasing.import.newProducts.source', {
      number: request.supplierInvoiceNumber,
      supplier: supplierName,
    });
    const about = { fileName: request.fileName, sourceDescription };
    const outcome = await run(() => createProducts(api, proposals, about));
    if (!outcome) return;
    // Kept with the request it was made for, so the outcome disappears once the invoice on screen
    // says something else.
    setLast({ request, outcome });
    if (!outcome.imported) return;
    setEdits({});
    setHasTried(false);
    onCreated();
  };

  return {
    proposals,
    edit: ({ key }: NewProductProposal, changes: ProductEdits) =>
      setEdits((all) => ({ ...all, [key]: { ...all[key], ...changes } })),
    create: () => void create(),
    busy,
    problem: (hasTried && missing) || error?.message,
    /** What came of it, as long as it is about the invoice on screen. */
    outcome: last && saysTheSame(last.request, request) ? last.outcome : null,
  };
}
