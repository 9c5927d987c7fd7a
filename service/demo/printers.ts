/*
 * Stores three printer profiles for the demo pharmacy. Two of them have a null `branchId` and so
 * belong to no single branch; the third names `baner`, which must stay equal to the id of that
 * branch in `BRANCHES`. Just one profile is marked as the default.
 */
import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import type { PrinterProfile } from '../setup/printerProfile';

/**
 * Spread into the `paper` of both receipt printers; the page printer writes out its own margins.
 */
const NO_MARGINS = { marginTopMm: 0, marginBottomMm: 0, marginLeftMm: 0, marginRightMm: 0 };

/** The usual receipt printer at every branch, a small one in Baner, and a page printer. */
export function demoPrinters({ state }: Demo): void {
  // Every profile starts from these fields, so none of them repeats the organization.
  const common = { organizationId: PHARMACY, version: 1, isActive: true };
  const printers: PrinterProfile[] = [
    {
      ...common,
      id: 'counter-printer',
      name: 'Counter printer',
      kind: 'ThermalReceipt',
      branchId: null,
      paper: { widthMm: 80, lengthMm: 0, ...NO_MARGINS },
      charactersPerLine: 48,
      isDefault: true,
    },
    {
      ...common,
      id: 'delivery-printer',
      name: 'Delivery counter',
      kind: 'ThermalReceipt',
      branchId: 'baner',
      paper: { widthMm: 58, lengthMm: 0, ...NO_MARGINS },
      charactersPerLine: 32,
      isDefault: false,
    },
    {
      ...common,
      id: 'office-printer',
      name: 'Office printer',
      kind: 'PageDocument',
      branchId: null,
      paper: {
        widthMm: 210,
        lengthMm: 297,
        marginTopMm: 14,
        marginBottomMm: 14,
        marginLeftMm: 14,
        marginRightMm: 14,
      },
      charactersPerLine: null,
      isDefault: false,
    },
  ];
  printers.forEach(state.printerProfiles.put);
}
