import type { Demo } from './demo';
import { PHARMACY } from './organizations';
import { hsnCodeId } from '../tax/hsnCode';
import { DELIVERY_SAC } from '../tax/standardTaxMaster';

/** The ids of the payment methods that only this pharmacy has added. */
export const CHEQUE = `${PHARMACY}-cheque`;
export const BANK_TRANSFER = `${PHARMACY}-banktransfer`;

const ADDED_METHODS = [
  { id: CHEQUE, name: 'Cheque', kind: 'Cheque', sortOrder: 35 },
  { id: BANK_TRANSFER, name: 'Bank transfer', kind: 'BankTransfer', sortOrder: 36 },
] as const;

export function demoSettings({ state }: Demo): void {
  state.settings.change(PHARMACY, {
    // A business of this size has to print six; so a heading of four can't be chosen for a product.
    hsnDigitsOnInvoice: 6,
    loyaltyEnabled: true,
    deliveryChargeSac: DELIVERY_SAC,
    deliveryChargeDefault: 30,
    customerInsightsEnabled: true,
  });
  // Added by the pharmacy itself, which has no rate for it yet.
  const code = '33061010';
  const id = hsnCodeId(PHARMACY, code);
  state.hsnCodes.put({ id, organizationId: PHARMACY, code, description: 'Tooth powder' });
  const rule = { version: 1, providerConfigured: true, textAiEnabled: true, imageAiEnabled: true };
  state.prescriptionRules.put({ id: 'kothrud', ...rule });
  state.prescriptionRules.put({
    id: 'hadapsar',
    ...rule,
    providerConfigured: false,
    textAiEnabled: false,
    imageAiEnabled: false,
  });
  for (const method of ADDED_METHODS) {
    state.paymentMethods.put({
      organizationId: PHARMACY,
      version: 1,
      requiresReference: true,
      isActive: true,
      ...method,
    });
  }
}
