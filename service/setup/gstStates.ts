import type { GstState } from '@/components/fields/address';

/**
 * The states by the codes with which GSTINs begin. Codes that are out of use still name the states of old
 * addresses.
 */
export const GST_STATES: GstState[] = [
  { code: '01', name: 'Jammu and Kashmir', isCurrent: true },
  { code: '02', name: 'Himachal Pradesh', isCurrent: true },
  { code: '03', name: 'Punjab', isCurrent: true },
  { code: '04', name: 'Chandigarh', isCurrent: true },
  { code: '05', name: 'Uttarakhand', isCurrent: true },
  { code: '06', name: 'Haryana', isCurrent: true },
  { code: '07', name: 'Delhi', isCurrent: true },
  { code: '08', name: 'Rajasthan', isCurrent: true },
  { code: '09', name: 'Uttar Pradesh', isCurrent: true },
  { code: '10', name: 'Bihar', isCurrent: true },
  { code: '11', name: 'Sikkim', isCurrent: true },
  { code: '12', name: 'Arunachal Pradesh', isCurrent: true },
  { code: '13', name: 'Nagaland', isCurrent: true },
  { code: '14', name: 'Manipur', isCurrent: true },
  { code: '15', name: 'Mizoram', isCurrent: true },
  { code: '16', name: 'Tripura', isCurrent: true },
  { code: '17', name: 'Meghalaya', isCurrent: true },
  { code: '18', name: 'Assam', isCurrent: true },
  { code: '19', name: 'West Bengal', isCurrent: true },
  { code: '20', name: 'Jharkhand', isCurrent: true },
  { code: '21', name: 'Odisha', isCurrent: true },
  { code: '22', name: 'Chhattisgarh', isCurrent: true },
  { code: '23', name: 'Madhya Pradesh', isCurrent: true },
  { code: '24', name: 'Gujarat', isCurrent: true },
  { code: '25', name: 'Daman and Diu', isCurrent: false },
  { code: '26', name: 'Dadra and Nagar Haveli and Daman and Diu', isCurrent: true },
  { code: '27', name: 'Maharashtra', isCurrent: true },
  { code: '28', name: 'Andhra Pradesh (before division)', isCurrent: false },
  { code: '29', name: 'Karnataka', isCurrent: true },
  { code: '30', name: 'Goa', isCurrent: true },
  { code: '31', name: 'Lakshadweep', isCurrent: true },
  { code: '32', name: 'Kerala', isCurrent: true },
  { code: '33', name: 'Tamil Nadu', isCurrent: true },
  { code: '34', name: 'Puducherry', isCurrent: true },
  { code: '35', name: 'Andaman and Nicobar Islands', isCurrent: true },
  { code: '36', name: 'Telangana', isCurrent: true },
  { code: '37', name: 'Andhra Pradesh', isCurrent: true },
  { code: '38', name: 'Ladakh', isCurrent: true },
  { code: '97', name: 'Other Territory', isCurrent: true },
];

export function stateNameOf(code: string): string {
  return GST_STATES.find((state) => state.code === code)?.name ?? '';
}

/**
 * Their local share of the GST is called UTGST; Delhi, Jammu and Kashmir, and Puducherry have laws of their own and
 * SGST.
 */
const UNION_TERRITORIES = ['04', '26', '31', '35', '38'];

export function isUnionTerritory(code: string | undefined): boolean {
  return code !== undefined && UNION_TERRITORIES.includes(code);
}

/** Whether a state code is still in use: only then can something new be registered or opened under it. */
export function isCurrentState(code: string): boolean {
  return GST_STATES.some((state) => state.isCurrent && state.code === code);
}
