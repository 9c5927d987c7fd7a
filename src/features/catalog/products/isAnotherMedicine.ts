import { plainWords } from '@/format/words';

const NUMBER = /\d+(?:\.\d+)?/g;

/**
 * Whether a product can't be what was said or written, although a search for it finds the product: "Amlodipine 5 mg" is
 * neither "Amlodipine 50 mg" nor "Amlodipine + Atenolol 5/50 mg".
 */
export function isAnotherMedicine(said: string, productName: string): boolean {
  const numbers: string[] = productName.match(NUMBER) ?? [];
  const hasOtherStrength = said
    .match(NUMBER)
    ?.some((number) => !numbers.includes(number) && numbers.some((longer) => longer.includes(number)));
  const words = plainWords(said);
  const ingredients = productName.split('+').map((ingredient) => plainWords(ingredient)[0] ?? '');
  const named = ingredients.filter((ingredient) => words.includes(ingredient));
  return Boolean(hasOtherStrength) || (named.length > 0 && named.length < ingredients.length);
}
