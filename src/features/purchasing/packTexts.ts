import { getLanguage, t } from '@/i18n/translate';

const FIRST_WORD = /^[A-Za-z]+\b/;
const HISSING = /(s|x|z|ch|sh)$/;

/** The number of packs that some base units make, with at most three decimals. */
export function packs(units: number, unitsPerPack: number): number {
  return Math.round((units / unitsPerPack) * 1000) / 1000;
}

/** The word for so many packs: "strips" of a "Strip of 10"; empty when the name begins with no word. */
export function packNoun(packName: string | null | undefined, count: number): string {
  const [word] = FIRST_WORD.exec((packName ?? '').trim()) ?? [];
  if (!word) return '';
  if (getLanguage() !== 'en') return t('purchasing.parts.pack');
  const noun = word.toLowerCase();
  if (count === 1) return noun;
  return HISSING.test(noun) ? `${noun}es` : `${noun}s`;
}
