/*
 * Checks that failures and field messages are said in Hindi, and that sentences which can't be
 * recognised come back untouched. Two sweeps run over the English error catalogue, so a text that
 * stays English fails here; the tables after them pin single sentences and the values read out of
 * them. The language is shared module state, so Hindi is set before each test, and the last test
 * switches to English itself.
 */
import { errors } from './en/errors';
import { localizeError, localizeValidation } from './localizeError';
import { serverSentences, type ErrorCode } from './serverSentences';
import { setCurrentLanguage, translate } from './translate';

/**
 * These keys word the single lines of a stock.insufficient sentence, so the sweep over codes
 * leaves them to the shortage test.
 */
const NOT_CODES = ['stock.insufficient_line', 'stock.insufficient_sellable'];
const { validation, ...failures } = errors;

/**
 * A text at the top level is a code by itself, such as "timeout"; a group gives one code for each
 * of its texts, so total_changed under sales becomes "sales.total_changed".
 */
const CODES = Object.entries(failures)
  .flatMap(([area, texts]) =>
    typeof texts === 'string' ? area : Object.keys(texts).map((name) => `${area}.${name}`),
  )
  .filter((code) => !NOT_CODES.includes(code)) as ErrorCode[];

const withValues = (sentence: string) => sentence.replace(/\{\{.*?\}\}/g, '12');
/**
 * One Devanagari character is enough, since names and numbers may stay Latin. A leftover "{{"
 * means that the Hindi text asks for a value which the sentence didn't yield.
 */
const isTranslated = (text: string | undefined) => /[ऀ-ॿ]/.test(text ?? '') && !text?.includes('{{');

beforeEach(() => setCurrentLanguage('hi'));

it('translates every sentence of all error codes, with its values', () => {
  const untranslated = CODES.flatMap((code) => {
    // The same fallback as in patternsOf: a code without listed sentences is recognised by its
    // English text.
    const sentences = serverSentences()[code] ?? [translate('en', `errors.${code}`)];
    return sentences.map(withValues).filter((sentence) => !isTranslated(localizeError(code, sentence)));
  });

  // With an empty list the next check would pass without testing anything.
  expect(CODES).not.toHaveLength(0);
  expect(untranslated).toEqual([]);
});

it('translates every message for a field, with its values', () => {
  const messages = Object.values(validation).map(withValues);

  expect(messages).not.toHaveLength(0);
  expect(messages.filter((message) => !isTranslated(localizeValidation(message)))).toEqual([]);
});

interface Failure {
  code: string;
  detail?: string;
  /**
   * The key whose Hindi text is expected. It differs from the code where a more exact validation
   * message fits the sentence.
   */
  saidBy: ErrorCode;
  /**
   * Values as they are cut from the sentence: strings, with their thousands separators.
   */
  values?: Record<string, string>;
}

it.each<Failure>([
  { code: 'timeout', saidBy: 'timeout' },
  { code: 'server_error', detail: 'Database is locked.', saidBy: 'server_error' },
  {
    code: 'sales.total_changed',
    detail:
      'The bill is now ₹1,250.50 (was ₹1,200): stock or a rate changed. Check it and take payment again.',
    saidBy: 'sales.total_changed',
    values: { now: '1,250.50', was: '1,200' },
  },
  {
    code: 'sales.discount_above_limit',
    detail:
      'Line 3: 12.5% is above your discount limit of 10%. Ask someone who can approve larger discounts.',
    saidBy: 'sales.discount_above_limit',
    values: { line: '3', discount: '12.5', limit: '10' },
  },
  {
    code: 'sales.product_inactive',
    detail: 'Line 2: Syrup (old) is deactivated is deactivated.',
    saidBy: 'sales.product_inactive',
    values: { line: '2', name: 'Syrup (old) is deactivated' },
  },
  {
    code: 'auth.password_policy',
    detail: 'Password must be at least 8 characters.',
    saidBy: 'validation.passwordMustBeAtLeastCharacters',
    values: { minLength: '8' },
  },
  {
    code: 'barcode.image_too_large',
    detail: 'The photo must be at most 5 MB.',
    saidBy: 'validation.thePhotoMustBeAtMost',
    values: { maxBytes: '5' },
  },
  {
    code: 'receipt.pack_invalid',
    detail: "Line 4: choose one of Paracetamol's packs.",
    saidBy: 'validation.chooseOneOfItsPacks',
    values: { n: '4', productName: 'Paracetamol' },
  },
  {
    code: 'receipt.batch_expired',
    detail: 'Line 2: batch AX1 expired after this draft was saved; remove it before posting.',
    saidBy: 'validation.expiredSinceTheDraft',
    values: { lineNumber: '2', batchNumber: 'AX1' },
  },
])('says $code "$detail" by the text of $saidBy', ({ code, detail, saidBy, values }) => {
  expect(localizeError(code, detail)).toBe(translate('hi', `errors.${saidBy}`, values));
});

it('translates a stock shortage line by line', () => {
  const shortage = [
    'Only 3 of Crocin batch B7 is at Main shelf; 10 needed.',
    'Line 2: only 1,200 tablets of Dolo can be sold here (unexpired).',
  ].join('\n');

  // The unit goes through the word lists, where "tablets" and "tablet" share a stem, so it turns
  // Hindi; product, batch and location have no word list and stay as sent.
  expect(localizeError('stock.insufficient', shortage)?.split('\n')).toEqual([
    translate('hi', 'errors.stock.insufficient_line', {
      available: '3',
      product: 'Crocin',
      batch: 'B7',
      location: 'Main shelf',
      needed: '10',
    }),
    translate('hi', 'errors.stock.insufficient_sellable', {
      line: '2',
      available: '1,200',
      unit: 'टैबलेट',
      product: 'Dolo',
    }),
  ]);
});

it('says a refusal with the values that came with it, however its sentence is worded', () => {
  const values = { maxLines: 200 };
  expect(localizeError('sales.lines_invalid', 'Too many lines.', values)).toBe(
    translate('hi', 'errors.sales.lines_invalid', values),
  );
  // Values that leave a slot open are not used; the sentence itself is read instead.
  expect(localizeError('sales.lines_invalid', 'An invoice needs 1–50 lines.', {})).toContain('1–50');
});

// Words from a known list are translated inside the sentence, as with "Bank transfer"; "Sodexo" is
// in no list and stays.
it.each([
  ['adjustment.not_pending', 'This adjustment is already approved.', 'मंज़ूर'],
  ['adjustment.direction_invalid', 'Line 1: Damaged can only remove stock.', 'सिर्फ़ घटाया जा सकता है'],
  ['purchase_order.status_invalid', "This order is partly received and can't be changed.", 'कुछ माल आया'],
  ['purchase_order.status_invalid', "This order is cancelled and can't be sent.", 'अब भेजा नहीं जा सकता'],
  ['sales.payment_method_inactive', 'Bank transfer is switched off.', 'बैंक ट्रांसफ़र बंद है'],
  ['sales.payment_method_inactive', 'Sodexo is switched off.', 'Sodexo बंद है'],
  ['validation_failed', 'Units per pack is required.', 'एक पैक में यूनिट भरना'],
  ['validation_failed', 'City is required.', 'शहर भरना'],
])("says the server's own words in %s: %s", (code, sentence, said) => {
  // A sentence that localizeError hands back unchanged gets a second try among the validation
  // messages.
  expect(localizeValidation(localizeError(code, sentence))).toContain(said);
});

// Patterns are anchored and case-sensitive, so extra words or a small "b" don't match, and a name
// slot needs at least one character. A validation message counts only if it is among the wordings
// of the given code. One unknown line keeps a whole shortage in English.
it.each([
  [undefined, 'Something odd happened.'],
  ['http_error', 'Request failed (418).'],
  ['future.code', 'A rule that this app does not know yet.'],
  ['constructor', 'No such code.'],
  ['branch.not_found', 'Branch not found or deactivated.'],
  ['branch.not_found', 'branch not found.'],
  ['sales.customer_inactive', ' is deactivated.'],
  ['auth.password_policy', 'Enter a valid email address.'],
  ['stock.insufficient', 'Only 3 of Crocin batch B7 is at Main shelf; 10 needed.\nAnd one more.'],
])('keeps a sentence that is not one of %s: %s', (code, detail) => {
  expect(localizeError(code, detail)).toBe(detail);
});

it("keeps the server's own words in English", () => {
  setCurrentLanguage('en');

  expect(localizeError('timeout', 'Still waiting.')).toBe('Still waiting.');
  // An absent detail stays undefined in English, though the code has a text of its own.
  expect(localizeError('timeout', undefined)).toBeUndefined();
  expect(localizeValidation('Invalid GSTIN.')).toBe('Invalid GSTIN.');
});
