import { randomUUID } from 'node:crypto';

import type { PrinterProfile as PrinterProfileAnswer } from '@/features/setup/printers/printerProfile';

import { printerPresets } from './printerPresets';
import { checkProfile, saveProfile, type PrinterProfile } from './printerProfile';
import { ownRecords } from '../records/ownRecords';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { nextVersion } from '../server/nextVersion';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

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
    return answer(saveProfile(state, { ...place, ...checkProfile(state, place, body as PrinterProfile) }));
  });

  put('/printer-profiles/:id', 'settings.manage', profiles, (profile, { body }) => {
    const version = nextVersion(profile, body);
    const changes = checkProfile(state, profile, body as PrinterProfile);
    if (changes.isDefault && !profile.isActive) refuse('printer_profile.inactive', { field: 'isDefault' });
    return answer(saveProfile(state, { ...profile, ...changes, version }));
  });

  activationRoutes({ post }, '/printer-profiles', 'settings.manage', profiles, (profile, isActive) =>
    // What is off can't be what everybody prints with.
    answer(
      saveProfile(state, {
        ...profile,
        isActive,
        isDefault: isActive && profile.isDefault,
        version: profile.version + 1,
      }),
    ),
  );
}
