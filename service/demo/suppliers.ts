import type { Demo } from './demoPharmacy';
import { PHARMACY } from './organizations';
import { gstinOf } from '../setup/gstin';

const SUPPLIERS = [
  { name: 'Sahyog Pharma Agencies', pan: 'AAJFS2217M', creditDays: 21 },
  { name: 'Matoshree Distributors', pan: 'AAMFM5560B', creditDays: 30 },
  { name: 'Konkan Surgicals', pan: 'AALFK8093H', creditDays: 45 },
  { name: 'Indrayani Cold Chain', pan: 'AAHFI4726Q', creditDays: 0 },
];

const FIRST_PHONE = 9_000_001_001;

export function demoSuppliers({ state }: Demo): void {
  SUPPLIERS.forEach(({ name, pan, creditDays }, index) =>
    state.suppliers.put({
      id: `s-${index + 1}`,
      organizationId: PHARMACY,
      version: 1,
      name,
      gstin: gstinOf('27', pan),
      phone: String(FIRST_PHONE + index),
      address: null,
      creditDays,
    }),
  );
}
