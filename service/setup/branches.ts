/*
 * Registers the branch routes with their checks written in place. Creating and editing both pass
 * through the inner `checkBranch`, which turns the typed details into the stored fields, and a
 * refusal at any point comes before `put`. The inner functions share `state` and `now` by closure.
 * Reading goes the other way: `summary` shapes a branch for lists and `answer` shapes it for its
 * own page, with a registration id in place of the stored GSTIN.
 */
import type { Branch as BranchAnswer, BranchInput, BranchSummary } from '@/features/setup/branches/branch';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import { newBranch, type Branch } from './branch';
import { isRegistered, registrationOf, stateOf } from './gstRegistrations';
import { GST_STATES } from './gstStates';
import { readinessOf } from './readiness';
import type { Address } from '../customers/customer';
import { ownRecords } from '../records/ownRecords';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';
import { requiredTexts } from '../server/requiredTexts';
import type { Service } from '../server/service';

/**
 * One to ten capitals or digits. Typed codes are upper-cased before this test, so small letters
 * are accepted from the user.
 */
const CODE = /^[A-Z0-9]{1,10}$/;
/**
 * Six digits, the first not zero: '422005' passes and '022005' doesn't.
 */
const PIN_CODE = /^[1-9]\d{5}$/;
const MAX_NAME_LENGTH = 100;

export function branchRoutes({ get, post, put }: Api, { state, now }: Service): void {
  const branches = byId(state.branches, 'branch.not_found', ({ id }) => [id]);

  const summary = (branch: Branch): BranchSummary => {
    const { id, code, name, stateCode, gstin, address, isActive } = branch;
    // Searches all states, current or not, so a branch under a state code that is no longer
    // current still shows its name. An unknown code is shown as it is.
    const stateName = GST_STATES.find((gstState) => gstState.code === stateCode)?.name ?? stateCode;
    // Complete takes both an address and a registration that holds today, so the result can change
    // with the date alone.
    const profileComplete = address !== null && isRegistered(state, branch, todayIst(now()));
    return { id, code, name, stateName, gstin, address, profileComplete, isActive };
  };

  const answer = (branch: Branch): BranchAnswer => {
    const { organizationId: _organizationId, gstin: _gstin, ...rest } = branch;
    return { ...rest, gstRegistrationId: registrationOf(state, branch)?.id ?? null };
  };

  get('/branches', 'signedIn', ({ user, query }) =>
    ownRecords(state.branches, user)
      .filter(({ isActive }) => isActive || query.includeInactive === 'true')
      .map(summary),
  );

  get('/branches/:id', 'signedIn', branches, answer);

  get('/branches/:id/readiness', 'settings.manage', branches, (branch, { language }) =>
    readinessOf(state, branch, {
      today: todayIst(now()),
      language,
    }),
  );

  post('/branches', everywhere('branches.manage'), ({ user: { organizationId }, body }) => {
    const given = body as BranchInput & { code: string };
    // A missing code becomes an empty text, which the pattern refuses.
    const code = optional(given.code)?.toUpperCase() ?? '';
    if (!CODE.test(code)) refuse('branch.code_invalid', { field: 'code' });
    // Closed branches are included, so a code stays taken after its branch closes.
    if (state.branches.where({ organizationId, code }).length > 0) {
      refuse('branch.code_taken', { field: 'code', values: { code } });
    }
    return answer(
      state.branches.put(newBranch({ organizationId, code, ...checkBranch(organizationId, given) })),
    );
  });

  put('/branches/:id', 'signedIn', branches, (branch, { may, body }) => {
    if (!may('branches.manage')) refuse('branch.outside_scope');
    // Comes before the field checks, so an outdated edit is refused as a conflict first.
    const version = nextVersion(branch, body);
    const changes = checkBranch(branch.organizationId, body as BranchInput);
    // Compares with the stored branch, so a linked branch can't change state even when the same
    // request drops the link. Unlinking has to be saved first.
    if (branch.gstin && changes.stateCode !== branch.stateCode) {
      refuse('branch.state_locked_by_registration', { field: 'address.stateCode' });
    }
    return answer(state.branches.put({ ...branch, ...changes, version }));
  });

  // Opening needs no check of other branches. The version still goes up, so a form loaded before
  // this holds an outdated one.
  post('/branches/:id/activate', everywhere('branches.manage'), branches, (branch) =>
    answer(state.branches.put({ ...branch, isActive: true, version: branch.version + 1 })),
  );

  post('/branches/:id/deactivate', everywhere('branches.manage'), branches, (branch) => {
    const { organizationId, id, version } = branch;
    // True when no branch other than this one is open. With only Kothrud open, closing Kothrud is
    // refused; with Baner open as well, it goes through.
    const isLast = !state.branches.where({ organizationId, isActive: true }).some((other) => other.id !== id);
    if (isLast) refuse('branch.last_active');
    return answer(state.branches.put({ ...branch, isActive: false, version: version + 1 }));
  });

  function checkBranch(organizationId: string, given: BranchInput) {
    const name = checkName(given.name, 'branch', MAX_NAME_LENGTH);
    const phone = optional(given.phone);
    // Only digits are counted, so spaces, a plus sign and dashes don't matter: '12345' counts 5
    // and is refused, while +91 and ten digits count 12 and pass. A missing phone is given the
    // count 10, which lets it through.
    const digits = phone?.replace(/\D/g, '').length ?? 10;
    if (digits < 10 || digits > 15) refuse('branch.phone_invalid', { field: 'phone' });
    const { stateCode } = given.address;
    // New input must name a current state, which is stricter than the lookup in `summary`.
    if (!GST_STATES.some(({ code, isCurrent }) => isCurrent && code === stateCode)) {
      refuse('branch.state_code_invalid', { field: 'address.stateCode' });
    }
    // The fields are worked out in this order, so a bad address is refused before a bad
    // registration. `checkAddress` names its fields without a prefix, and `checkPart` is told that
    // they belong to 'address'.
    return {
      name,
      phone,
      drugLicenceNumbers: optional(given.drugLicenceNumbers),
      stateCode,
      address: checkPart('address', () => checkAddress(given.address)),
      gstin: checkRegistrationLink(organizationId, given.gstRegistrationId, stateCode),
    };
  }

  function checkRegistrationLink(
    organizationId: string,
    id: string | null,
    stateCode: string,
  ): string | null {
    // Without an id the branch has no GSTIN, and an edit clears the one it had.
    if (!id) return null;
    const field = 'gstRegistrationId';
    // Limited to the organization, so another's registration is simply not found.
    const [registration] = state.gstRegistrations.where({ organizationId, id });
    if (!registration) return refuse('branch.registration_not_found', { field });
    const { gstin, cancelledFrom } = registration;
    // Any cancellation date is enough; it isn't compared with today.
    if (cancelledFrom) refuse('branch.registration_cancelled', { field });
    const stateCode2 = stateOf(gstin);
    // A registration serves only branches in its own state: one from state 27 is refused for a
    // branch in state 30.
    if (stateCode2 !== stateCode) {
      refuse('branch.registration_state_mismatch', { field, values: { stateCode, stateCode2 } });
    }
    return gstin;
  }
}

/** While only the state is known, there is no address yet. */
function checkAddress(given: Address): Address | null {
  const { line1, city, pinCode } = given;
  if (![line1, city, pinCode].some(optional)) return null;
  const texts = requiredTexts(given, 'line1', 'city', 'pinCode');
  if (!PIN_CODE.test(texts.pinCode.trim())) refuse('address.pin_code_invalid', { field: 'pinCode' });
  return {
    line1: texts.line1.trim(),
    line2: optional(given.line2),
    city: texts.city.trim(),
    district: optional(given.district),
    stateCode: given.stateCode,
    pinCode: texts.pinCode.trim(),
  };
}
