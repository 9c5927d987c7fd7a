/*
 * Draws a form and a card grid at set window sizes and reads each field's share of the row from
 * the nearest style with a width. The card test then turns the window, which changes the number of
 * columns while the typed text has to stay.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { setWindow } from '@/testing/setWindow';

import { FormGrid } from './FormGrid';
import { useGridColumns } from './gridColumns';
import { ResponsiveGrid } from './ResponsiveGrid';

const PHONE = { width: 360, height: 800 };
const LYING = { width: 1280, height: 800 };
const UPRIGHT = { width: 800, height: 1280 };

function Field({ label }: { label: string }) {
  const [value, setValue] = useState('');
  const columns = useGridColumns();
  return (
    <TextInput aria-label={label} value={value} onChangeText={setValue} placeholder={`one of ${columns}`} />
  );
}

/**
 * Climbs from the input to the first ancestor with a width, which is its grid cell: the views in
 * between, such as that of `FormGrid.Full`, set none.
 */
function shareOf(label: string) {
  let cell = screen.getByLabelText(label).parent;
  while (cell && !StyleSheet.flatten(cell.props.style)?.width) cell = cell.parent;
  return StyleSheet.flatten(cell?.props.style).width;
}

function AddressForm() {
  return (
    <FormGrid>
      <Field label="City" />
      <>
        <Field label="State" />
        {null}
      </>
      <FormGrid.Full>
        <Field label="Street" />
      </FormGrid.Full>
    </FormGrid>
  );
}

// State sits in a fragment and still gets a cell of its own, while the `null` beside it gets none.
it.each([
  { device: 'phone', window: PHONE, shares: ['100%', '100%', '100%'] },
  { device: 'tablet', window: UPRIGHT, shares: ['50%', '50%', '100%'] },
])('gives the fields of a form on a $device $shares of its width', ({ window, shares }) => {
  setWindow(window);
  render(<AddressForm />);
  expect(['City', 'State', 'Street'].map(shareOf)).toEqual(shares);
});

it('fits cards to the window and keeps what they hold when it turns', () => {
  setWindow(LYING);
  render(
    <ResponsiveGrid minItemWidth={300}>
      {({ columns }) => [
        `${columns} columns`,
        <Field key="cash" label="Cash" />,
        columns > 2 && <Field key="cards" label="Cards" />,
      ]}
    </ResponsiveGrid>,
  );
  fireEvent.changeText(screen.getByLabelText('Cash'), '500');
  // `share` cuts 33.33333 down to 33.3333, so that three cells stay within one row. The bare
  // string among the children is no element and gets no cell.
  expect(['Cash', 'Cards'].map(shareOf)).toEqual(['33.3333%', '33.3333%']);

  setWindow(UPRIGHT);
  expect(screen.queryByLabelText('Cards')).toBeNull();
  expect(shareOf('Cash')).toBe('50%');
  expect(screen.getByLabelText('Cash')).toHaveProp('value', '500');
  expect(screen.getByPlaceholderText('one of 2')).toBeOnTheScreen();
});
