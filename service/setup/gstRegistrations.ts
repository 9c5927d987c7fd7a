/*
 * Holds GST registrations together with the routes that list, add, rename and cancel them. The
 * handlers check the request, store a new copy and answer through listed, which adds the state and
 * the number of active branches. Other code asks registrationOf and isRegistered what a branch
 * bills under and whether it may bill on a day. Both rely on the branch carrying the same GSTIN as
 * the registration.
 */
import { randomUUID } from 'node:crypto';

import type { GstRegistration as ListedRegistration } from '@/features/setup/registrations/gstRegistration';
import { isIsoDate } from '@/format/dates';
import { isGstin } from '@/format/gstin';
import { optional } from '@/format/typed';

import type { Branch } from './branch';
import { GST_STATES } from './gstStates';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { fieldMessage, refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** A business's registration for GST in one state; its branches there bill under its number. */
export interface GstRegistration {
  id: string;
  organizationId: string;
  /**
   * Begins at 1. A change has to name the stored version, so that two people can't overwrite each
   * other's work unnoticed.
   */
  version: number;
  gstin: string;
  legalName: string;
  tradeName: string | null;
  /**
   * The first day on which branches can bill under it, as an ISO date.
   */
  effectiveFrom: string;
  /** Whatever the day, the registration counts as cancelled at once. */
  cancelledFrom: string | null;
}

/**
 * The first day that a registration can start from; as ISO text it can be compared directly with
 * other dates.
 */
const GST_BEGAN = '2017-07-01';
const MAX_NAME_LENGTH = 200;

export function gstRegistrationRoutes({ get, post, put }: Api, { state }: Service): void {
  const registrations = byId(state.gstRegistrations, 'gst_registration.not_found');

  // Leaves out the organization's id, which is needed here just to count the branches.
  function listed({ organizationId, ...registration }: GstRegistration): ListedRegistration {
    const { gstin, cancelledFrom } = registration;
    const stateCode = stateOf(gstin);
    return {
      ...registration,
      stateCode,
      stateName: GST_STATES.find(({ code }) => code === stateCode)?.name ?? '',
      isActive: cancelledFrom === null,
      branchCount: state.branches.where({ organizationId, gstin, isActive: true }).length,
    };
  }

  get('/gst-registrations', 'signedIn', ({ user }) => ownRecords(state.gstRegistrations, user).map(listed));

  post('/gst-registrations', everywhere('settings.manage'), ({ user: { organizationId }, body }) => {
    const given = body as GstRegistration;
    const { effectiveFrom } = given;
    // Nothing is stored yet: the GSTIN and the names are checked while this object is built, the
    // start date after it, and the put comes last. With several mistakes the GSTIN is therefore
    // reported first.
    const registration = {
      id: randomUUID(),
      organizationId,
      version: 1,
      gstin: checkGstin(state, organizationId, given.gstin),
      ...checkNames(given),
      effectiveFrom,
      cancelledFrom: null,
    };
    if (!isIsoDate(effectiveFrom) || effectiveFrom < GST_BEGAN) {
      const said = fieldMessage('gstRegistrationsStartFrom1July');
      refuse('validation_failed', { errors: { effectiveFrom: [said] } });
    }
    return listed(state.gstRegistrations.put(registration));
  });

  put('/gst-registrations/:id', everywhere('settings.manage'), registrations, (registration, { body }) => {
    const version = nextVersion(registration, body);
    // The names are the only part taken from the body besides the version, so a GSTIN or a date
    // sent along is ignored.
    return listed(
      state.gstRegistrations.put({ ...registration, ...checkNames(body as GstRegistration), version }),
    );
  });

  post(
    '/gst-registrations/:id/cancel',
    everywhere('settings.manage'),
    registrations,
    (registration, { body }) => {
      // Comes first, so somebody with an outdated page sees a conflict and not a message about a
      // state they haven't seen.
      const version = nextVersion(registration, body);
      const { cancelledFrom } = body as { cancelledFrom: string };
      if (registration.cancelledFrom) refuse('gst_registration.already_cancelled');
      // A cancellation on the starting day itself is refused too; the day after is the earliest.
      if (!isIsoDate(cancelledFrom) || cancelledFrom <= registration.effectiveFrom) {
        refuse('gst_registration.cancel_before_start', { field: 'cancelledFrom' });
      }
      // Uses the same count that the list shows, so closed branches don't block a cancellation.
      if (listed(registration).branchCount > 0) refuse('gst_registration.in_use');
      return listed(state.gstRegistrations.put({ ...registration, cancelledFrom, version }));
    },
  );
}

/** What the branch bills under; nothing while it isn't linked. */
export function registrationOf(state: State, { organizationId, gstin }: Branch): GstRegistration | undefined {
  // A branch without a GSTIN is answered without a search. checkGstin lets a business add a number
  // once, so the first match is enough.
  return gstin ? state.gstRegistrations.where({ organizationId, gstin })[0] : undefined;
}

/** A branch may bill on a day when a registration is in force there. */
export function isRegistered(state: State, branch: Branch, date: string): boolean {
  const registration = registrationOf(state, branch);
  // Any cancellation day ends billing, even one still to come; the start is compared with the day
  // asked about.
  return registration !== undefined && !registration.cancelledFrom && registration.effectiveFrom <= date;
}

/** A GSTIN begins with its state's code, the PAN follows. */
export function stateOf(gstin: string): string {
  return gstin.slice(0, 2);
}

function checkGstin(state: State, organizationId: string, given: string): string {
  const gstin = optional(given)?.toUpperCase() ?? '';
  const field = 'gstin';
  const gstState = GST_STATES.find(({ code }) => code === stateOf(gstin));
  // Covers both a malformed number and a state code that isn't in the list. Returning here also
  // tells the type checker that gstState exists below.
  if (!isGstin(gstin) || !gstState) return refuse('gst_registration.gstin_invalid', { field });
  if (!gstState.isCurrent) refuse('gst_registration.state_retired', { field });
  // Skips the two characters of the state code and takes the ten of the PAN, which has to be the
  // organization's own.
  const panOf = gstin.slice(2, 12);
  const { pan: pan2 } = state.organizations.get(organizationId) ?? {};
  if (panOf !== pan2) refuse('gst_registration.pan_mismatch', { field, values: { panOf, pan2 } });

  const registrations = state.gstRegistrations.where({ organizationId });
  // Looks at cancelled registrations as well, whereas the state check below passes over them:
  // after a cancellation the state is free for another number, but not for the same one.
  if (registrations.some((other) => other.gstin === gstin)) refuse('gst_registration.gstin_taken', { field });
  if (registrations.some((other) => !other.cancelledFrom && stateOf(other.gstin) === gstState.code)) {
    refuse('gst_registration.state_has_active', { field, values: { stateName: gstState.name } });
  }
  return gstin;
}

function checkNames(given: Pick<GstRegistration, 'legalName' | 'tradeName'>) {
  const field = 'legalName';
  // A legal name is required and a trade name isn't; the length limit applies to the legal name.
  const legalName = optional(given.legalName) ?? refuse('gst_registration.legal_name_required', { field });
  if (legalName.length > MAX_NAME_LENGTH) {
    refuse('gst_registration.legal_name_too_long', { field, values: { maxLength: MAX_NAME_LENGTH } });
  }
  return { legalName, tradeName: optional(given.tradeName) };
}
