import type { ApiClient } from '@/api/createApiClient';
import {
  addressToForm,
  emptyAddress,
  formToAddress,
  isBlankAddress,
  isPinCode,
  type Address,
  type AddressForm,
} from '@/components/fields/address';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';
import { isGstin, stateOfGstin } from '@/format/gstin';
import { isEmail, isPhone } from '@/format/phoneAndEmail';
import { optional } from '@/format/typed';
import { message, type MessageDescriptor } from '@/i18n/message';
import type { TextKey, Translate } from '@/i18n/translate';

/** A distributor from whom the pharmacy buys its stock. */
export interface Supplier {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  /** The name as on the supplier's bills. */
  name: string;
  isRegistered: boolean;
  /** Null when it isn't registered for GST. */
  gstin: string | null;
  /** The two digits with which its GSTIN begins, or those of the state that was chosen for it. */
  stateCode: string | null;
  stateName: string | null;
  address: Address | null;
  contactPerson: string | null;
  phone: string | null;
  email: string | null;
  /** All of them as one text. */
  drugLicenceNumbers: string | null;
  /** Days until a bill is due; 0 when it is paid on delivery. */
  paymentTermsDays: number;
  notes: string | null;
  /** Whether the supplier is offered for new orders and receipts. */
  isActive: boolean;
}

/** A supplier as lists show it. */
export type SupplierSummary = Pick<
  Supplier,
  'id' | 'name' | 'gstin' | 'stateName' | 'phone' | 'paymentTermsDays' | 'isActive'
>;

/** The longest credit period of a supplier, in days. */
export const LONGEST_TERMS_DAYS = 365;

/** The credit period of a supplier in words. */
export function termsLabel(t: Translate, days: number): string {
  return days > 0 ? t('suppliers.form.daysCredit', { count: days }) : t('suppliers.form.onDelivery');
}

export type SupplierFilter = 'all' | 'active' | 'inactive';

/** The filter with which the list of suppliers opens. */
export const USUAL_FILTER: SupplierFilter = 'all';

export function isShownUnder(filter: SupplierFilter, { isActive }: Pick<Supplier, 'isActive'>): boolean {
  return filter === 'all' || isActive === (filter === 'active');
}

/** The suppliers whose name or GSTIN holds a search, sorted by name. */
export function matching<Known extends Pick<Supplier, 'name' | 'gstin'>>(
  suppliers: readonly Known[],
  search: string,
): Known[] {
  const wanted = search.trim().toLowerCase();
  return suppliers
    .filter(({ name, gstin }) => `${name}\n${gstin ?? ''}`.toLowerCase().includes(wanted))
    .sort((a, b) => a.name.localeCompare(b.name));
}

/** A supplier as it is typed. */
export interface SupplierFields {
  name: string;
  registered: boolean;
  gstin: string;
  /** The state chosen for a supplier without a GSTIN. */
  stateCode: string;
  address: AddressForm;
  contactPerson: string;
  phone: string;
  email: string;
  drugLicenceNumbers: string;
  /** Digits only. */
  paymentTermsDays: string;
  notes: string;
}

/** The usual credit periods in days, to tap instead of typing. */
export const COMMON_TERMS_DAYS = [0, 7, 15, 30, 45, 60];

/** The fields that are typed as text, in the form's order. */
export const TEXT_FIELDS = [
  'name',
  'gstin',
  'drugLicenceNumbers',
  'paymentTermsDays',
  'notes',
  'contactPerson',
  'phone',
  'email',
] as const satisfies (keyof SupplierFields)[];

export type TextField = (typeof TEXT_FIELDS)[number];

const USUAL_FIELDS: SupplierFields = {
  name: '',
  registered: true,
  gstin: '',
  stateCode: '',
  address: emptyAddress,
  contactPerson: '',
  phone: '',
  email: '',
  drugLicenceNumbers: '',
  paymentTermsDays: '0',
  notes: '',
};

/** The details of an unknown supplier that stand on a bill. */
export interface SupplierPrefill {
  name: string | null;
  /** Null when they have none, empty while nobody knows. */
  gstin: string | null;
  /** The street, in one text. */
  address: string | null;
  city: string | null;
  pinCode: string | null;
  phone: string | null;
  email: string | null;
  drugLicence: string | null;
}

/** The first values of the supplier form: a supplier to edit, the details on a bill, or nothing. */
export function fieldsOf(supplier: Supplier | null, bill: SupplierPrefill | null = null): SupplierFields {
  if (supplier) {
    return {
      name: supplier.name,
      registered: supplier.isRegistered,
      gstin: supplier.gstin ?? '',
      stateCode: supplier.stateCode ?? '',
      address: addressToForm(supplier.address),
      contactPerson: supplier.contactPerson ?? '',
      phone: supplier.phone ?? '',
      email: supplier.email ?? '',
      drugLicenceNumbers: supplier.drugLicenceNumbers ?? '',
      paymentTermsDays: String(supplier.paymentTermsDays),
      notes: supplier.notes ?? '',
    };
  }
  if (!bill) return USUAL_FIELDS;
  return {
    ...USUAL_FIELDS,
    name: bill.name ?? '',
    registered: bill.gstin !== null,
    gstin: bill.gstin ?? '',
    address: {
      ...emptyAddress,
      line1: bill.address ?? '',
      city: bill.city ?? '',
      pinCode: bill.pinCode ?? '',
    },
    phone: bill.phone ?? '',
    email: bill.email ?? '',
    drugLicenceNumbers: bill.drugLicence ?? '',
  };
}

/** The code of the state in which a supplier is taxed; empty while nothing tells it. */
export function stateCodeOf({ registered, gstin, stateCode }: SupplierFields): string {
  if (!registered) return stateCode;
  return stateOfGstin(gstin.trim());
}

/** What is wrong with a typed supplier, by the server's names of the fields. */
export function faultsOf(fields: SupplierFields): Record<string, MessageDescriptor> {
  const { registered, address } = fields;
  const [phone, email] = [fields.phone.trim(), fields.email.trim()];
  const hasAddress = !isBlankAddress({ ...address, stateCode: '' });
  const checks: [field: string, isWrong: boolean, said: TextKey][] = [
    ['name', !fields.name.trim(), 'errors.supplier.name_required'],
    ['gstin', registered && !isGstin(fields.gstin.trim().toUpperCase()), 'errors.supplier.gstin_invalid'],
    ['stateCode', !registered && !fields.stateCode, 'errors.supplier.state_required'],
    ['phone', phone !== '' && !isPhone(phone), 'errors.supplier.phone_invalid'],
    ['email', email !== '' && !isEmail(email), 'errors.supplier.email_invalid'],
    ['address.line1', hasAddress && !address.line1.trim(), 'errors.address.line1_required'],
    ['address.city', hasAddress && !address.city.trim(), 'errors.address.city_required'],
    ['address.pinCode', hasAddress && !isPinCode(address.pinCode.trim()), 'errors.address.pin_code_invalid'],
  ];
  return Object.fromEntries(
    checks.flatMap(([field, isWrong, said]) => (isWrong ? [[field, message(said)]] : [])),
  );
}

/** The fields of a supplier that the server is sent. The state of a registered one follows from its GSTIN. */
export type SupplierInput = Omit<Supplier, 'id' | 'version' | 'isRegistered' | 'stateName' | 'isActive'>;

export function inputOf(fields: SupplierFields): SupplierInput {
  const { registered, gstin, stateCode, address, paymentTermsDays } = fields;
  return {
    name: fields.name.trim(),
    gstin: registered ? gstin.trim().toUpperCase() : null,
    stateCode: registered ? null : stateCode,
    address: isBlankAddress(address) ? null : formToAddress({ ...address, stateCode: stateCodeOf(fields) }),
    contactPerson: optional(fields.contactPerson),
    phone: optional(fields.phone),
    email: optional(fields.email),
    drugLicenceNumbers: optional(fields.drugLicenceNumbers),
    paymentTermsDays: Number(paymentTermsDays),
    notes: optional(fields.notes),
  };
}

export function fetchSupplier(api: ApiClient, id: string): Promise<Supplier> {
  return api.get(`/api/v1/suppliers/${id}`);
}

/** Loads all suppliers from whom something can be bought, however many there are. */
export async function fetchActiveSuppliers(api: ApiClient): Promise<SupplierSummary[]> {
  const pathOf = pagePaths('/api/v1/suppliers', { pageSize: 100 });
  const suppliers: SupplierSummary[] = [];
  for (let page = 1; ; page += 1) {
    const { items, totalCount } = await api.get<PagedResult<SupplierSummary>>(pathOf(page));
    suppliers.push(...items);
    if (items.length === 0 || suppliers.length >= totalCount) break;
  }
  return suppliers.filter(({ isActive }) => isActive);
}

/** A text that tells a new supplier from others for `useSavedOnce`. */
export function nameOfNew({ name }: { name: string | null }): string {
  return `supplier ${name?.trim()}`;
}

export function createSupplier(
  api: ApiClient,
  supplier: SupplierInput,
  idempotencyKey: string,
): Promise<Supplier> {
  return api.post('/api/v1/suppliers', supplier, { idempotencyKey });
}

export function saveSupplier(
  api: ApiClient,
  { id, version }: Supplier,
  supplier: SupplierInput,
): Promise<true> {
  return api.send('PUT', `/api/v1/suppliers/${id}`, { supplier, version });
}

/** Stops offering a supplier for new orders and receipts, or offers it again. */
export function setSupplierActive(
  api: ApiClient,
  id: string,
  isActive: boolean,
  idempotencyKey: string,
): Promise<true> {
  return api.send('POST', `/api/v1/suppliers/${id}/${isActive ? 'activate' : 'deactivate'}`, undefined, {
    idempotencyKey,
  });
}
