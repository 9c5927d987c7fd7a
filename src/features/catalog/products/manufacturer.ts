import type { ApiClient } from '@/api/createApiClient';

/** Who makes a product, as it stands on the pack. */
export interface Manufacturer {
  id: string;
  name: string;
  /** A retired one stays on its products, but no other product gets it. */
  isActive: boolean;
}

/** The order in which they are offered. */
export function byName(one: Manufacturer, other: Manufacturer): number {
  return one.name.localeCompare(other.name);
}

/** "OSHVIRA PHARMA" and "Oshvira Pharma." are one maker. */
export function isSameName(one: string, other: string): boolean {
  const letters = (name: string) => name.toLowerCase().replace(/[^\p{L}\p{M}\d]/gu, '');
  return letters(one) === letters(other);
}

export function fetchManufacturers(api: ApiClient): Promise<Manufacturer[]> {
  return api.get('/api/v1/catalog/manufacturers');
}

export function addManufacturer(api: ApiClient, name: string): Promise<Manufacturer> {
  return api.post('/api/v1/catalog/manufacturers', { name });
}
