/*
 * Checks the wording of units and packs, first by calling the functions directly and then inside a
 * rendered component whose language changes. The last test covers texts from both the imported
 * helpers and the hook's own translate function, since all of them must follow the switch.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { LanguageProvider } from '@/i18n/LanguageProvider';
import { memoryLanguagePreferences } from '@/i18n/languageStore';
import { useLanguage } from '@/i18n/useLanguage';

import type { Product } from './product';
import { SCHEDULE_META, scheduleOptions, SCHEDULES } from './schedules';
import { describePack, unitWord } from './unitTexts';

// A null unit falls back to "unit", so its plural is "units".
test.each([
  ['Tablet', false, 'tablet'],
  ['Tablet', true, 'tablets'],
  [null, true, 'units'],
  ['Strip', false, 'strip'],
  ['Strip', true, 'strips'],
])('the word for %p, plural %p, is "%s"', (unit, plural, word) => {
  expect(unitWord(unit, plural)).toBe(word);
});

// Only a size of exactly 1 takes the singular: 0.5 !== 1 asks for the plural, hence "0.5 tablets".
test.each([
  ['Strip', 10, 'Strip (10 tablets)'],
  ['Single', 1, 'Single (1 tablet)'],
  ['Half', 0.5, 'Half (0.5 tablets)'],
])('the pack %s of %p is called "%s"', (name, unitsPerPack, label) => {
  expect(describePack({ name, unitsPerPack }, 'Tablet')).toBe(label);
});

const medicine: Pick<Product, 'baseUnit' | 'schedule'> = { baseUnit: 'Bottle', schedule: 'ScheduleH' };

function Facts({ baseUnit, schedule }: typeof medicine) {
  const { setLanguage, t } = useLanguage();
  // Destructuring runs the description getter, so the text is looked up anew at each render; read
  // once outside the component, it would stay in the first language.
  const { shortLabel, description } = SCHEDULE_META[schedule];
  const options = scheduleOptions(t);
  return (
    <Text onPress={() => setLanguage('hi')}>
      {unitWord(baseUnit)}, {SCHEDULES[schedule]}, {shortLabel}, {description}, {options[0]?.label}
    </Text>
  );
}

test('an open screen names units and schedules in the language that is switched on', () => {
  render(
    <LanguageProvider preferences={memoryLanguagePreferences()}>
      <Facts {...medicine} />
    </LanguageProvider>,
  );
  // The string must match the whole text, so this query also proves the starting language before
  // the press changes it.
  fireEvent.press(screen.getByText('bottle, Schedule H, Rx, Sold only on prescription, Not scheduled'));
  expect(screen.getByText('बोतल, शेड्यूल H, Rx, सिर्फ़ पर्ची पर बिकती है, शेड्यूल में नहीं')).toBeOnTheScreen();
});
