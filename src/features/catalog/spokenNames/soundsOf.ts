import { toEnglishSpelling } from './searchSpellings';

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
];

const TWICE = /(.)\1+/g;

/** How the letters are called that stand alone in names: "Vitamin C" is spoken "vitamin si". */
const LETTER_NAMES: Record<string, string> = { a: 'e', b: 'bi', c: 'si', d: 'di', e: 'i', h: 'ek', k: 'ke' };

/** The sound of a word, equal for "Cetirizine" and "सेटिरिज़ीन": "setirijin". */
export function soundsOf(word: string): string {
  const [, letter = '', number = ''] = /^([a-z])(\d*)$/i.exec(word) ?? [];
  const name = LETTER_NAMES[letter.toLowerCase()];
  if (name) return name + number;
  const spelt = toEnglishSpelling(word).toLowerCase().replace(TWICE, '$1');
  return SPELLINGS.reduce((text, [spelling, sound]) => text.replace(spelling, sound), spelt);
}

/** Half the catalogue begins like two letters. */
const SHORTEST_BEGINNING = 3;
const SHORTEST_MISSPELT = 5;

/** Whether a word begins with what was said; both as `soundsOf` gives them. Short ones have to be equal. */
export function soundsLike(said: string, word: string): boolean {
  // "विटामिन डी" is "Vitamin D3".
  if (said.length < SHORTEST_BEGINNING) return said === word.replace(/\d+$/, '');
  if (word.startsWith(said)) return true;
  return said.length >= SHORTEST_MISSPELT && isNearlyBeginning(said, word);
}

/** Whether two words sound the same, each as `soundsOf` gives it. */
export function soundsAlike(one: string, other: string): boolean {
  return soundsLike(one, other) && soundsLike(other, one);
}

/** Whether little has to change until some sounds are the beginning of a word; vowels are misheard more easily. */
function isNearlyBeginning(said: string, word: string): boolean {
  const weightOf = (letter: string) => ('aeiou'.includes(letter) ? 1 : 2);
  let costs = [0];
  for (const letter of word) costs.push((costs.at(-1) ?? 0) + weightOf(letter));
  for (const sound of said) {
    const weight = weightOf(sound);
    const [none = 0, ...others] = costs;
    const next = [none + weight];
    let before = none;
    for (const [at, cost] of others.entries()) {
      const letter = word.charAt(at);
      const replaced = before + (letter === sound ? 0 : Math.max(weight, weightOf(letter)));
      next.push(Math.min(replaced, cost + weight, (next[at] ?? 0) + weightOf(letter)));
      before = cost;
    }
    costs = next;
    if (Math.min(...costs) > said.length / 4) return false;
  }
  return true;
}
