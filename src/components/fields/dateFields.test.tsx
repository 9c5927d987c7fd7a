/*
 * Checks how the date and expiry fields turn typed text into a stored date, and which quick picks
 * they offer. Typed keeps the text in state as a form would, so each change a field makes comes
 * back to it as its value, and day reads that value. The clock is fixed for every test, because
 * the picks depend on the current day.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ComponentProps } from 'react';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { DateField } from './DateField';
import { ExpiryField } from './ExpiryField';

/** Half past midnight in India, still the evening before in Europe. */
const EARLY_MORNING = new Date('2026-03-01T19:00:00Z');

beforeEach(() => jest.useFakeTimers({ now: EARLY_MORNING }));
afterEach(() => jest.useRealTimers());

interface Typing {
  field: typeof DateField | typeof ExpiryField;
  start?: string;
}

/**
 * The remaining props are spread last, so a test can override the label or helper. The start text
 * counts only for the first render.
 */
function Typed({ field: Field, start = '', ...props }: Typing & ComponentProps<typeof DateField>) {
  const [text, setText] = useState(start);
  return (
    <PaperProvider theme={lightTheme}>
      <Field label="Day" value={text} onChangeText={setText} helper="As yyyy-mm-dd" testID="day" {...props} />
    </PaperProvider>
  );
}

const day = () => screen.getByTestId('day').props.value;

// 30 February doesn't exist, so the helper stays in place of the words.
test('a typed date is said in words, and only when the calendar has it', () => {
  render(<Typed field={DateField} start="2025-02-30" />);
  expect(screen.getByText('As yyyy-mm-dd')).toBeOnTheScreen();
  fireEvent.changeText(screen.getByTestId('day'), '2025-04-07');
  expect(screen.getByText('Means 07 Apr 2025')).toBeOnTheScreen();
});

test.each([
  ['15/12/2026', '2026-12-15'],
  ['१-७-२०२६', '2026-07-01'],
  ['15/12/20', '15/12/20'],
  ['31/02/2026', '31/02/2026'],
])('%p, typed as it is written here, becomes %p', (typed, date) => {
  // The day comes first, and Devanagari digits count as digits. 15/12/20 stays as typed, since it
  // may be the beginning of 15/12/2026; 31 February stays because there is no such day.
  render(<Typed field={DateField} />);
  fireEvent.changeText(screen.getByTestId('day'), typed);
  expect(day()).toBe(date);
});

test('two digits are enough for the year once the field is left', () => {
  render(<Typed field={DateField} start="5.1.26" />);
  fireEvent(screen.getByTestId('day'), 'blur');
  expect(day()).toBe('2026-01-05');
});

// Today is 2 March in India, which is also the max: yesterday gives 1 March, and tomorrow, the
// 3rd, is disabled. By the UTC date, yesterday would have been 28 February.
test('quick picks follow the day in India and stay within the dates that will do', () => {
  render(
    <Typed
      field={DateField}
      optional
      quickPicks={['yesterday', 'today', 'tomorrow']}
      allowFuture
      max="2026-03-02"
    />,
  );
  fireEvent.press(screen.getByRole('button', { name: 'Day: Yesterday' }));
  expect(day()).toBe('2026-03-01');
  expect(screen.getByTestId('day-pick-tomorrow')).toBeDisabled();
  fireEvent.press(screen.getByTestId('day-pick-today'));
  expect(screen.getByRole('button', { name: 'Day: Today', selected: true })).toBeOnTheScreen();

  fireEvent.press(screen.getByRole('button', { name: 'Clear Day' }));
  expect(day()).toBe('');
  expect(screen.queryByTestId('day-pick-clear')).toBeNull();
});

test('days to come are offered only where they make sense', () => {
  // Without allowFuture both picks lie in the future, so no button is left.
  render(<Typed field={DateField} quickPicks={['tomorrow', 'in1week']} />);
  expect(screen.queryAllByRole('button')).toEqual([]);
});

test('an expiry needs no slash, and can be corrected character by character', () => {
  render(<Typed field={ExpiryField} />);
  const type = (text: string) => fireEvent.changeText(screen.getByTestId('day'), text);
  // The texts are typed one after another into the same field. Six digits get their slash, and
  // deleting the last one then leaves 08/202 alone, so the slash doesn't get in the way of a
  // correction.
  const shown = ['0826', '08202', '082026', '08/202', '8/26'].map((text) => {
    type(text);
    return day();
  });
  expect(shown).toEqual(['0826', '08202', '08/2026', '08/202', '8/26']);

  // Four digits are completed only on leaving the field, as more could still follow.
  type('0826');
  fireEvent(screen.getByTestId('day'), 'blur');
  expect(day()).toBe('08/2026');
});
