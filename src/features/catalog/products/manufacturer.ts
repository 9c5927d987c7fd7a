import type { ApiClient } from '@/api/createApiClient';

/** The maker of a product, as its name stands on the pack. */
export interface Manufacturer {
  id: string;
  name: string;
  /** A retired one stays on its products, but no other product gets it. */
  isActive: boolean;
}

/** Compares two manufacturers, to sort them by name. */
export function byName(one: Manufacturer, other: Manufacturer): number {
  return one.name.localeCompare(other.name);
}

/** Whether two names mean one manufacturer: "OSHVIRA PHARMA" and "Oshvira Pharma." do. */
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
