/*
 * Pins how Devanagari names become Latin ones: by sound, in catalogue spelling, and as the ordered
 * list of spellings to search for. The expected values are exact, so a change to one spelling rule
 * can show up in several rows.
 */
import { asciiDigits } from '@/format/typed';

import { containsDevanagari } from './devanagari';
import { searchSpellings, toEnglishSpelling, toLatin } from './searchSpellings';

// In "क्वार्ट्ज़" the first cluster gives "kv" by sound but "qu" in English, and the last one ends
// without an a, as ज़ is not among the heard endings.
test.each([
  ['पैरासिटामोल ६५०', 'pairasitamol 650', 'paracitamol 650'],
  ['आइबुप्रोफेन', 'aibuprophen', 'ibuprofen'],
  ['डाइक्लोफेनाक', 'daiklophenak', 'dyclofenac'],
  ['एज़िथ्रोमाइसिन', 'ezithromaisin', 'ezithromycin'],
  ['मेटफॉर्मिन', 'metphormin', 'metformin'],
  ['अमोक्सिसिलिन', 'amoksisilin', 'amoxicilin'],
  ['क्लोराइड', 'kloraid', 'clorid'],
  ['कैल्शियम', 'kailshiyam', 'calsium'],
  ['सोडियम', 'sodiyam', 'sodium'],
  ['इंजेक्शन', 'injekshan', 'injection'],
  ['गोली।  सिरप', 'goli sirap', 'tablet syrup'],
  ['थेंब', 'themb', 'drops'],
  ['कंबल', 'kambal', 'cambal'],
  ['संतरा', 'santra', 'santra'],
  ['मित्र, प्रिय, सूर्य', 'mitra, priya, surya', 'mitra, priya, surya'],
  ['ज्ञान', 'gyan', 'gyan'],
  ['क्वार्ट्ज़', 'kvartz', 'quartz'],
  ['एक्स', 'eks', 'ex'],
  ['दुःख', 'duhkh', 'duhkh'],
  ['ॐ', 'om', 'om'],
  ['Dolo गोलियाँ', 'Dolo goliyan', 'Dolo tablet'],
])('%s is spelt %s by its sound and %s in English', (text, bySound, inEnglish) => {
  expect([toLatin(text), toEnglishSpelling(text)]).toEqual([bySound, inEnglish]);
  // Composed and decomposed input must give the same spelling.
  expect(toLatin(text.normalize('NFC'))).toBe(toLatin(text.normalize('NFD')));
});

// Order counts: the name itself, then English, then sound. Both spellings of "हिंदी" are "hindi",
// so it is listed once, while null still yields one empty string.
test.each([
  ['  पैरासिटामोल  ', ['पैरासिटामोल', 'paracitamol', 'pairasitamol']],
  ['हिंदी', ['हिंदी', 'hindi']],
  ['Paracetamol 650 ', ['paracetamol 650']],
  [null, ['']],
])('%p is looked for as %j', (name, spellings) => {
  expect(searchSpellings(name)).toEqual(spellings);
});

test('Devanagari is recognised in any text, and its digits are read', () => {
  expect([5, null, 'abc', 'abc गोली'].map(containsDevanagari)).toEqual([false, false, false, true]);
  expect([asciiDigits('६५० mg'), asciiDigits(null)]).toEqual(['650 mg', '']);
});
