import { t } from '@/i18n/translate';

import { PRINTER_KINDS, type Paper, type PrinterProfile } from './printerProfile';

/** "80 mm roll" or "210 × 297 mm". */
export function describePaper({ widthMm, lengthMm }: Pick<Paper, 'widthMm' | 'lengthMm'>): string {
  return Number(lengthMm) === 0
    ? t('setup.printers.roll', { width: widthMm })
    : t('setup.printers.sheet', { width: widthMm, length: lengthMm });
}

/** "Thermal receipt · 80 mm roll · 48 per line". */
export function describePrinter({ kind, paper, charactersPerLine: chars }: PrinterProfile): string {
  const texts = { kind: PRINTER_KINDS[kind] ?? kind, paper: describePaper(paper) };
  return chars ? t('setup.printers.summaryChars', { ...texts, chars }) : t('setup.printers.summary', texts);
}
