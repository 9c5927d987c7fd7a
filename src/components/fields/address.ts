import type { ApiClient } from '@/api/createApiClient';

/** An Indian postal address as the server keeps it. */
export interface Address {
  line1: string;
  line2: string | null;
  city: string;
  district: string | null;
  /** Two digits, the same as a GSTIN begins with. */
  stateCode: string;
  pinCode: string;
}

export const LONGEST_LINE = 200;
export const LONGEST_CITY = 100;

/** An address as it is typed, with an empty text for each part that is missing. */
export type AddressForm = Record<keyof Address, string>;

/** A state or union territory in the server's GST list. */
export interface GstState {
  code: string;
  name: string;
  /** Codes that are out of use still name the state of an old address. */
  isCurrent: boolean;
}

/** The states that one chooses from. Former ones only name old addresses. */
export function offeredStates(states: readonly GstState[]): GstState[] {
  return states.filter(({ isCurrent }) => isCurrent);
}

/** Loads the states to choose from; also works before signing in. */
export function fetchGstStates(api: ApiClient): Promise<GstState[]> {
  return api.get('/api/v1/reference/gst-states', { auth: false });
}

const PIN_CODE = /^[1-9]\d{5}$/;

/** Whether a text is an Indian PIN code: six digits. */
export function isPinCode(text: string): boolean {
  return PIN_CODE.test(text);
}

export const emptyAddress: AddressForm = {
  line1: '',
  line2: '',
  city: '',
  district: '',
  stateCode: '',
  pinCode: '',
};

export function addressToForm(address: Partial<Address> | null | undefined): AddressForm {
  return {
    line1: address?.line1 ?? '',
    line2: address?.line2 ?? '',
    city: address?.city ?? '',
    district: address?.district ?? '',
    stateCode: address?.stateCode ?? '',
    pinCode: address?.pinCode ?? '',
  };
}

export function formToAddress(form: AddressForm): Address {
  return {
    line1: form.line1.trim(),
    line2: form.line2.trim() || null,
    city: form.city.trim(),
    district: form.district.trim() || null,
    stateCode: form.stateCode,
    pinCode: form.pinCode.trim(),
  };
}

/** Whether nothing of an address was filled in. */
export function isBlankAddress(form: Partial<AddressForm>): boolean {
  return Object.values(form).every((text) => !text?.trim());
}

/** Whether an address has all that it needs. */
export function isCompleteAddress({ line1, city, stateCode, pinCode }: AddressForm): boolean {
  return [line1, city, stateCode, pinCode].every((text) => text.trim() !== '');
}
