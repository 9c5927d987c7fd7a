/*
 * Holds the rules for a business's GST registrations: adding, renaming, cancelling and restoring
 * them, and finding the one under which a branch bills. Branches are tied to a registration by
 * organization and GSTIN, not by its id. Each change runs its checks first and stores a new copy
 * last, so a refusal leaves the record as it was. Changes to an existing registration also need
 * the version that the caller last saw.
 */
import { randomUUID } from 'node:crypto';

import { LONGEST_LEGAL_NAME } from '@/features/setup/organization/organizationProfile';
import type { GstRegistration as ListedRegistration } from '@/features/setup/registrations/gstRegistration';
import { GST_BEGAN } from '@/features/setup/taxMaster/gstRateRule';
import { isIsoDate } from '@/format/dates';
import { stateOfGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import type { Branch } from './branch';
import { gstinTypo } from './gstinTypo';
import { isCurrentState, stateNameOf } from './gstStates';
import type { State } from '../records/state';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';

/** A business's registration for GST in one state; its branches there bill under its number. */
export interface GstRegistration {
  id: string;
  organizationId: string;
  /**
   * Starts at 1 and goes up with each change; a request that names another version than the stored
   * one is refused as a conflict.
   */
  version: number;
  /**
   * Stored in capitals, as checkGstin returns it, since branches are matched to it by equality.
   */
  gstin: string;
  legalName: string;
  tradeName: string | null;
  effectiveFrom: string;
  /** Whatever the day, the registration counts as cancelled at once. */
  cancelledFrom: string | null;
}

/** The GST registration under which a branch bills; undefined while it isn't linked to one. */
export function registrationOf(state: State, { organizationId, gstin }: Branch): GstRegistration | undefined {
  return gstin ? state.gstRegistrations.where({ organizationId, gstin })[0] : undefined;
}

/** Whether a branch may bill on a day: its registration has to be in force then. */
export function isRegistered(state: State, branch: Branch, date: string): boolean {
  const registration = registrationOf(state, branch);
  // ISO dates sort as text, so `<=` compares days: a registration effective from 2026-04-01 isn't
  // in force on 2026-03-31, but is the day after.
  return registration !== undefined && !registration.cancelledFrom && registration.effectiveFrom <= date;
}

/** A registration as the list shows it, with the branches that bill under it. Closed ones don't count. */
export function listedRegistration(
  { branches }: State,
  { organizationId, ...registration }: GstRegistration,
): ListedRegistration {
  // The organization's id was taken out in the parameters, so it serves the branch count without
  // being sent along.
  const { gstin, cancelledFrom } = registration;
  const stateCode = stateOfGstin(gstin);
  return {
    ...registration,
    stateCode,
    stateName: stateNameOf(stateCode),
    isActive: cancelledFrom === null,
    branchCount: branches.where({ organizationId, gstin, isActive: true }).length,
  };
}

export function addRegistration(
  state: State,
  organizationId: string,
  given: GstRegistration,
): GstRegistration {
  // The checks run while the object is being built, in the order of its fields: GSTIN, names,
  // start. Just these fields are read from what was given; an id, version or cancellation in it
  // has no effect.
  return state.gstRegistrations.put({
    id: randomUUID(),
    organizationId,
    version: 1,
    gstin: checkGstin(state, organizationId, given.gstin),
    ...checkNames(given),
    effectiveFrom: checkStart(given.effectiveFrom),
    cancelledFrom: null,
  });
}

/** Changes the names of a registration; nothing else of it can be changed. */
export function renameRegistration(
  { gstRegistrations }: State,
  registration: GstRegistration,
  given: Pick<GstRegistration, 'legalName' | 'tradeName' | 'version'>,
): GstRegistration {
  // Taken before the names are checked, so an outdated form is told of the conflict first.
  const version = nextVersion(registration, given);
  return gstRegistrations.put({ ...registration, ...checkNames(given), version });
}

/** Ends a registration, once no branch bills under it. */
export function cancelRegistration(
  { branches, gstRegistrations }: State,
  registration: GstRegistration,
  given: Pick<GstRegistration, 'cancelledFrom' | 'version'>,
): GstRegistration {
  const version = nextVersion(registration, given);
  const { organizationId, gstin, effectiveFrom } = registration;
  // A missing day becomes an empty text, which then fails the date check below.
  const cancelledFrom = given.cancelledFrom ?? '';
  if (registration.cancelledFrom) refuse('gst_registration.already_cancelled');
  // The day has to be later than the start: a registration effective from 2020-01-01 can be
  // cancelled from 2020-01-02 at the earliest.
  if (!isIsoDate(cancelledFrom) || cancelledFrom <= effectiveFrom) {
    refuse('gst_registration.cancel_before_start', { field: 'cancelledFrom' });
  }
  // Closed branches may keep the GSTIN; they don't hold up the cancellation.
  if (branches.where({ organizationId, gstin, isActive: true }).length > 0) refuse('gst_registration.in_use');
  return gstRegistrations.put({ ...registration, cancelledFrom, version });
}

/** Takes back a cancellation that was recorded by mistake. */
export function restoreRegistration(
  state: State,
  registration: GstRegistration,
  given: Pick<GstRegistration, 'version'>,
): GstRegistration {
  const version = nextVersion(registration, given);
  const { organizationId, gstin, cancelledFrom } = registration;
  // Another registration may have taken the state's place since the cancellation. One that isn't
  // cancelled skips the check, because it would find itself in force and be refused.
  if (cancelledFrom) checkStateIsFree(state, organizationId, gstin);
  return state.gstRegistrations.put({ ...registration, cancelledFrom: null, version });
}

function checkGstin(state: State, organizationId: string, given: string): string {
  // Small letters are accepted; what is compared and stored from here on is in capitals.
  const gstin = optional(given)?.toUpperCase() ?? '';
  const field = 'gstin';
  const detail = gstinTypo(gstin);
  if (detail) refuse('gst_registration.gstin_invalid', { field, detail });
  if (!isCurrentState(stateOfGstin(gstin))) refuse('gst_registration.state_retired', { field });
  // The ten characters after the state code are the PAN: "27AAKCN4821F1Z0" gives "AAKCN4821F".
  const panOf = gstin.slice(2, 12);
  // An organization that isn't found has no PAN, so the comparison fails and the number is
  // refused.
  const { pan: pan2 } = state.organizations.get(organizationId) ?? {};
  if (panOf !== pan2) refuse('gst_registration.pan_mismatch', { field, values: { panOf, pan2 } });

  // Cancelled registrations count too: a number once used is brought back with
  // restoreRegistration, not added a second time.
  if (state.gstRegistrations.where({ organizationId, gstin }).length > 0) {
    refuse('gst_registration.gstin_taken', { field });
  }
  // Comes after the check for the same number, so a repeated GSTIN gets the more exact message.
  // This one catches a different number in the same state.
  checkStateIsFree(state, organizationId, gstin);
  return gstin;
}

/** A state has one registration in force. */
function checkStateIsFree(state: State, organizationId: string, gstin: string): void {
  // A registration being restored is still stored as cancelled at this point, so it doesn't stand
  // in its own way.
  const isInForce = (other: GstRegistration) =>
    !other.cancelledFrom && stateOfGstin(other.gstin) === stateOfGstin(gstin);
  if (state.gstRegistrations.where({ organizationId }).some(isInForce)) {
    const values = { stateName: stateNameOf(stateOfGstin(gstin)) };
    refuse('gst_registration.state_has_active', { field: 'gstin', values });
  }
}

function checkNames(given: Pick<GstRegistration, 'legalName' | 'tradeName'>) {
  const field = 'legalName';
  const legalName = optional(given.legalName) ?? refuse('gst_registration.legal_name_required', { field });
  if (legalName.length > LONGEST_LEGAL_NAME) {
    refuse('gst_registration.legal_name_too_long', { field, values: { maxLength: LONGEST_LEGAL_NAME } });
  }
  // Returns just the two names, so spreading the result over a registration can't change anything
  // else of it.
  return { legalName, tradeName: optional(given.tradeName) };
}

function checkStart(effectiveFrom: string): string {
  // Takes the first day of GST itself; a malformed date is refused with the same message as one
  // that is too early.
  if (isIsoDate(effectiveFrom) && effectiveFrom >= GST_BEGAN) return effectiveFrom;
  const said = fieldMessage('gstRegistrationsStartFrom1July');
  return refuse('validation_failed', { errors: { effectiveFrom: [said] } });
}
