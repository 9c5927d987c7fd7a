import type { ApiClient } from '@/api/createApiClient';
import type { Address } from '@/components/fields/address';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';
import { DEVANAGARI_WORD } from '@/features/catalog/spokenNames/devanagari';
import { toLatin } from '@/features/catalog/spokenNames/searchSpellings';
import { soundsLike, soundsOf } from '@/features/catalog/spokenNames/soundsOf';
import type { Rupees } from '@/format/money';
import { plainWords } from '@/format/names';
import { mobileDigits, phoneDigits } from '@/format/phoneAndEmail';

/** A regular customer with an account; the server keeps every figure. */
export interface Customer {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  name: string;
  mobile: string | null;
  email: string | null;
  /** Only businesses have one. */
  gstin: string | null;
  address: Address | null;
  /** Null when the business's own limit applies. */
  creditLimit: Rupees | null;
  /** The limit in force; nothing above 0 means that there is none to show. */
  effectiveCreditLimit: Rupees | null;
  /** What the customer owes; negative when they have paid in advance. */
  balance: Rupees;
  notes: string | null;
}

/** A customer as lists and searches show it. */
export type CustomerSummary = Pick<Customer, 'id' | 'name' | 'mobile' | 'gstin'>;

/** How much more a customer may owe; 0 without a credit limit. */
export function creditLeft({ effectiveCreditLimit, balance }: Customer): Rupees {
  return Math.max(0, (effectiveCreditLimit ?? 0) - balance);
}

/** The fields of a customer that people fill in. */
export interface CustomerInput extends Pick<
  Customer,
  'name' | 'mobile' | 'email' | 'gstin' | 'address' | 'creditLimit' | 'notes'
> {
  /** GST state code, such as "27". */
  stateCode: string | null;
}

/** The most customers in the list; beyond that it asks to search for the others. */
export const MOST_LISTED = 50;

/**
 * The customers that a search finds: all its words are in the name, or it is in the GSTIN or mobile number,
 * however that is written. Names in the other script count when they sound like it, and when nobody is written so, all.
 */
export function searchedCustomers<Known extends CustomerSummary>(
  customers: Known[],
  search: string,
): Known[] {
  const text = search.trim().toLowerCase();
  const digits = /^[\d\s+()-]+$/.test(text) ? phoneDigits(text) : '';
  const words = plainWords(search);
  const sounds = words.map(soundsOfName);
  const written = new Set(
    customers.filter(
      ({ name, gstin, mobile }) =>
        isInAny(words, plainWords(name), (part, word) => part.includes(word)) ||
        gstin?.toLowerCase().includes(text) ||
        (digits && mobile && phoneDigits(mobile).includes(digits)),
    ),
  );
  const isHeard = ({ name }: Known) =>
    (written.size === 0 || isHindi(name) !== isHindi(search)) &&
    isInAny(sounds, plainWords(name).flatMap(soundsOfName), (part, spoken) =>
      spoken.some((sound) => soundsLike(sound, part)),
    );
  const found = customers.filter((known) => written.has(known) || isHeard(known));
  return found.sort((a, b) => a.name.localeCompare(b.name));
}

function isHindi(text: string): boolean {
  return text.search(DEVANAGARI_WORD) >= 0;
}

/** How a word of a name may be spoken: "गीता" as "Geeta", and "राठौड़" as "Rathore" or "Rathod". */
function soundsOfName(word: string): string[] {
  const withoutDot = word.normalize('NFD').replaceAll('ड\u093C', 'ड');
  return [...new Set([word.normalize('NFD'), withoutDot])].map((written) => {
    const latin = toLatin(written).replaceAll('ee', 'i').replaceAll('oo', 'u').replace(/[ao]u/g, 'o');
    return soundsOf(latin);
  });
}

/** Whether each of the words that are sought is in one of those of a name, in any order. */
function isInAny<Word>(sought: Word[], name: string[], isIn: (part: string, word: Word) => boolean): boolean {
  return sought.every((word) => name.some((part) => isIn(part, word)));
}

/** The customer to whom a whole mobile number belongs; undefined when nobody has it, or several. */
export function ownerOfMobile(found: CustomerSummary[], typed: string): CustomerSummary | undefined {
  const digits = mobileDigits(typed);
  const owners = digits ? found.filter(({ mobile }) => mobileDigits(mobile) === digits) : [];
  return owners.length === 1 ? owners[0] : undefined;
}

/** The first customers that a search finds; without a text the first of all. */
export function searchCustomers(
  api: ApiClient,
  search: string,
  pageSize: number,
): Promise<PagedResult<CustomerSummary>> {
  return api.get(pagePaths('/api/v1/customers', { pageSize, search })(1));
}

export function fetchCustomer(api: ApiClient, id: string): Promise<Customer> {
  return api.get(`/api/v1/customers/${id}`);
}

export function createCustomer(
  api: ApiClient,
  customer: CustomerInput,
  idempotencyKey: string,
): Promise<Customer> {
  return api.post('/api/v1/customers', customer, { idempotencyKey });
}

/** Changes a customer. Refused when somebody else has changed the customer since this version. */
export function updateCustomer(
  api: ApiClient,
  { id, version }: Customer,
  customer: CustomerInput,
): Promise<Customer> {
  return api.put(`/api/v1/customers/${id}`, { customer, version });
}
