const NAMES_SHOWN = 3;

/** The first of many names: "Asha, Bina, Chetan…". */
export function firstNames(names: readonly string[]): string {
  return names.slice(0, NAMES_SHOWN).join(', ') + (names.length > NAMES_SHOWN ? '…' : '');
}

/** A title or initials alone don't tell two people apart. */
const SHORTEST_NAME = 6;

/**
 * The first word of a name, "Aarohi" for "Aarohi Day Care Clinic", for places where the whole name stands
 * nearby.
 */
export function shortName(name: string): string {
  const end = name.indexOf(' ', SHORTEST_NAME);
  return end < 0 ? name : name.slice(0, end);
}

/** A name in the form in which names are compared, without capitals, blanks and signs. */
export function plainName(name: string | null | undefined): string {
  return plainWords(name).join('');
}

/** The words of a name in any script, without capitals and signs. */
export function plainWords(name: string | null | undefined): string[] {
  const text = (name ?? '').normalize('NFC').toLowerCase();
  return text.split(/[^\p{L}\p{M}\p{N}]+/u).filter(Boolean);
}
