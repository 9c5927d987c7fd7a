/*
 * Checks an address that a request brings before it is kept, and writes a kept address as one line
 * of text. A fault ends the check at once, so a request learns of one faulty field at a time,
 * named with its part, such as "address.city".
 */
import { isPinCode, LONGEST_CITY, LONGEST_LINE, type Address } from '@/components/fields/address';
import { optional } from '@/format/typed';

import { GST_STATES } from './gstStates';
import { refuse } from '../server/refuse';

/** The postal address of a request as it is kept; null when nothing but the state was filled in. `part` is its field. */
export function checkAddress(given: Address | null | undefined, part = 'address'): Address | null {
  const stateCode = given?.stateCode ?? '';
  const typed = {
    line1: optional(given?.line1) ?? '',
    line2: optional(given?.line2),
    city: optional(given?.city) ?? '',
    district: optional(given?.district),
    pinCode: optional(given?.pinCode) ?? '',
  };
  if (!Object.values(typed).some(Boolean)) return null;

  const { line1, city, pinCode } = typed;
  const field = (name: keyof Address) => `${part}.${name}`;
  if (!line1) refuse('address.line1_required', { field: field('line1') });
  if (line1.length > LONGEST_LINE) {
    refuse('address.line1_too_long', { field: field('line1'), values: { maxLength: LONGEST_LINE } });
  }
  if (!city) refuse('address.city_required', { field: field('city') });
  if (city.length > LONGEST_CITY) {
    refuse('address.city_too_long', { field: field('city'), values: { maxLength: LONGEST_CITY } });
  }
  if (!isPinCode(pinCode)) refuse('address.pin_code_invalid', { field: field('pinCode') });
  if (!GST_STATES.some(({ code }) => code === stateCode)) {
    refuse('address.state_code_invalid', { field: field('stateCode') });
  }
  return { ...typed, stateCode };
}

/**
 * Empty parts leave no stray comma: "12 MG Road" and "Pune" with 411001 give "12 MG Road, Pune
 * 411001". The state isn't written.
 */
export function addressText({ line1, line2, city, district, pinCode }: Address): string {
  return `${[line1, line2, city, district].filter(Boolean).join(', ')} ${pinCode}`;
}
