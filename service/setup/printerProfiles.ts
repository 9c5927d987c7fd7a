/*
 * Lists the printers of the user's business and works out how many characters fit on a receipt's
 * line. The route only reads; `receiptWidth` takes the query of a print request and looks the
 * printer up in the same records.
 */
import type { PrinterProfile as PrinterProfileAnswer } from '@/features/setup/printers/printerProfile';

import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import type { Api } from '../server/api';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

export interface PrinterProfile {
  id: string;
  organizationId: string;
  version: number;
  name: string;
  kind: 'ThermalReceipt' | 'PageDocument';
  /** Null for all branches. */
  branchId: string | null;
  paper: {
    widthMm: number;
    /** 0 for a continuous roll. */
    lengthMm: number;
    marginTopMm: number;
    marginBottomMm: number;
    marginLeftMm: number;
    marginRightMm: number;
  };
  /**
   * May be null, in which case `receiptWidth` takes the usual width.
   */
  charactersPerLine: number | null;
  isDefault: boolean;
  isActive: boolean;
}

/**
 * Both limits are allowed widths themselves; 31 and 81 are refused.
 */
const MIN_WIDTH = 32;
const MAX_WIDTH = 80;
const USUAL_WIDTH = 48;

export function printerProfileRoutes({ get }: Api, { state }: Service): void {
  // Without a branch in the query all printers are listed. With one, printers without a branch of
  // their own stay in, because they serve every branch.
  get('/printer-profiles', 'signedIn', ({ user, query: { branchId } }): PrinterProfileAnswer[] =>
    ownRecords(state.printerProfiles, user)
      .filter((profile) => !branchId || !profile.branchId || profile.branchId === branchId)
      .map((profile) => ({
        ...profile,
        branchCode: state.branches.get(profile.branchId ?? '')?.code ?? null,
      })),
  );
}

/** How many characters a receipt's line has: as asked for, as the chosen printer prints, or as most do. */
export function receiptWidth(
  { printerProfiles }: State,
  { width, printerProfileId }: Record<string, string | undefined>,
): number {
  // An unknown id is refused and doesn't fall back to the usual width; only a request that names
  // no printer does.
  const profile = printerProfileId
    ? (printerProfiles.get(printerProfileId) ?? refuse('printer_profile.not_found'))
    : undefined;
  // The query holds text, so '42' becomes 42. A printer's 32 is used only if no width is asked
  // for.
  const characters = width === undefined ? (profile?.charactersPerLine ?? USUAL_WIDTH) : Number(width);
  // Text that isn't a number turns into NaN and fails the first test.
  const isGood = Number.isInteger(characters) && characters >= MIN_WIDTH && characters <= MAX_WIDTH;
  return isGood ? characters : refuse('print.width_invalid');
}
