import type { ApiClient } from '@/api/createApiClient';
import type { Address } from '@/components/fields/address';
import { pagePaths, type PagedResult } from '@/components/lists/pagePaths';
import type { Translate } from '@/i18n/translate';

/** A distributor from whom the pharmacy buys its stock. */
export interface Supplier {
  id: string;
  /** Goes back to the server with every change. */
  version: number;
  /** As on its bills. */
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
  /** Others aren't offered for new orders and receipts. */
  isActive: boolean;
}

/** A supplier as lists show it. */
export type SupplierSummary = Pick<
  Supplier,
  'id' | 'name' | 'gstin' | 'stateName' | 'phone' | 'paymentTermsDays' | 'isActive'
>;

/** What the server has to know of a supplier. The state of a registered one follows from its GSTIN. */
export type SupplierInput = Omit<Supplier, 'id' | 'version' | 'isRegistered' | 'stateName' | 'isActive'>;

/** What a bill tells of a supplier that isn't known yet. */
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

/** The most credit that is agreed on. */
export const LONGEST_TERMS_DAYS = 365;

/** How long a supplier waits for its money. */
export function termsLabel(t: Translate, days: number): string {
  return days > 0 ? t('suppliers.form.daysCredit', { count: days }) : t('suppliers.form.onDelivery');
}

export type SupplierFilter = 'all' | 'active' | 'inactive';

/** What the list shows until somebody narrows it down. */
export const USUAL_FILTER: SupplierFilter = 'all';

export function isShownUnder(filter: SupplierFilter, { isActive }: Pick<Supplier, 'isActive'>): boolean {
  return filter === 'all' || isActive === (filter === 'active');
}

/** Those whose name or GSTIN holds what is searched, by name. */
export function matching<Known extends Pick<Supplier, 'name' | 'gstin'>>(
  suppliers: readonly Known[],
  search: string,
): Known[] {
  const wanted = search.trim().toLowerCase();
  return suppliers
    .filter(({ name, gstin }) => `${name}\n${gstin ?? ''}`.toLowerCase().includes(wanted))
    .sort((a, b) => a.name.localeCompare(b.name));
}

export function fetchSupplier(api: ApiClient, id: string): Promise<Supplier> {
  return api.get(`/api/v1/suppliers/${id}`);
}

/** Everybody from whom something can be bought, however many there are. */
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
): Promise<Supplier> {
  return api.put(`/api/v1/suppliers/${id}`, { supplier, version });
}

/** Stops offering a supplier for new orders and receipts, or offers it again. */
export function setSupplierActive(api: ApiClient, id: string, isActive: boolean): Promise<Supplier> {
  return api.post(`/api/v1/suppliers/${id}/${isActive ? 'activate' : 'deactivate'}`);
}
