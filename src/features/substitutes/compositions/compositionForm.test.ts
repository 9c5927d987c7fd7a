/*
 * Checks the way of a composition through the app: from the stored record or a label proposal into
 * an editable form, from there into a request or a set of errors, and into the texts that are
 * shown. The small builders give complete, valid values, so each case changes only what it is
 * about. Cases that vary the shared record spread it into a copy. The Hindi case comes last
 * because it switches the current language, and the cases before it expect English texts.
 */
import { setCurrentLanguage } from '@/i18n/translate';

import type { Composition, CompositionProposal, Strength } from './composition';
import {
  compositionRequest,
  emptyLine,
  compositionToForm,
  proposalToForm,
  lineFieldErrors,
  proposalLineNeedsAttention,
  sameComposition,
  type CompositionFormLine,
} from './compositionForm';
import { compositionSummary, confirmedText, strengthText } from './compositionTexts';

/**
 * Passes validation as it stands. The fixed key replaces the fresh one from `emptyLine`, so that a
 * case can find its errors under `errors.lines.line`.
 */
const line = (change: Partial<CompositionFormLine> = {}): CompositionFormLine => ({
  ...emptyLine(),
  key: 'line',
  ingredientId: 'paracetamol',
  strength: '500',
  ...change,
});

const strength = (amount: number, change: Partial<Strength> = {}): Strength => ({
  strength: amount,
  unit: 'Mg',
  per: null,
  perQuantity: null,
  ...change,
});

const stored: Composition = {
  version: 3,
  releaseType: 'Immediate',
  dosageForm: 'Tablet',
  ingredients: [
    { ...strength(500), ingredientId: 'paracetamol', ingredientName: 'Paracetamol', display: null },
  ],
  confirmedAt: '2026-03-05T10:00:00Z',
  confirmedByName: 'Asha Nair',
  matchable: true,
  problem: null,
  sourceTextChanged: false,
};

// The percent sign stands directly behind the number, the other symbols after a space. An amount
// of 1 is written out too, as in "per 1 dose".
test.each([
  [strength(1000), '1,000 mg'],
  [strength(0.5), '0.5 mg'],
  [strength(0.0625), '0.0625 mg'],
  [strength(0.0015, { unit: 'Percent' }), '0.0015%'],
  [strength(250, { per: 'Ml', perQuantity: 5 }), '250 mg per 5 ml'],
  [strength(100, { unit: 'Mcg', per: 'Dose', perQuantity: 1 }), '100 mcg per 1 dose'],
  [null, ''],
])('the strength %j reads "%s"', (ingredient, text) => {
  expect(strengthText(ingredient)).toBe(text);
});

test('a composition is summed up, with who confirmed it', () => {
  expect(compositionSummary(stored)).toBe('Paracetamol 500 mg · Tablet · Immediate');
  // A missing dosage form keeps its place in the line as "Not set" instead of dropping out.
  expect(compositionSummary({ ...stored, dosageForm: null })).toBe(
    'Paracetamol 500 mg · Not set · Immediate',
  );
  expect(confirmedText(stored)).toBe('Confirmed by Asha Nair on 05 Mar 2026');
  expect(confirmedText({ confirmedAt: null, confirmedByName: null })).toBeNull();
});

test('a stored composition comes back from its form as it was', () => {
  const form = compositionToForm(stored);
  // Version 0 is falsy but must still be sent, as only null and undefined leave it out. It comes
  // from the argument: the form doesn't carry the 3 of the stored record.
  expect(compositionRequest(form, 0)).toEqual({
    body: {
      releaseType: 'Immediate',
      ingredients: [{ ingredientId: 'paracetamol', ...strength(500) }],
      version: 0,
    },
  });
  expect(compositionRequest(form).body).not.toHaveProperty('version');
  // The two forms have lines with different new keys, which the comparison ignores.
  expect(sameComposition(form, compositionToForm(stored))).toBe(true);
});

// Contents are compared as trimmed text, not as numbers, so "500.0" differs from "500". The
// percentage differs by its unit alone: its "5 ml" is left out of the comparison.
test.each<[string, Partial<CompositionFormLine>, boolean]>([
  ['a blank around the strength', { strength: ' 500 ' }, true],
  ['an amount that a percentage never has', { unit: 'Percent', per: 'Ml', perQuantity: '5' }, false],
  ['a name', { ingredientName: 'PCM' }, true],
  ['another way to write the strength', { strength: '500.0' }, false],
])('%s makes the same composition: %p', (_case, change, isSame) => {
  const form = (lines: CompositionFormLine[]) => ({ releaseType: 'Other' as const, lines });
  expect(sameComposition(form([line()]), form([line(change)]))).toBe(isSame);
});

test.each<[string, Partial<CompositionFormLine>, string[]]>([
  ['nothing', {}, []],
  ['the ingredient', { ingredientId: null }, ['ingredient']],
  ['a strength above 0', { strength: '0' }, ['strength']],
  ['a strength without commas', { strength: '1,000' }, ['strength']],
  ['the amount that it is per', { per: 'Ml' }, ['perQuantity']],
  ['no amount for a percentage', { unit: 'Percent', per: 'Ml' }, []],
])('a line lacks %s', (_case, change, fields) => {
  // Without mistakes there is no `errors` at all, and the fallback turns that into an empty list
  // of fields.
  const { errors } = compositionRequest({ releaseType: 'Other', lines: [line(change)] });
  expect(Object.keys(errors?.lines.line ?? {})).toEqual(fields);
});

test('an empty form lacks its release type and ingredients, and an ingredient counts once', () => {
  const empty = compositionRequest({ releaseType: null, lines: [] });
  expect(empty.errors).toMatchObject({ releaseType: expect.anything(), form: expect.anything() });
  const twice = compositionRequest({
    releaseType: 'Other',
    lines: [line({ key: 'first' }), line({ key: 'second' })],
  });
  // Each line is checked against the lines before it, so the first one stays without an error.
  expect(twice.errors?.lines).toEqual({
    second: { ingredient: { key: 'substitutes.data.duplicateIngredient', params: undefined } },
  });
});

test('only ingredients that the server knows are taken from a label', () => {
  // Both proposals carry the same ingredient id and differ only in `match`, which shows that
  // "None" alone is enough to discard the id.
  const read = { ...strength(500), text: 'PCM 500', name: 'PCM', ingredientId: 'paracetamol', problem: null };
  const proposal = (match: string): CompositionProposal => ({
    sourceText: null,
    notice: null,
    complete: true,
    releaseType: null,
    ingredients: [{ ...read, ingredientName: 'Paracetamol', match }],
  });
  const [known] = proposalToForm(proposal('Alias')).lines;
  const [unknown] = proposalToForm(proposal('None')).lines;
  expect(known).toMatchObject({
    ingredientId: 'paracetamol',
    ingredientName: 'Paracetamol',
    strength: '500',
  });
  expect(unknown).toMatchObject({ ingredientId: null, ingredientName: '', proposedName: 'PCM' });
  expect([known, unknown].map((found) => found && proposalLineNeedsAttention(found))).toEqual([false, true]);
});

test("the server's errors stand at the fields that they are about", () => {
  // The index is the position of the line, so [1] is line "b", and [7] is dropped as there is no
  // such line. Capitals don't matter, and `per` has no field of its own for errors, so its message
  // goes to `perQuantity`.
  const errors = {
    'Ingredients[1].Strength': 'Too much',
    'ingredients[1].per': 'Both',
    'ingredients[7].unit': '?',
  };
  expect(lineFieldErrors(errors, [{ key: 'a' }, { key: 'b' }])).toEqual({
    b: { strength: 'Too much', perQuantity: 'Both' },
  });
});

test('compositions are named in Hindi too', () => {
  // The label tables were imported before this switch, so their labels must follow the language at
  // the time of reading.
  setCurrentLanguage('hi');
  expect(compositionSummary(stored)).toBe('Paracetamol 500 mg · टैबलेट · सादी (IR)');
});
