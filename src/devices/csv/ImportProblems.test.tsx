/*
 * Checks in English and Hindi that a problem is shown at its line in the user's own file and in
 * the user's language.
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
