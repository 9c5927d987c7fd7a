import type { BranchInput } from '@/features/setup/branches/branch';
import { isPinCode } from '@/format/contact';
import { optional } from '@/format/typed';

import { stateOf } from './gstRegistration';
import { GST_STATES } from './gstStates';
import type { Address } from '../customers/customer';
import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { checkPart, refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';

const MAX_NAME_LENGTH = 100;

/** What is said about a branch, as it is kept. */
export function checkBranch(state: State, organizationId: string, given: BranchInput) {
  const name = checkName(given.name, 'branch', MAX_NAME_LENGTH);
  const phone = optional(given.phone);
  const digits = phone?.replace(/\D/g, '').length ?? 10;
  if (digits < 10 || digits > 15) refuse('branch.phone_invalid', { field: 'phone' });
  const { stateCode } = given.address;
  if (!GST_STATES.some(({ code, isCurrent }) => isCurrent && code === stateCode)) {
    refuse('branch.state_code_invalid', { field: 'address.stateCode' });
  }
  return {
    name,
    phone,
    drugLicenceNumbers: optional(given.drugLicenceNumbers),
    stateCode,
    address: checkPart('address', () => checkBranchAddress(given.address)),
    gstin: checkRegistrationLink(state, organizationId, given.gstRegistrationId, stateCode),
  };
}

function checkRegistrationLink(
  state: State,
  organizationId: string,
  id: string | null,
  stateCode: string,
): string | null {
  if (!id) return null;
  const field = 'gstRegistrationId';
  const [registration] = state.gstRegistrations.where({ organizationId, id });
  if (!registration) return refuse('branch.registration_not_found', { field });
  const { gstin, cancelledFrom } = registration;
  if (cancelledFrom) refuse('branch.registration_cancelled', { field });
  const stateCode2 = stateOf(gstin);
  if (stateCode2 !== stateCode) {
    refuse('branch.registration_state_mismatch', { field, values: { stateCode, stateCode2 } });
  }
  return gstin;
}

/** While only the state is known, there is no address yet. */
function checkBranchAddress(given: Address): Address | null {
  const { line1, city, pinCode } = given;
  if (![line1, city, pinCode].some(optional)) return null;
  const texts = requiredTexts(given, 'line1', 'city', 'pinCode');
  if (!isPinCode(texts.pinCode.trim())) refuse('address.pin_code_invalid', { field: 'pinCode' });
  return {
    line1: texts.line1.trim(),
    line2: optional(given.line2),
    city: texts.city.trim(),
    district: optional(given.district),
    stateCode: given.stateCode,
    pinCode: texts.pinCode.trim(),
  };
}
