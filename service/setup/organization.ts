export interface Organization {
  id: string;
  version: number;
  legalName: string;
  tradeName: string | null;
  pan: string;
}
