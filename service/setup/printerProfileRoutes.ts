import { randomUUID } from 'node:crypto';

import type { PrinterProfile as PrinterProfileAnswer } from '@/features/setup/printers/printerProfile';

import { printerPresets } from './printerPresets';
import { checkCharacters, checkPaper, type PrinterProfile } from './printerProfile';
import { ownRecords } from '../records/ownRecords';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';
import type { Service } from '../server/service';

const MAX_NAME_LENGTH = 100;

export function printerProfileRoutes({ get, post, put }: Api, { state }: Service): void {
  const profiles = byId(state.printerProfiles, 'printer_profile.not_found');

  const answer = ({ organizationId: _, ...profile }: PrinterProfile): PrinterProfileAnswer => ({
    ...profile,
    branchCode: state.branches.get(profile.branchId ?? '')?.code ?? null,
  });

  get('/printer-profiles', 'signedIn', ({ user, query: { branchId, includeInactive } }) =>
    ownRecords(state.printerProfiles, user)
      .filter(({ isActive }) => isActive || includeInactive === 'true')
      .filter((profile) => !branchId || !profile.branchId || profile.branchId === branchId)
      .map(answer),
  );

  get('/printer-profiles/presets', 'signedIn', ({ language }) => printerPresets(language));

  post('/printer-profiles', 'settings.manage', ({ user: { organizationId }, body }) => {
    const { kind, branchId } = body as PrinterProfile;
    if (kind !== 'ThermalReceipt' && kind !== 'PageDocument') {
      refuse('printer_profile.kind_invalid', { field: 'kind' });
    }
    const id = randomUUID();
    const place = { id, organizationId, version: 1, kind, branchId: branchId || null, isActive: true };
    return save({ ...place, ...checkProfile(place, body as PrinterProfile) });
  });

  put('/printer-profiles/:id', 'settings.manage', profiles, (profile, { body }) => {
    const version = nextVersion(profile, body);
    const changes = checkProfile(profile, body as PrinterProfile);
    if (changes.isDefault && !profile.isActive) refuse('printer_profile.inactive', { field: 'isDefault' });
    return save({ ...profile, ...changes, version });
  });

  activationRoutes({ post }, '/printer-profiles', 'settings.manage', profiles, (profile, isActive) =>
    // What is off can't be what everybody prints with.
    save({ ...profile, isActive, isDefault: isActive && profile.isDefault, version: profile.version + 1 }),
  );

  /** Each place has one default printer of a kind: a new one takes the mark from the old one. */
  function save(profile: PrinterProfile): PrinterProfileAnswer {
    const { id, organizationId, kind, branchId, isDefault } = profile;
    if (isDefault) {
      state.printerProfiles
        .where({ organizationId, kind, branchId, isDefault })
        .filter((other) => other.id !== id)
        .forEach((other) => {
          state.printerProfiles.put({ ...other, isDefault: false, version: other.version + 1 });
        });
    }
    return answer(state.printerProfiles.put(profile));
  }

  function checkProfile(
    {
      id,
      organizationId,
      kind,
      branchId,
    }: Pick<PrinterProfile, 'id' | 'organizationId' | 'kind' | 'branchId'>,
    given: PrinterProfile,
  ) {
    const name = checkName(given.name, 'printer_profile', MAX_NAME_LENGTH);
    const isTaken = state.printerProfiles
      .where({ organizationId, branchId })
      .some((other) => other.id !== id && other.name.toLowerCase() === name.toLowerCase());
    if (isTaken) refuse('printer_profile.name_taken', { field: 'name' });
    const isReceipt = kind === 'ThermalReceipt';
    return {
      name,
      paper: checkPart('paper', () => checkPaper(given.paper, isReceipt)),
      charactersPerLine: isReceipt ? checkCharacters(given.charactersPerLine) : null,
      isDefault: Boolean(given.isDefault),
    };
  }
}
