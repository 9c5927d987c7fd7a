import type { State } from '../records/state';
import { checkName } from '../server/checkName';
import { checkPart, refuse } from '../server/refuse';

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
  charactersPerLine: number | null;
  isDefault: boolean;
  isActive: boolean;
}

const MAX_NAME_LENGTH = 100;
const MIN_WIDTH = 32;
const MAX_WIDTH = 80;
const USUAL_WIDTH = 48;

/** In millimetres: from the narrowest label to the widest sheet that such printers take. */
const PAPER_WIDTH = { minWidthMm: 40, maxWidthMm: 330 };
const PAPER_LENGTH = { minLengthMm: 40, maxLengthMm: 500 };
const MIN_PRINTABLE_MM = 1;
const MARGINS = ['marginTopMm', 'marginBottomMm', 'marginLeftMm', 'marginRightMm'] as const;

/** Each place has one default printer of a kind: a new one takes the mark from the old one. */
export function saveProfile({ printerProfiles }: State, profile: PrinterProfile): PrinterProfile {
  const { id, organizationId, kind, branchId, isDefault } = profile;
  if (isDefault) {
    printerProfiles
      .where({ organizationId, kind, branchId, isDefault })
      .filter((other) => other.id !== id)
      .forEach((other) => {
        printerProfiles.put({ ...other, isDefault: false, version: other.version + 1 });
      });
  }
  return printerProfiles.put(profile);
}

/** What is said about a printer, as it is kept. */
export function checkProfile(
  { printerProfiles }: State,
  { id, organizationId, kind, branchId }: Pick<PrinterProfile, 'id' | 'organizationId' | 'kind' | 'branchId'>,
  given: PrinterProfile,
) {
  const name = checkName(given.name, 'printer_profile', MAX_NAME_LENGTH);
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

function checkPaper(paper: PrinterProfile['paper'], isReceipt: boolean): PrinterProfile['paper'] {
  const { widthMm, lengthMm } = paper;
  const { minWidthMm, maxWidthMm } = PAPER_WIDTH;
  if (!isBetween(widthMm, minWidthMm, maxWidthMm) || Number(widthMm.toFixed(1)) !== widthMm) {
    refuse('printer_profile.width_invalid', { field: 'widthMm', values: PAPER_WIDTH });
  }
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
  const detail = `Margins leave less than ${MIN_PRINTABLE_MM} mm to print on.`;
  if (widthMm - marginLeftMm - marginRightMm < MIN_PRINTABLE_MM) {
    refuse('printer_profile.margin_invalid', { field: 'marginLeftMm', detail });
  }
  if (lengthMm > 0 && lengthMm - marginTopMm - marginBottomMm < MIN_PRINTABLE_MM) {
    refuse('printer_profile.margin_invalid', { field: 'marginTopMm', detail });
  }
  return { widthMm, lengthMm, marginTopMm, marginBottomMm, marginLeftMm, marginRightMm };
}

function checkCharacters(given: number | null): number {
  if (Number.isInteger(given) && isBetween(given, MIN_WIDTH, MAX_WIDTH)) return given;
  return refuse('printer_profile.characters_per_line_invalid', {
    field: 'charactersPerLine',
    values: { minCharactersPerLine: MIN_WIDTH, maxCharactersPerLine: MAX_WIDTH },
  });
}

function isBetween(given: unknown, least: number, most: number): given is number {
  return typeof given === 'number' && given >= least && given <= most;
}

/** How many characters a receipt's line has: as asked for, as the chosen printer prints, or as most do. */
export function receiptWidth(
  { printerProfiles }: State,
  { width, printerProfileId }: Record<string, string | undefined>,
): number {
  const profile = printerProfileId
    ? (printerProfiles.get(printerProfileId) ?? refuse('printer_profile.not_found'))
    : undefined;
  const characters = width === undefined ? (profile?.charactersPerLine ?? USUAL_WIDTH) : Number(width);
  const isGood = Number.isInteger(characters) && characters >= MIN_WIDTH && characters <= MAX_WIDTH;
  return isGood ? characters : refuse('print.width_invalid');
}
