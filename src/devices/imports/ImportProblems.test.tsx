/*
 * Checks how the problems of an import are worded, placed and gathered. A fault that many rows
 * share is said once, with the number of rows and the first five of them. Faults that differ only
 * in the wrong value stay apart while there are few such values and merge when there are many.
 */
import { render, screen } from '@testing-library/react-native';

import { setCurrentLanguage } from '@/i18n/translate';

import { ImportProblems } from './ImportProblems';

const problems = [
  { line: 2, column: 'name', code: 'product.not_found', message: "Orvex Syrup isn't in your products." },
  {
    line: 3,
    column: 'quantity',
    code: 'receipt.quantity_invalid',
    message: 'Line 2: enter how many packs were received (at most 3 decimals).',
  },
];

// The language outlives a single test, so the Hindi case would otherwise leak into the tests
// below.
afterEach(() => setCurrentLanguage('en'));

it.each([
  ['en', 'Line 7 · name', /^Orvex Syrup isn't in your products\.$/, /^Enter how many packs were received/],
  ['hi', 'लाइन 7 · name', /^Orvex Syrup आपके प्रोडक्ट में नहीं है।$/, /^भरें कि कितने पैक आए/],
] as const)(
  "says in %s what is wrong, at its place in the user's own file",
  async (language, place, ...said) => {
    setCurrentLanguage(language);
    await render(<ImportProblems items={problems} lines={{ 2: 7, 3: 9 }} columnName={(key) => key} />);
    expect(screen.getByText(place)).toBeOnTheScreen();
    said.forEach((text, index) =>
      expect(screen.getByTestId(`import-error-${index}`)).toHaveTextContent(text),
    );
  },
);

it('says what is wrong with many rows once, with their number and the first few', async () => {
  const items = Array.from({ length: 300 }, (_, index) => [
    { line: index + 2, column: 'schedule', code: 'validation_failed', message: 'Schedule is required.' },
    {
      line: index + 2,
      column: 'name',
      code: 'duplicate',
      message: `Zinc ${index} is already in the catalog.`,
    },
  ]).flat();
  await render(
    <ImportProblems
      items={items}
      lines={{}}
      columnName={(key) => key}
      rowName={(line) => `Zinc ${line - 2}`}
    />,
  );
  expect(screen.getAllByTestId(/^import-error-/)).toHaveLength(2);
  expect(screen.getByText('300 lines · schedule')).toBeOnTheScreen();
  expect(screen.getByTestId('import-error-1')).toHaveTextContent('Zinc 0 is already in the catalog.');
  expect(screen.getAllByText('Line 6 · Zinc 4')).toHaveLength(2);
  expect(screen.getAllByText('and 295 more')).toHaveLength(2);
});

it('asks about each wrong value by itself, as long as there are few', async () => {
  const unknown = (count: number) =>
    Array.from({ length: 2 * count }, (_, index) => ({
      line: index + 2,
      column: 'hsn_code',
      code: 'product.hsn_unknown',
      message: `HSN ${1000 + (index % count)} isn't in the tax master. Add it (with its verified rate) first.`,
    }));
  const { rerender } = await render(
    <ImportProblems items={unknown(8)} lines={{}} columnName={(key) => key} />,
  );
  expect(screen.getAllByText('2 lines · hsn_code')).toHaveLength(8);

  const codeOf = (line: number, column?: string) => (column ? `Item ${line} · code` : `Item ${line}`);
  await rerender(
    <ImportProblems items={unknown(31)} lines={{}} columnName={(key) => key} rowName={codeOf} />,
  );
  // At 31 values the 62 problems become one group, whereas 8 values gave eight groups of two.
  expect(screen.getByText('62 lines · hsn_code')).toBeOnTheScreen();
  // `codeOf` must be given the column too; without it the row would read just "Item 3".
  expect(screen.getByText('Line 3 · Item 3 · code')).toBeOnTheScreen();
});
