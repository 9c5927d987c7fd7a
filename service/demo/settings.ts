import type { Demo } from './demoPharmacy';
import { PHARMACY } from './organizations';
import { DELIVERY_SAC } from './taxMaster';

/** The id of a payment method that only this pharmacy has added. */
export const CHEQUE = `${PHARMACY}-cheque`;

export function demoSettings({ state }: Demo): void {
  state.settings.change(PHARMACY, {
    // A business of this size has to print six; so a heading of four can't be chosen for a product.
    hsnDigitsOnInvoice: 6,
    loyaltyEnabled: true,
    allowSelfApprovedAdjustments: true,
    deliveryChargeSac: DELIVERY_SAC,
    deliveryChargeDefault: 30,
  });
  state.paymentMethods.put({
    id: CHEQUE,
    organizationId: PHARMACY,
    version: 1,
    name: 'Cheque',
    kind: 'Cheque',
    requiresReference: true,
    sortOrder: 35,
    isActive: true,
  });
}
