import { plainWords } from '@/format/words';

const NUMBER = /\d+(?:\.\d+)?/g;

/**
 * Whether a product can't be what was said or written, although a search for it finds the product: another strength, a
 * mixture with something else, or a medicine whose name only ends alike.
 */
export function isAnotherMedicine(said: string, productName: string): boolean {
  const words = plainWords(said);
  return (
    hasOtherStrength(said, productName) || isMixture(words, productName) || isInsideWord(words, productName)
  );
}

/** "Amlodipine 5 mg" isn't "Amlodipine 50 mg". */
function hasOtherStrength(said: string, productName: string): boolean {
  const numbers: string[] = productName.match(NUMBER) ?? [];
  const isPartOnly = (number: string) =>
    !numbers.includes(number) && numbers.some((longer) => longer.includes(number));
  return said.match(NUMBER)?.some(isPartOnly) ?? false;
}

/** "Amlodipine" isn't "Amlodipine + Atenolol". */
function isMixture(words: string[], productName: string): boolean {
  const ingredients = productName.split('+').map((ingredient) => plainWords(ingredient)[0] ?? '');
  const named = ingredients.filter((ingredient) => words.includes(ingredient));
  return named.length > 0 && named.length < ingredients.length;
}

/** "Prednisolone" isn't "Methylprednisolone", nor "Vitamin C" the "Vitamin E" that comes in capsules. */
function isInsideWord(words: string[], productName: string): boolean {
  const named = plainWords(productName);
  const beginsWith = (word: string) =>
    named.some((other) => (word.length === 1 ? other === word : other.startsWith(word)));
  return words.some((word) => !beginsWith(word) && named.some((other) => other.includes(word)));
}
