import type { PrinterProfile } from '../setup/printerProfiles';
import { standardSettings, type Settings } from '../setup/settings';
import { taxCodeId, type TaxCode } from '../setup/taxCodes';

const DELIVERY_SAC = '996813';

const TAX_CODES: [code: string, description: string, ratePercent: number][] = [
  ['30049099', 'Medicaments, packed for retail sale', 5],
  ['30059040', 'Wadding, gauze and bandages', 5],
  ['38089400', 'Disinfectants', 18],
  ['38221990', 'Diagnostic reagents', 5],
  ['63079090', 'Made-up textile articles', 5],
  ['90183100', 'Syringes', 5],
  ['90251910', 'Clinical thermometers', 5],
  ['96190010', 'Sanitary towels', 0],
  ['96190030', 'Napkins for babies', 5],
  [DELIVERY_SAC, 'Local delivery services', 18],
];

export function demoTaxCodes(organizationId: string): TaxCode[] {
  return TAX_CODES.map(([code, description, ratePercent]) => ({
    id: taxCodeId(organizationId, code),
    organizationId,
    code,
    description,
    ratePercent,
  }));
}

export function demoSettings(organizationId: string): Settings {
  return {
    ...standardSettings(organizationId),
    loyaltyEnabled: true,
    deliveryChargeSac: DELIVERY_SAC,
    deliveryChargeDefault: 30,
  };
}

const NO_MARGINS = { marginTopMm: 0, marginBottomMm: 0, marginLeftMm: 0, marginRightMm: 0 };

/** The usual receipt printer at every branch, a small one in Baner, and a page printer. */
export function demoPrinters(organizationId: string): PrinterProfile[] {
  const common = { organizationId, version: 1, isActive: true };
  return [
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
}
