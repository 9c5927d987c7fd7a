/*
 * Turns the result of a catalogue import into display text. One function picks a heading from the
 * state of the import, another joins the counts into one line, and the pack part of that line can
 * also be used by itself.
 */
import { groupProblems } from '@/devices/imports/importProblem';
import { t } from '@/i18n/translate';

import type { CatalogImportResult, CatalogImportSummary } from './catalogImport';

/**
 * A finished import wins over its errors. Otherwise the count is of problem groups, not of single
 * errors.
 */
export function answerTitle({ imported, errors }: CatalogImportResult): string {
  if (imported) return t('catalog.import.imported');
  return errors.length > 0
    ? t('catalog.import.problemsToFix', { count: groupProblems(errors).length })
    : t('catalog.import.ready');
}

/** What an import brings, count by count. */
export function importCounts(result: CatalogImportResult, fillsBlanks: boolean): string {
  // Fields that a result may lack count as zero or as an empty list, so the sums below need no
  // checks.
  const { rowCount, productsCreated, productsFilled = 0, rows = [], manufacturersCreated } = result;
  const { withoutPrescription = 0 } = result;
  const fieldsFilled = rows.reduce((sum, row) => sum + row.fieldsFilled, 0);
  const unchanged = rows.filter(({ action }) => action === 'Unchanged').length;
  return [
    t('catalog.import.rows', { count: rowCount }),
    t('catalog.import.products', { count: productsCreated }),
    ...(withoutPrescription > 0
      ? [t('catalog.import.withoutPrescription', { count: withoutPrescription })]
      : []),
    ...(fillsBlanks
      ? [
          t('catalog.import.productsFilled', { count: productsFilled }),
          t('catalog.import.fieldsFilled', { count: fieldsFilled }),
          t('catalog.import.rowsUnchanged', { count: unchanged }),
        ]
      : []),
    packCounts(result),
    t('catalog.import.newManufacturers', { count: manufacturersCreated }),
  ].join(' · ');
}

type PackCounts = Pick<CatalogImportSummary, 'packsCreated' | 'barcodesCreated'>;

/**
 * Zero barcodes are left out, while zero packs are still told.
 */
export function packCounts({ packsCreated, barcodesCreated }: PackCounts): string {
  const packs = t('catalog.import.packs', { count: packsCreated });
  const barcodes = t('catalog.import.barcodes', { count: barcodesCreated });
  return barcodesCreated > 0 ? `${packs} · ${barcodes}` : packs;
}
