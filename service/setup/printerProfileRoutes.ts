/*
 * Serves the printers of a business: signed-in users read them and the presets, and
 * `settings.manage` is needed to add, change or switch one. The handlers hand the work to
 * `./printerProfile` and shape each stored printer with `answer`.
 */
import type { PrinterProfile as PrinterProfileAnswer } from '@/features/setup/printers/printerProfile';

import { printerPresets } from './printerPresets';
import {
  addPrinter,
  changePrinter,
  printsFor,
  setPrinterActive,
  type PrinterProfile,
} from './printerProfile';
import { ownRecords } from '../records/records';
import { activationRoutes } from '../server/activationRoutes';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import type { Service } from '../server/service';

export function printerProfileRoutes({ get, post, put }: Api, { state }: Service): void {
  const profiles = byId(state.printerProfiles, 'printer_profile.not_found');

  // Leaves out the organization's id and adds the branch's code, which is looked up on each answer
  // and not stored with the printer. It is null for a printer of all branches.
  const answer = ({ organizationId: _, ...profile }: PrinterProfile): PrinterProfileAnswer => ({
    ...profile,
    branchCode: state.branches.get(profile.branchId ?? '')?.code ?? null,
  });

  // With a branch given, the list holds that branch's printers and those that serve all.
  get('/printer-profiles', 'signedIn', ({ user, query: { branchId, includeInactive } }) =>
    ownRecords(state.printerProfiles, user)
      .filter(({ isActive }) => isActive || includeInactive === 'true')
      .filter((profile) => !branchId || printsFor(profile, branchId))
      .map(answer),
  );

  get('/printer-profiles/presets', 'signedIn', ({ language }) => printerPresets(language));

  // Unlike payment methods, this doesn't ask for the right everywhere, so staff of one branch can
  // look after its printers.
  post('/printer-profiles', 'settings.manage', ({ user, body }) =>
    answer(addPrinter(state, user.organizationId, body as PrinterProfile)),
  );

  put('/printer-profiles/:id', 'settings.manage', profiles, (profile, { body }) =>
    answer(changePrinter(state, profile, body as PrinterProfile)),
  );

  activationRoutes({ post }, '/printer-profiles', 'settings.manage', profiles, (profile, isActive) =>
    answer(setPrinterActive(state, profile, isActive)),
  );
}
