/*
 * Checks the conversion between a stored address and its form, and then the address fields as
 * rendered in the app. The rendering tests go through a small wrapper that keeps the address in
 * state, so a choice made in the list comes back as the new value. The sample address lies in a
 * state that is no longer current, which lets the tests tell the states that are offered from
 * those that can merely be named.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState, type ComponentProps } from 'react';

import { renderInApp } from '@/testing/renderInApp';

import { addressToForm, emptyAddress, formToAddress, isBlankAddress } from './address';
import { AddressFields } from './AddressFields';

/**
 * Code 28 is the one that isn't current: it may be shown for an old address but is missing from
 * the choices.
 */
const STATES = [
  { code: '27', name: 'Maharashtra', isCurrent: true },
  { code: '28', name: 'Andhra Pradesh (before division)', isCurrent: false },
  { code: '29', name: 'Karnataka', isCurrent: true },
];

const SHOP = {
  line1: '12 MG Road',
  line2: null,
  city: 'Pune',
  district: 'Pune',
  stateCode: '28',
  pinCode: '411001',
};

test('an address survives its form, and blanks in it count as nothing', () => {
  expect(formToAddress(addressToForm(SHOP))).toEqual(SHOP);
  // Blanks alone turn back into null and blanks around a word are cut off, so the result equals
  // the address that was put in.
  expect(formToAddress({ ...addressToForm(SHOP), line2: '  ', city: ' Pune ' })).toEqual(SHOP);
  expect(isBlankAddress({ ...emptyAddress, city: '  ' })).toBe(true);
  // A state code is enough to make an address count as filled in.
  expect(isBlankAddress({ ...emptyAddress, stateCode: '27' })).toBe(false);
});

/**
 * The props come last, so a test can replace the value, as the one with an empty address does.
 */
function Form(props: Partial<ComponentProps<typeof AddressFields>>) {
  const [address, setAddress] = useState(addressToForm(SHOP));
  return (
    <AddressFields
      value={address}
      onChange={setAddress}
      states={STATES}
      prefix="customer.address"
      {...props}
    />
  );
}

test('only states in use are offered, though an old one is named, and each field shows what the server says of it', async () => {
  await renderInApp(<Form errors={{ 'customer.address.pinCode': 'No such PIN code.' }} />);
  expect(screen.getByTestId('address-pin-message')).toHaveTextContent('No such PIN code.');
  fireEvent.press(screen.getByRole('button', { name: 'State: Andhra Pradesh (before division) (28)' }));
  expect((await screen.findAllByRole('radio')).map((row) => row.props.testID)).toEqual([
    'address-state-option-27',
    'address-state-option-29',
  ]);
  fireEvent.press(screen.getByRole('radio', { name: 'Karnataka (29)' }));
  // The list may take a moment to go, so the test waits before it reads the field.
  await waitFor(() => expect(screen.queryByRole('radio')).not.toBeOnTheScreen());
  expect(screen.getByRole('button', { name: 'State: Karnataka (29)' })).toBeOnTheScreen();
});

test('a locked state says why, or what is wrong with it', async () => {
  await renderInApp(
    <>
      <Form stateLocked testID="branch" />
      <Form
        stateLocked
        errors={{ 'customer.address.stateCode': 'Choose a valid state.' }}
        testID="customer"
      />
    </>,
  );
  const state = 'State: Andhra Pradesh (before division) (28)';
  // Without an error the spoken name ends with the reason for the lock; an error takes the place
  // of that reason.
  expect(screen.getByTestId('branch-state')).toHaveAccessibleName(`${state}. A branch's state can't change.`);
  expect(screen.getByTestId('customer-state')).toHaveAccessibleName(`${state}. Choose a valid state.`);
});

test('an address to read is one text without empty lines', async () => {
  await renderInApp(
    <>
      <Form editable={false} testID="shop" />
      <Form editable={false} value={emptyAddress} testID="none" />
    </>,
  );
  // The second line is null and leaves no empty place between the commas.
  expect(screen.getByTestId('shop-view')).toHaveAccessibleName(
    'Address: 12 MG Road, Pune, Pune, Andhra Pradesh (before division) (28) – 411001',
  );
  // Text content joins the heading and the fallback without a blank between them.
  expect(screen.getByTestId('none-view')).toHaveTextContent('AddressNo address yet');
});
