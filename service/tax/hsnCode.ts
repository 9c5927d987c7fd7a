import { LONGEST_DESCRIPTION, looksLikeHsn } from '@/features/setup/taxMaster/hsnCode';
import { optional } from '@/format/typed';

import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** A goods (HSN) or services (SAC) code of a business's tax master. */
export interface HsnCode {
  id: string;
  organizationId: string;
  code: string;
  description: string;
}

export function hsnCodeId(organizationId: string, code: string | null): string {
  return `${organizationId}-${code}`;
}

/**
 * The digits of an HSN code: "3004 90 99", "3004.90.99" and a spreadsheet's "30049099.0" all give "30049099".
 */
export function hsnDigits(written: string): string {
  return written.replace(/\.0+$/, '').replace(/[\s.]/g, '');
}

/** Whether a product can have this code: it needs at least the digits that the business's bills show. */
export function isLinkable(code: string, hsnDigitsOnInvoice: number): boolean {
  return code.length >= hsnDigitsOnInvoice;
}

export function addHsnCode(
  { hsnCodes }: State,
  organizationId: string,
  given: Pick<HsnCode, 'code' | 'description'>,
): HsnCode {
  const checked = checkHsnCode(given);
  const { code } = checked;
  const id = hsnCodeId(organizationId, code);
  if (hsnCodes.get(id)) refuse('hsn_code.exists', { field: 'code', values: { hsnCode: code } });
  return hsnCodes.put({ id, organizationId, ...checked });
}

export function checkHsnCode(given: Pick<HsnCode, 'code' | 'description'>) {
  const code = optional(given.code) ?? '';
  if (!looksLikeHsn(code)) refuse('hsn_code.code_invalid', { field: 'code' });
  const description =
    optional(given.description) ?? refuse('hsn_code.description_required', { field: 'description' });
  if (description.length > LONGEST_DESCRIPTION) {
    const values = { maxLength: LONGEST_DESCRIPTION };
    refuse('hsn_code.description_too_long', { field: 'description', values });
  }
  return { code, description };
}
