/*
 * Checks that the receivables screen tells the user when a reminder could not be sent, with and
 * without a mobile number.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { Linking, Share } from 'react-native';

import { fakeServer } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { ReceivablesScreen } from './ReceivablesScreen';

test.each([
  ['9820012345', "Couldn't open WhatsApp."],
  [null, "Couldn't share the reminder."],
])('a reminder to %p that no app takes is told', async (mobile, told) => {
  // Both ways of sending are made to fail, so the expected text alone shows which one the screen
  // believes it tried.
  jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('No app'));
  jest.spyOn(Share, 'share').mockRejectedValue(new Error('No app'));
  const owed = { customerId: 'c1', customerName: 'Baban', mobile, balance: 500 };
  const server = fakeServer({ 'GET /api/v1/customers/receivables': () => [owed] });
  await renderInApp(ReceivablesScreen, { server });

  fireEvent.press(await screen.findByLabelText('Send reminder to Baban'));
  expect(await screen.findByText(told)).toBeOnTheScreen();
});
