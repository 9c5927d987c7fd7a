/** Ways to write a pack: "10's", "1x10", "Strip of 10", "10 tabs". */
const PACK_SIZES = [
  /^(\d+)\s*'?s$/,
  /^1\s*[x*]\s*(\d+)(?:\s*'?s)?$/,
  /^[a-z ]+\bof\s+(\d+)$/,
  /^(\d+)\s*(?:tabs?|tablets?|caps?|capsules?)$/,
];

/** The number of units that the name of a pack tells, in digits; null when it tells none. */
export function unitsFromPack(text: string | null | undefined): string | null {
  const pack = (text ?? '').trim().toLowerCase();
  const pattern = PACK_SIZES.find((way) => way.test(pack));
  const digits = pattern?.exec(pack)?.[1]?.replace(/^0+/, '');
  return digits || null;
}

/** "10", "15'S", "10T", "1x10 tab"; "10x10" is a box of ten strips. */
const STRIPS =
  /^(?:strip\s*(?:of\s*)?)?(\d+(?:\s*[x*×]\s*\d+)*)\s*(?:['`’]\s*)?(?:[st]|tabs?|tablets?|caps?|capsules?)?\.?$/i;

/** How many strips the name of a pack tells, and the units in each; 0 units when it tells none. */
export function stripsIn(pack: string): { strips: number; each: number } {
  const numbers = STRIPS.exec(pack.trim())?.[1]?.split(/[x*×]/i).map(Number) ?? [0];
  const each = numbers.pop() ?? 0;
  return { strips: numbers.reduce((product, number) => product * number, 1), each };
}

/** The units in a pack that holds others and in one of these, as "10x15" says; null for any other pack. */
export function boxAndStrip(text: string | null | undefined): { box: number; strip: number } | null {
  const { strips, each } = stripsIn(text ?? '');
  return strips > 1 ? { box: strips * each, strip: each } : null;
}

/** A number of units without what suppliers write around it: "10's" gives "10". */
export function writtenUnits(cell: string): string {
  return /^\d*$/.test(cell) ? cell : (unitsFromPack(cell) ?? cell);
}
