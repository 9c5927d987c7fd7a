/** What the server asks of a new pharmacy, in the order in which forms ask for it. */
export const PHARMACY_FIELDS = [
  'legalName',
  'tradeName',
  'pan',
  'branchCode',
  'branchName',
  'stateCode',
] as const;

export type PharmacyField = (typeof PHARMACY_FIELDS)[number];
export type PharmacyDetails = Partial<Record<PharmacyField, string>>;

/** The typed details as the server takes them. */
export function pharmacyPayload(fields: PharmacyDetails) {
  return {
    ...fields,
    pan: fields.pan?.trim().toUpperCase(),
    branchCode: fields.branchCode?.trim().toUpperCase(),
    tradeName: fields.tradeName?.trim() || null,
  };
}
