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

export function isOptional(field: PharmacyField): boolean {
  return field === 'tradeName';
}

/** Its owner's account. The operator's form asks for it after the details above; who signs up has one already. */
export const OWNER_FIELDS = ['adminUsername', 'adminDisplayName', 'adminPassword'] as const;
export type OwnerField = (typeof OWNER_FIELDS)[number];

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
