import type { ChoiceOption } from '@/components/fields/choiceOption';
import { labelTable } from '@/i18n/labelTable';

import { kindIcon, LOCATION_KIND_ICONS, type LocationKind } from './location';

const KINDS = Object.keys(LOCATION_KIND_ICONS) as LocationKind[];

const LOCATION_KINDS = labelTable(
  KINDS,
  (kind) => `stock.locationKind.${kind.toLowerCase() as Lowercase<LocationKind>}`,
);

interface LocationName {
  id: string;
  path: string;
  kind: LocationKind;
}

/** A location as an option to choose. It is named by its path, since two racks can each have a "Shelf 1". */
export function locationOption({ id, path, kind }: LocationName): ChoiceOption {
  return { value: id, label: path, description: kindLabel(kind), icon: kindIcon(kind) };
}

/** The name of a kind of location; one that this app doesn't know yet is shown as it came. */
export function kindLabel(kind: LocationKind): string {
  return LOCATION_KINDS[kind] ?? kind;
}

export function locationKindOptions(): ChoiceOption<LocationKind>[] {
  return KINDS.map((value) => ({ value, label: LOCATION_KINDS[value] }));
}
