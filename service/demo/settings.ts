import type { Demo } from './demoPharmacy';
import { PHARMACY } from './organizations';
import { DELIVERY_SAC } from './taxMaster';

export function demoSettings({ state }: Demo): void {
  state.settings.change(PHARMACY, {
    loyaltyEnabled: true,
    deliveryChargeSac: DELIVERY_SAC,
    deliveryChargeDefault: 30,
  });
}
