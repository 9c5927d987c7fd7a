import type { ApiClient } from '@/api/createApiClient';
import type { IconName } from '@/components/display/icons';

export const PRINTER_KIND_ICONS = {
  ThermalReceipt: 'printer-pos-outline',
  PageDocument: 'file-document-outline',
} as const satisfies Record<string, IconName>;

export type PrinterKind = keyof typeof PRINTER_KIND_ICONS;

export const PRINTER_KINDS = Object.keys(PRINTER_KIND_ICONS) as PrinterKind[];

/** The measures with which the server lays out documents for one printer. */
export interface PrinterProfile {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  kind: PrinterKind;
  /** Null for all branches. */
  branchId: string | null;
  branchCode?: string | null;
  paper: Paper;
  /** Null for page printers. */
  charactersPerLine: number | null;
  isDefault: boolean;
  isActive: boolean;
}

export interface Paper {
  widthMm: number;
  /** 0 for a continuous roll. */
  lengthMm: number;
  marginTopMm: number;
  marginBottomMm: number;
  marginLeftMm: number;
  marginRightMm: number;
}

/** The measures of a usual printer, to begin a new profile with. The server names and describes it. */
export interface PrinterPreset extends Pick<PrinterProfile, 'name' | 'kind' | 'paper' | 'charactersPerLine'> {
  key: string;
  note: string;
}

export const LONGEST_NAME = 100;

/** The fewest and the most characters in a line of a receipt. */
export const CHARACTERS = { minCharactersPerLine: 32, maxCharactersPerLine: 80 };

/** The narrowest and the widest paper, in millimetres. */
export const PAPER_WIDTH = { minWidthMm: 40, maxWidthMm: 330 };
/** The shortest and the longest sheet, in millimetres. A roll has no length. */
export const PAPER_LENGTH = { minLengthMm: 40, maxLengthMm: 500 };
/** The least width in millimetres that the margins have to leave. */
export const LEAST_PRINTED_MM = 1;

/**
 * The active printers of a branch. Those that it prints with come first: its own, and for kinds of which it
 * has none those of all branches.
 */
export function usablePrinters(profiles: readonly PrinterProfile[]): PrinterProfile[] {
  const usable = profiles.filter(({ isActive }) => isActive);
  const ownKinds = usable.filter(({ isDefault, branchId }) => isDefault && branchId).map(({ kind }) => kind);
  return usable
    .map((profile) => {
      const { isDefault, branchId, kind } = profile;
      return { ...profile, isDefault: isDefault && (Boolean(branchId) || !ownKinds.includes(kind)) };
    })
    .sort((one, other) => Number(other.isDefault) - Number(one.isDefault));
}

interface PrinterGroup {
  /** Null for the printers that every branch can use. */
  branchCode?: string | null;
  profiles: PrinterProfile[];
}

/** Groups printers by the branch that uses them; those of all branches come first. */
export function groupByPlace(profiles: readonly PrinterProfile[]): PrinterGroup[] {
  const groups = new Map<string | null, PrinterGroup>();
  for (const profile of profiles) {
    const branchCode = profile.branchCode ?? null;
    const group = groups.get(branchCode) ?? { branchCode, profiles: [] };
    group.profiles.push(profile);
    groups.set(branchCode, group);
  }
  return [...groups.values()].sort((one, other) =>
    (one.branchCode ?? '').localeCompare(other.branchCode ?? ''),
  );
}

/** Loads the printers that a branch can use. */
export function fetchPrinterProfiles(api: ApiClient, branchId: string): Promise<PrinterProfile[]> {
  return api.get(`/api/v1/printer-profiles?branchId=${branchId}`);
}

/** Loads the printers of all branches, also those that are off. */
export function fetchAllPrinterProfiles(api: ApiClient): Promise<PrinterProfile[]> {
  return api.get('/api/v1/printer-profiles?includeInactive=true');
}

export function fetchPrinterPresets(api: ApiClient): Promise<PrinterPreset[]> {
  return api.get('/api/v1/printer-profiles/presets');
}

export type PrinterInput = Pick<PrinterProfile, 'name' | 'paper' | 'charactersPerLine' | 'isDefault'>;

export function addPrinterProfile(
  api: ApiClient,
  profile: PrinterInput & Pick<PrinterProfile, 'kind' | 'branchId'>,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', '/api/v1/printer-profiles', profile, { idempotencyKey });
}

export function savePrinterProfile(
  api: ApiClient,
  { id, version }: Pick<PrinterProfile, 'id' | 'version'>,
  profile: PrinterInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/printer-profiles/${id}`, { ...profile, version });
}

/** Switches a printer on or off. */
export function setPrinterActive(
  api: ApiClient,
  id: string,
  isActive: boolean,
  idempotencyKey: string,
): Promise<true> {
  return api.send(
    'POST',
    `/api/v1/printer-profiles/${id}/${isActive ? 'activate' : 'deactivate'}`,
    undefined,
    {
      idempotencyKey,
    },
  );
}
