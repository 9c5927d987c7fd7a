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

/** Written in capitals whatever the user types. */
export const IN_CAPITALS: readonly PharmacyField[] = ['pan', 'branchCode'];

/** The typed details as the server takes them. */
export function pharmacyPayload(fields: PharmacyDetails) {
  const codes = IN_CAPITALS.map((field) => [field, fields[field]?.trim().toUpperCase()] as const);
  return {
    ...fields,
    ...Object.fromEntries(codes),
    tradeName: fields.tradeName?.trim() || null,
  };
}
