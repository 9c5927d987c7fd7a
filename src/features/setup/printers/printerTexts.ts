/*
 * Puts printer kinds, papers and whole profiles into translated words, for option lists and
 * one-line summaries. describePrinter takes its paper part from describePaper; printerKindOptions
 * uses the caller's translate function, while the others use the shared t.
 */
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import { t, type Translate } from '@/i18n/translate';

import { PRINTER_KINDS, type Paper, type PrinterProfile } from './printerProfile';

/**
 * Built with the same key pattern as printerKindOptions, so the two must change together.
 */
const KIND_LABELS = labelTable(PRINTER_KINDS, (kind) => `setup.printerKind.${uncapitalized(kind)}`);

export function printerKindOptions(translate: Translate) {
  return PRINTER_KINDS.map((value) => ({
    value,
    label: translate(`setup.printerKind.${uncapitalized(value)}`),
  }));
}

/** A paper in words: "80 mm roll" or "210 × 297 mm". */
export function describePaper({ widthMm, lengthMm }: Pick<Paper, 'widthMm' | 'lengthMm'>): string {
  // A length of 0 means a roll. Number() makes a length held as text, such as "0.00", count too;
  // 80 by 0 reads as a roll, 210 by 297 as a sheet.
  return Number(lengthMm) === 0
    ? t('setup.printers.roll', { width: widthMm })
    : t('setup.printers.sheet', { width: widthMm, length: lengthMm });
}

/** A printer in words: "Thermal receipt · 80 mm roll · 48 per line". */
export function describePrinter({ kind, paper, charactersPerLine: chars }: PrinterProfile): string {
  // A kind that the table lacks is shown as its raw value.
  const texts = { kind: KIND_LABELS[kind] ?? kind, paper: describePaper(paper) };
  // Zero or missing characters per line select the shorter summary, without that part.
  return chars ? t('setup.printers.summaryChars', { ...texts, chars }) : t('setup.printers.summary', texts);
}
