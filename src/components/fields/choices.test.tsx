/*
 * Checks the controls for choosing one of a few options and for switching a setting, through what
 * a screen reader would find: roles, names and states. Each test renders its control inside the
 * theme provider by way of show. PriceField holds the chosen value in state, while the other tests
 * pass fixed values and look at the calls.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState, type ReactElement } from 'react';
import { Pressable } from 'react-native';
import { PaperProvider } from 'react-native-paper';

import { lightTheme } from '@/theme/theme';

import { ChoiceChips } from './ChoiceChips';
import { SegmentedField } from './SegmentedField';
import { SwitchRow } from './SwitchRow';

const show = (element: ReactElement) => render(<PaperProvider theme={lightTheme}>{element}</PaperProvider>);

/**
 * Only the first option has a count, which the first test expects to be read out as the text 4.
 */
const PRICES = [
  { value: 1, label: 'Retail', count: 4 },
  { value: 2, label: 'Wholesale' },
  { value: 3, label: 'Hospital' },
];

function PriceField({ options = PRICES, disabled = false }) {
  const [price, setPrice] = useState<number | null>(null);
  return (
    <SegmentedField
      label="Prices"
      value={price}
      options={options}
      onChange={setPrice}
      disabled={disabled}
      testID="price"
    />
  );
}

it.each(['segments', 'chips'])('one of a few is chosen among %s, each read out with its group', (form) => {
  // The fourth option is the only difference between the two forms.
  const more = [...PRICES, { value: 4, label: 'Staff' }];
  show(<PriceField options={form === 'chips' ? more : PRICES} />);
  expect(screen.getAllByRole('button', { selected: false })).toHaveLength(form === 'chips' ? 4 : 3);
  expect(screen.getByTestId('price-1')).toHaveAccessibilityValue({ text: '4' });

  fireEvent.press(screen.getByRole('button', { name: 'Prices: Wholesale' }));
  expect(screen.getByRole('button', { selected: true })).toHaveTextContent(/Wholesale$/);
});

test('a switched-off field keeps its choice', () => {
  show(<PriceField disabled />);
  fireEvent.press(screen.getByTestId('price-2'));
  // The field starts with null, so a press that got through would show up as a selected button.
  expect(screen.queryByRole('button', { selected: true })).toBeNull();
});

test('a tap between two options reaches neither them nor what lies behind', () => {
  const [choose, openCard] = [jest.fn(), jest.fn()];
  show(
    <Pressable onPress={openCard}>
      <ChoiceChips label="Prices" value={2} options={PRICES} onChange={choose} testID="price" />
    </Pressable>,
  );
  // The press lands on the group itself. If the group didn't take it, the event would climb to the
  // Pressable around it and call openCard.
  fireEvent.press(screen.getByTestId('price'));
  expect(openCard).not.toHaveBeenCalled();
  // An option that is already chosen still reports its value when pressed.
  fireEvent.press(screen.getByRole('radio', { name: 'Wholesale', checked: true }));
  expect(choose).toHaveBeenCalledWith(2);
});

test('the whole row is the switch', () => {
  const change = jest.fn();
  show(<SwitchRow label="Print after each bill" value={false} onValueChange={change} testID="auto-print" />);
  fireEvent.press(screen.getByRole('switch', { name: 'Print after each bill', checked: false }));
  // The mark is hidden from accessibility, so the query has to ask for hidden elements. It has no
  // press handler, and the event climbs to the row.
  fireEvent.press(screen.getByTestId('auto-print', { includeHiddenElements: true }));
  // The value prop stays false throughout, so both presses report true.
  expect(change.mock.calls).toEqual([[true], [true]]);
});
