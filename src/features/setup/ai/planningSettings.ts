import { decimalText, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import type { OrganizationSettings, SettingsChanges } from '../settings/organizationSettings';

/** The settings of forecasts and reorder suggestions, as they are typed. */
export interface PlanningFields {
  reorderLeadTimeDays: string;
  reorderReviewDays: string;
  customerInsightsEnabled: boolean;
}

export const REORDER_DAYS = ['reorderLeadTimeDays', 'reorderReviewDays'] as const;

export type ReorderDays = (typeof REORDER_DAYS)[number];

export function planningFields(settings: OrganizationSettings): PlanningFields {
  return {
    reorderLeadTimeDays: decimalText(settings.reorderLeadTimeDays),
    reorderReviewDays: decimalText(settings.reorderReviewDays),
    customerInsightsEnabled: settings.customerInsightsEnabled,
  };
}

/** What is wrong with the typed days of reorder planning, by field. */
export function faultsOf(fields: PlanningFields): Partial<Record<ReorderDays, Message>> {
  const wrong = REORDER_DAYS.filter((name) => !Number.isInteger(parseDecimal(fields[name])));
  return Object.fromEntries(wrong.map((name) => [name, message('setup.ai.enterDays')]));
}

/**
 * The request that saves the planning settings. The server wants all settings, so the others are sent as they
 * were loaded.
 */
export function orgSettingsBody(settings: OrganizationSettings, fields: PlanningFields): SettingsChanges {
  return {
    creditSalesEnabled: settings.creditSalesEnabled,
    defaultCreditLimit: settings.defaultCreditLimit,
    nearExpiryDays: settings.nearExpiryDays,
    hsnDigitsOnInvoice: settings.hsnDigitsOnInvoice,
    eInvoicingEnabled: settings.eInvoicingEnabled,
    eInvoicingConfirmation: settings.eInvoicingConfirmation ?? null,
    version: settings.version,
    reorderLeadTimeDays: Number(fields.reorderLeadTimeDays),
    reorderReviewDays: Number(fields.reorderReviewDays),
    customerInsightsEnabled: fields.customerInsightsEnabled,
  };
}
