import { CATALOGS } from './catalogs';
import type { en } from './en';
import { DEFAULT_LANGUAGE } from './languages';
import { getLanguage, type TextOptions } from './translate';

type Texts = typeof en;
type Vocabulary = (texts: Texts) => Record<string, string>[];

const methods: Vocabulary = ({ setup, words }) => [setup.paymentKind, words.payment];
const units: Vocabulary = ({ catalog }) => [catalog.units];

/** Which texts hold the words that can stand in a slot of the server's sentences, or in a field of its records. */
const VOCABULARIES = {
  status: ({ stock, purchasing }) => [
    stock.adjustmentStatus,
    stock.countStatus,
    stock.transferStatus,
    purchasing.orderStatus,
    purchasing.receiptStatus,
  ],
  receiptStatus: ({ purchasing }) => [purchasing.receiptStatus],
  state: ({ words, platform }) => [words.state, platform.retention.state],
  stateName: ({ words }) => [words.state],
  action: ({ words }) => [words.deed],
  direction: ({ words }) => [words.deed],
  sourceWords: ({ words }) => [words.addedBy],
  describe: ({ setup, stock }) => [setup.documentType, stock.reason],
  documentType: ({ setup }) => [setup.documentType],
  type: ({ setup, customers, purchasing }) => [setup.documentType, customers.entryType, purchasing.entryType],
  scheduleName: ({ catalog }) => [catalog.schedules],
  method: methods,
  methodName: methods,
  unit: units,
  packName: units,
  roleName: ({ words }) => [words.role],
  rolePurpose: ({ words }) => [words.rolePurpose],
  propertyName: ({ words, catalog, imports, setup }) => [
    words.field,
    catalog.import.columns,
    imports.parties.columns,
    setup.hsnImport.columns,
  ],
} satisfies Record<string, Vocabulary>;

export type WordSlot = keyof typeof VOCABULARIES;

/**
 * A name that the server gives to a value, in the interface language. Names that the pharmacy has made itself
 * stay as they are.
 */
export function localizeWord(slot: WordSlot, word: string): string {
  const language = getLanguage();
  if (language === DEFAULT_LANGUAGE) return word;
  const wanted = stemOf(word);
  const vocabulary: Vocabulary = VOCABULARIES[slot];
  const translated = vocabulary(CATALOGS[language] as Texts);
  for (const [index, known] of vocabulary(CATALOGS.en as Texts).entries()) {
    const name = Object.keys(known).find((key) => [key, known[key] ?? ''].map(stemOf).includes(wanted));
    if (name) return translated[index]?.[name] ?? word;
  }
  return word;
}

/** The values of a sentence, with the server's words among them in the interface language. */
export function localizeWords(values: TextOptions): TextOptions {
  const said = Object.entries(values).map(([slot, value]) => [
    slot,
    typeof value === 'string' && isWordSlot(slot) ? localizeWord(slot, value) : value,
  ]);
  return Object.fromEntries(said);
}

function isWordSlot(slot: string): slot is WordSlot {
  return Object.hasOwn(VOCABULARIES, slot);
}

/** "Tablets" and "tablet" are one word. */
function stemOf(word: string): string {
  return word.toLowerCase().replace(/s$/, '');
}
