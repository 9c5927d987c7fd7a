import { optional } from '@/format/typed';

import { refuse } from '../server/refuse';

/** A goods (HSN) or services (SAC) code of a business's tax master. */
export interface HsnCode {
  id: string;
  organizationId: string;
  code: string;
  description: string;
}

const CODE = /^(\d{2}){1,4}$/;
const MAX_DESCRIPTION_LENGTH = 300;

export function hsnCodeId(organizationId: string, code: string | null): string {
  return `${organizationId}-${code}`;
}

export function checkHsnCode(given: Pick<HsnCode, 'code' | 'description'>) {
  const code = optional(given.code) ?? '';
  if (!CODE.test(code)) refuse('hsn_code.code_invalid', { field: 'code' });
  const description =
    optional(given.description) ?? refuse('hsn_code.description_required', { field: 'description' });
  if (description.length > MAX_DESCRIPTION_LENGTH) {
    const values = { maxLength: MAX_DESCRIPTION_LENGTH };
    refuse('hsn_code.description_too_long', { field: 'description', values });
  }
  return { code, description };
}
