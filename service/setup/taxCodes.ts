/** A goods (HSN) or services (SAC) code of the business's tax master. */
export interface TaxCode {
  id: string;
  organizationId: string;
  code: string;
  description: string;
  ratePercent: number;
}

export function taxCodeId(organizationId: string, code: string | null): string {
  return `${organizationId} ${code}`;
}
