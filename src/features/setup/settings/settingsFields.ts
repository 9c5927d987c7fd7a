/*
 * Carries settings between the server's record and a form: the record becomes texts and switches,
 * the typed texts are searched for faults, and the fields become a request again. The order
 * matters, because building the request turns text without a number into 0 and relies on the
 * faults having been found before.
 */
import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import { isSac, SETTING_LIMITS, type Settings, type SettingsChanges } from './settings';

/** The settings as they are typed and switched. */
export interface SettingsFields extends Pick<
  Settings,
  | 'creditSalesEnabled'
  | 'loyaltyEnabled'
  | 'hsnDigitsOnInvoice'
  | 'invoiceRounding'
  | 'billAtSellPrice'
  | 'allowSelfApprovedAdjustments'
  | 'eInvoicingEnabled'
> {
  /**
   * Numbers are held as text, so that unfinished or unreadable input stays as typed until
   * findFaults judges it.
   */
  defaultCreditLimit: string;
  loyaltyPointsPer100: string;
  loyaltyPointValue: string;
  nearExpiryDays: string;
  deliveryChargeSac: string;
  deliveryChargeDefault: string;
  eInvoicingConfirmation: string;
}

/** Those that are typed, from top to bottom. */
export const TYPED_SETTINGS = [
  'defaultCreditLimit',
  'loyaltyPointsPer100',
  'loyaltyPointValue',
  'nearExpiryDays',
  'deliveryChargeSac',
  'deliveryChargeDefault',
  'eInvoicingConfirmation',
] as const;

/**
 * The keys under which findFaults reports; switches and choices aren't among them.
 */
export type TypedSetting = (typeof TYPED_SETTINGS)[number];

/**
 * A stored delivery charge of 0 is shown like none at all, because `|| null` turns both into null.
 * settingsChanges treats the two alike as well, so opening and saving the form makes no change of
 * it.
 */
export function settingsFields(settings: Settings): SettingsFields {
  return {
    creditSalesEnabled: settings.creditSalesEnabled,
    defaultCreditLimit: decimalText(settings.defaultCreditLimit),
    loyaltyEnabled: settings.loyaltyEnabled,
    loyaltyPointsPer100: decimalText(settings.loyaltyPointsPer100),
    loyaltyPointValue: decimalText(settings.loyaltyPointValue),
    nearExpiryDays: decimalText(settings.nearExpiryDays),
    hsnDigitsOnInvoice: settings.hsnDigitsOnInvoice,
    invoiceRounding: settings.invoiceRounding,
    deliveryChargeSac: settings.deliveryChargeSac ?? '',
    deliveryChargeDefault: decimalText(settings.deliveryChargeDefault || null),
    billAtSellPrice: settings.billAtSellPrice,
    allowSelfApprovedAdjustments: settings.allowSelfApprovedAdjustments,
    eInvoicingEnabled: settings.eInvoicingEnabled,
    eInvoicingConfirmation: settings.eInvoicingConfirmation ?? '',
  };
}

/** What can be seen to be wrong before the server is asked, which knows the limits. */
export function findFaults(fields: SettingsFields): Partial<Record<TypedSetting, Message>> {
  const faults: Partial<Record<TypedSetting, Message>> = {};
  // These three must be filled in: a missing number becomes NaN, which isFinite refuses. Their
  // limits aren't compared here, so a finite number beyond them passes on to the server.
  for (const name of ['defaultCreditLimit', 'loyaltyPointsPer100', 'loyaltyPointValue'] as const) {
    if (!Number.isFinite(parseDecimal(fields[name]) ?? NaN))
      faults[name] = message('setup.settings.enterAmount');
  }
  // isInteger is false for null and NaN too, so this catches an empty field as well as 30.5.
  if (!Number.isInteger(parseDecimal(fields.nearExpiryDays))) {
    faults.nearExpiryDays = message('setup.settings.enterDays');
  }
  // An empty code is no fault, as a business may not charge for delivery.
  const sac = optional(fields.deliveryChargeSac);
  if (sac && !isSac(sac)) {
    faults.deliveryChargeSac = message('setup.settings.invoices.sacInvalid');
  }
  const [, highestCharge] = SETTING_LIMITS.deliveryChargeDefault;
  // Written as a negated `<=` so that NaN counts as a fault; `> highestCharge` would let it
  // through. An empty field counts as 0 and passes.
  if (!((parseDecimal(fields.deliveryChargeDefault) ?? 0) <= highestCharge)) {
    faults.deliveryChargeDefault = message('setup.settings.invoices.deliveryDefaultInvalid');
  }
  // Blanks alone don't confirm anything. While e-invoicing is off, the text isn't looked at.
  if (fields.eInvoicingEnabled && !optional(fields.eInvoicingConfirmation)) {
    faults.eInvoicingConfirmation = message('setup.settings.einvoicingConfirmRequired');
  }
  return faults;
}

/** What is sent of fields without faults. What concerns deliveries goes along only when it changed. */
export function settingsChanges(stored: Settings, fields: SettingsFields): SettingsChanges {
  // A required amount that slipped past findFaults would be saved as 0 here.
  const amount = (typed: string) => parseDecimal(typed) ?? 0;
  // Stays '' when emptied, which differs from a stored code and is therefore sent.
  const sac = fields.deliveryChargeSac.trim();
  const charge = amount(fields.deliveryChargeDefault);
  // Spreading `false` adds no key, which is how an unchanged delivery setting stays out. With a
  // stored charge of null, an empty field gives 0 against 0 and isn't sent, while 25 is.
  return {
    creditSalesEnabled: fields.creditSalesEnabled,
    defaultCreditLimit: amount(fields.defaultCreditLimit),
    nearExpiryDays: amount(fields.nearExpiryDays),
    hsnDigitsOnInvoice: fields.hsnDigitsOnInvoice,
    invoiceRounding: fields.invoiceRounding,
    allowSelfApprovedAdjustments: fields.allowSelfApprovedAdjustments,
    eInvoicingEnabled: fields.eInvoicingEnabled,
    eInvoicingConfirmation: optional(fields.eInvoicingConfirmation),
    loyaltyEnabled: fields.loyaltyEnabled,
    loyaltyPointsPer100: amount(fields.loyaltyPointsPer100),
    loyaltyPointValue: amount(fields.loyaltyPointValue),
    ...(sac !== (stored.deliveryChargeSac ?? '') && { deliveryChargeSac: sac }),
    ...(charge !== (stored.deliveryChargeDefault ?? 0) && { deliveryChargeDefault: charge }),
    billAtSellPrice: fields.billAtSellPrice,
    version: stored.version,
  };
}
