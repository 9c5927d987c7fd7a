/*
 * Ties each kind of printer to an icon and a translated label. The icon table is the source: the
 * type, the list of kinds and the options follow from its keys.
 */
import type { IconName } from '@/components/display/icons';
import { uncapitalized } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import type { Translate } from '@/i18n/translate';

export const PRINTER_KIND_ICONS = {
  ThermalReceipt: 'printer-pos-outline',
  PageDocument: 'file-document-outline',
} as const satisfies Record<string, IconName>;

export type PrinterKind = keyof typeof PRINTER_KIND_ICONS;

const KINDS = Object.keys(PRINTER_KIND_ICONS) as PrinterKind[];

export const PRINTER_KINDS = labelTable(KINDS, (kind) => `setup.printerKind.${uncapitalized(kind)}`);

/**
 * The options keep the order of the icon table.
 */
export function printerKindOptions(t: Translate) {
  return KINDS.map((value) => ({ value, label: t(`setup.printerKind.${uncapitalized(value)}`) }));
}
