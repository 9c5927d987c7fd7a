import type { ApiClient } from '@/api/createApiClient';

/** How the server lays out documents for one printer. */
export interface PrinterProfile {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  kind: 'ThermalReceipt' | 'PageDocument';
  /** Null for all branches. */
  branchId: string | null;
  branchCode: string | null;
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

/** The profiles that a branch can print with. */
export function fetchPrinterProfiles(api: ApiClient, branchId: string): Promise<PrinterProfile[]> {
  return api.get(`/api/v1/printer-profiles?branchId=${branchId}`);
}

/** The active ones, the shop's own printers first. */
export function usablePrinters(profiles: readonly PrinterProfile[]): PrinterProfile[] {
  return profiles
    .filter(({ isActive }) => isActive)
    .sort((one, other) => Number(other.isDefault) - Number(one.isDefault));
}
