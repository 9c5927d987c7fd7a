import type { ApiClient } from '@/api/createApiClient';

/** Who makes a product, as it stands on the pack. */
export interface Manufacturer {
  id: string;
  name: string;
  /** A retired one stays on its products, but no other product gets it. */
  isActive: boolean;
}

export function fetchManufacturers(api: ApiClient): Promise<Manufacturer[]> {
  return api.get('/api/v1/catalog/manufacturers');
}

export function addManufacturer(api: ApiClient, name: string): Promise<Manufacturer> {
  return api.post('/api/v1/catalog/manufacturers', { name });
}

/** The order in which they are offered. */
export function byName(one: Manufacturer, other: Manufacturer): number {
  return one.name.localeCompare(other.name);
}
