import { toEnglishSpelling } from './searchSpellings';

const TWICE = /(.)\1+/g;

/** English spellings in the order in which they are read: "ce" sounds like "se", other "c" like "k". */
const SPELLINGS: [spelling: RegExp, sound: string][] = [
  [/ph/g, 'f'],
  [/x/g, 'ks'],
  [/c(?=[eiy])/g, 's'],
  [/[cq]/g, 'k'],
  [/g(?=[eiy])|z/g, 'j'],
  [/w/g, 'v'],
  [/h/g, ''],
  [/ai|a?y/g, 'i'],
  [/(?<=.)e$/, ''],
  // "Eno" is spoken "ईनो".
  [/^e(?=[a-z])/, 'i'],
  [TWICE, '$1'],
];

/** How letters are called, from a to z. */
const LETTER_NAMES = 'ए बी सी डी ई एफ जी एच आई जे के एल एम एन ओ पी क्यू आर एस टी यू वी डब्ल्यू एक्स वाई ज़ेड'.split(' ');

/** The sound of a word, equal for "Cetirizine" and "सेटिरिज़ीन": "setirijin". */
export function soundsOf(word: string): string {
  // "Vitamin C" is spoken "विटामिन सी".
  const spoken = /^[a-z]\d*$/i.test(word) ? spelledOut(word) : word;
  const spelt = toEnglishSpelling(spoken).toLowerCase();
  return SPELLINGS.reduce((text, [spelling, sound]) => text.replace(spelling, sound), spelt);
}

/** Whether the letters of a word were said one by one: "एलसी" for "LC". */
export function isSpelledOut(said: string, word: string): boolean {
  return /^[a-z]{2,3}$/i.test(word) && said === soundsOf(spelledOut(word));
}

function spelledOut(word: string): string {
  const nameOf = (letter: string) => LETTER_NAMES[letter.charCodeAt(0) - 'a'.charCodeAt(0)] ?? letter;
  return word.toLowerCase().replace(/[a-z]/g, nameOf);
}

/** Half the catalogue begins like two letters. */
const SHORTEST_BEGINNING = 3;
const SHORTEST_MISSPELT = 5;

/**
 * Whether a word begins with what was said; both as `soundsOf` gives them. Short ones have to be equal. `isTyped` says
 * that it was written in Latin letters, of which most are meant: "raciper" isn't "Risperidone".
 */
export function soundsLike(said: string, word: string, isTyped = false): boolean {
  // "विटामिन डी" is "Vitamin D3".
  if (said.length < SHORTEST_BEGINNING) return said === word.replace(/\d+$/, '');
  if (word.startsWith(said)) return true;
  const startsAlike = isVowel(said.charAt(0)) ? isVowel(word.charAt(0)) : word.startsWith(said.charAt(0));
  return startsAlike && said.length >= SHORTEST_MISSPELT && isNearlyBeginning(said, word, isTyped);
}

/** Whether two words sound the same, each as `soundsOf` gives it. */
export function soundsAlike(one: string, other: string, areTyped = false): boolean {
  return soundsLike(one, other, areTyped) && soundsLike(other, one, areTyped);
}

const isVowel = (sound: string) => 'aeiou'.includes(sound);

/** Whether little has to change until some sounds are the beginning of a word; vowels are misheard more easily. */
function isNearlyBeginning(said: string, word: string, isTyped: boolean): boolean {
  const weightOf = (sound: string) => (isVowel(sound) ? 1 : 2);
  const otherVowel = isTyped ? 1.5 : 1;
  let costs = [0];
  for (const letter of word) costs.push((costs.at(-1) ?? 0) + weightOf(letter));
  for (const sound of said) {
    const weight = weightOf(sound);
    const [none = 0, ...others] = costs;
    const next = [none + weight];
    let before = none;
    for (const [at, cost] of others.entries()) {
      const letter = word.charAt(at);
      const changed = isVowel(sound) && isVowel(letter) ? otherVowel : 2;
      const replaced = before + (letter === sound ? 0 : changed);
      next.push(Math.min(replaced, cost + weight, (next[at] ?? 0) + weightOf(letter)));
      before = cost;
    }
    costs = next;
    if (Math.min(...costs) > said.length / 3.5) return false;
  }
  return true;
}
