/*
 * Keeps the rules for a shop's printers and stores them. Adding and changing both run what was
 * sent through `checkProfile`, and all saving goes through `saveProfile`, which keeps one default
 * printer of a kind at each place. A bad value ends in `refuse`, before anything is stored.
 * `receiptWidth` then reads the stored printers to tell how wide a receipt is.
 */
import { randomUUID } from 'node:crypto';

import {
  CHARACTERS,
  LEAST_PRINTED_MM,
  LONGEST_NAME,
  PAPER_LENGTH,
  PAPER_WIDTH,
  PRINTER_KINDS,
  type Paper,
  type PrinterKind,
} from '@/features/setup/printers/printerProfile';

import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { nextVersion } from '../server/nextVersion';
import { checkPart, refuse } from '../server/refuse';

export interface PrinterProfile {
  id: string;
  organizationId: string;
  /**
   * Goes up with every save, also when the printer loses the default mark to another one.
   */
  version: number;
  name: string;
  kind: PrinterKind;
  /** Null for all branches. */
  branchId: string | null;
  paper: Paper;
  /**
   * Null for page printers; only receipt printers count characters.
   */
  charactersPerLine: number | null;
  isDefault: boolean;
  isActive: boolean;
}

/** Whether a printer serves a branch. One without a branch of its own serves all. */
export function printsFor({ branchId }: Pick<PrinterProfile, 'branchId'>, branch: string): boolean {
  return !branchId || branchId === branch;
}

/**
 * `checkPaper` unpacks the checked margins in this order, so both must change together.
 */
const MARGINS = ['marginTopMm', 'marginBottomMm', 'marginLeftMm', 'marginRightMm'] as const;

/**
 * Kind and branch are settled here once; `changePrinter` takes them from the stored printer and
 * ignores what is sent.
 */
export function addPrinter(state: State, organizationId: string, given: PrinterProfile): PrinterProfile {
  const { kind, branchId } = given;
  if (!PRINTER_KINDS.includes(kind)) refuse('printer_profile.kind_invalid', { field: 'kind' });
  const id = randomUUID();
  // A missing or empty branch becomes null, so that all printers for the whole business share one
  // place when names and defaults are compared.
  const place = { id, organizationId, version: 1, kind, branchId: branchId || null, isActive: true };
  return saveProfile(state, { ...place, ...checkProfile(state, place, given) });
}

export function changePrinter(state: State, profile: PrinterProfile, given: PrinterProfile): PrinterProfile {
  // Comes before the other checks, so a change based on an old version is refused as such,
  // whatever else it holds.
  const version = nextVersion(profile, given);
  const changes = checkProfile(state, profile, given);
  // A printer that is off can't get the mark here, just as `setPrinterActive` takes it away.
  if (changes.isDefault && !profile.isActive) refuse('printer_profile.inactive', { field: 'isDefault' });
  return saveProfile(state, { ...profile, ...changes, version });
}

/** Switches a printer on or off. One that is off is no longer the default. */
export function setPrinterActive(state: State, profile: PrinterProfile, isActive: boolean): PrinterProfile {
  // Switching a printer on again doesn't bring the mark back, because it was stored as false when
  // the printer went off.
  const isDefault = isActive && profile.isDefault;
  return saveProfile(state, { ...profile, isActive, isDefault, version: profile.version + 1 });
}

/** Each place has one default printer of a kind: a new one takes the mark from the old one. */
function saveProfile({ printerProfiles }: State, profile: PrinterProfile): PrinterProfile {
  // A place is a branch, or null for all branches. A default for all and a default of one branch
  // can therefore stand side by side.
  const { id, organizationId, kind, branchId, isDefault } = profile;
  if (isDefault) {
    printerProfiles
      .where({ organizationId, kind, branchId, isDefault })
      .filter((other) => other.id !== id)
      .forEach((other) => {
        // The higher version makes a change that was begun before the mark moved fail, instead of
        // quietly taking the mark back.
        printerProfiles.put({ ...other, isDefault: false, version: other.version + 1 });
      });
  }
  return printerProfiles.put(profile);
}

/** What is said about a printer, as it is kept. */
function checkProfile(
  { printerProfiles }: State,
  { id, organizationId, kind, branchId }: Pick<PrinterProfile, 'id' | 'organizationId' | 'kind' | 'branchId'>,
  given: PrinterProfile,
) {
  // Names are compared without case within one place, and printers that are off count too. The
  // printer itself is left out, so it can keep its name.
  const name = checkName(given.name, 'printer_profile', LONGEST_NAME);
  const isTaken = printerProfiles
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

function checkPaper(paper: Paper, isReceipt: boolean): Paper {
  const { widthMm, lengthMm } = paper;
  const { minWidthMm, maxWidthMm } = PAPER_WIDTH;
  // Allows one decimal: 72.5 passes, while 72.55 differs from its rounded self and is refused. The
  // range check must come first, because it also makes sure that there is a number to call
  // `toFixed` on.
  if (!isBetween(widthMm, minWidthMm, maxWidthMm) || Number(widthMm.toFixed(1)) !== widthMm) {
    refuse('printer_profile.width_invalid', { field: 'widthMm', values: PAPER_WIDTH });
  }
  // A length of 0 means a roll, which only receipt printers have.
  if (lengthMm === 0 && !isReceipt) refuse('printer_profile.length_required', { field: 'lengthMm' });
  if (lengthMm !== 0 && !isBetween(lengthMm, PAPER_LENGTH.minLengthMm, PAPER_LENGTH.maxLengthMm)) {
    refuse('printer_profile.length_invalid', { field: 'lengthMm', values: PAPER_LENGTH });
  }

  const [marginTopMm, marginBottomMm, marginLeftMm, marginRightMm] = MARGINS.map((margin) =>
    isBetween(paper[margin], 0, maxWidthMm)
      ? paper[margin]
      : refuse('printer_profile.margin_invalid', {
          field: margin,
          detail: `Margins must be 0–${maxWidthMm} mm.`,
        }),
  ) as [number, number, number, number];
  const detail = `Margins leave less than ${LEAST_PRINTED_MM} mm to print on.`;
  // Margins that are fine one by one can still be too much together: 78 and 4 mm on 80 mm paper
  // leave -2. The left margin is named for both sides.
  if (widthMm - marginLeftMm - marginRightMm < LEAST_PRINTED_MM) {
    refuse('printer_profile.margin_invalid', { field: 'marginLeftMm', detail });
  }
  // A roll has no end, so its top and bottom margins aren't set against a length.
  if (lengthMm > 0 && lengthMm - marginTopMm - marginBottomMm < LEAST_PRINTED_MM) {
    refuse('printer_profile.margin_invalid', { field: 'marginTopMm', detail });
  }
  // Built from the checked values, so that nothing else in the request is stored.
  return { widthMm, lengthMm, marginTopMm, marginBottomMm, marginLeftMm, marginRightMm };
}

function checkCharacters(given: number | null): number {
  if (isLineLength(given)) return given;
  return refuse('printer_profile.characters_per_line_invalid', {
    field: 'charactersPerLine',
    values: CHARACTERS,
  });
}

function isLineLength(given: unknown): given is number {
  const { minCharactersPerLine, maxCharactersPerLine } = CHARACTERS;
  return Number.isInteger(given) && isBetween(given, minCharactersPerLine, maxCharactersPerLine);
}

/**
 * NaN is a number too, but fails both comparisons. Both ends of the range are allowed.
 */
function isBetween(given: unknown, least: number, most: number): given is number {
  return typeof given === 'number' && given >= least && given <= most;
}

/** As 80 mm printers print. */
const USUAL_CHARACTERS = 48;

/** How many characters a receipt's line has: as asked for, as the chosen printer prints, or as most do. */
export function receiptWidth(
  { printerProfiles }: State,
  { width, printerProfileId }: Record<string, string | undefined>,
): number {
  const profile = printerProfileId
    ? (printerProfiles.get(printerProfileId) ?? refuse('printer_profile.not_found'))
    : undefined;
  // A width that is asked for beats the printer's. A page printer has null here and so falls back
  // to 48, as does a request without a printer. A width of 'abc' becomes NaN, which is refused
  // below.
  const characters = width === undefined ? (profile?.charactersPerLine ?? USUAL_CHARACTERS) : Number(width);
  return isLineLength(characters) ? characters : refuse('print.width_invalid');
}
