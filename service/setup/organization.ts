export interface Organization {
  id: string;
  legalName: string;
  tradeName: string | null;
  pan: string;
}
