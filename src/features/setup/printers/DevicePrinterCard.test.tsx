/*
 * Drives the card through its real storage functions, with the native print module and the Android
 * permission request replaced by mocks. The first test follows one printer from choice through
 * switches and test print to a change of device and removal, so each step builds on what the step
 * before has stored. The second test refuses the permission and expects the reason on screen.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { NativeModules, PermissionsAndroid } from 'react-native';

import { getDevicePrinter, setDevicePrinter } from '@/devices/printing/devicePrinter';
import { renderInApp } from '@/testing/renderInApp';

import { DevicePrinterCard } from './DevicePrinterCard';

/**
 * One device says it is a printer and the other doesn't; both can be picked, which the first test
 * relies on.
 */
const printModule = {
  pairedPrinters: jest.fn(async () => [
    { address: '00:11', name: 'Counter roll', printer: true },
    { address: '00:22', name: 'Speaker', printer: false },
  ]),
  printText: jest.fn(async () => undefined),
};
const allow = jest.spyOn(PermissionsAndroid, 'request');

// The stored printer is cleared because both tests wait for the text that shows when none is
// chosen.
beforeEach(async () => {
  NativeModules.ZorvPrint = printModule;
  allow.mockResolvedValue('granted');
  await setDevicePrinter(null);
});

/**
 * The async act lets the promises started by the press settle before the next line looks at the
 * screen.
 */
const press = (name: string | RegExp) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name })));

it('takes a paired device as the printer; the next one keeps how it is used', async () => {
  await renderInApp(<DevicePrinterCard />);
  await screen.findByText('None chosen: receipts open the share sheet');
  await press('Choose printer');
  await press(/Counter roll/);
  // Nothing was stored before, so these are the starting values: cutting on, drawer off.
  expect(await getDevicePrinter()).toEqual({
    address: '00:11',
    name: 'Counter roll',
    cut: true,
    drawer: false,
  });

  // Both switches flip within one act, so the second change has to build on what is stored and not
  // on what was last rendered; otherwise one of the two would be lost.
  const flip = (name: RegExp) => fireEvent.press(screen.getByRole('switch', { name }));
  await act(async () => {
    flip(/^Cut paper/);
    flip(/^Open the cash drawer/);
  });
  await press('Test print');
  expect(await screen.findByText('Sent to the printer.')).toBeOnTheScreen();
  expect(printModule.printText).toHaveBeenCalledWith('00:11', expect.stringContaining('Tarvelo test print'), {
    cut: false,
    drawer: true,
  });

  await press('Change printer');
  await press(/Speaker/);
  // The second device brings only its address and name; cut false and drawer true come from the
  // first.
  expect(await getDevicePrinter()).toEqual({ address: '00:22', name: 'Speaker', cut: false, drawer: true });
  await press('Stop using this printer');
  expect(screen.getByRole('button', { name: 'Choose printer' })).toBeOnTheScreen();
});

it('says why no printer can be found', async () => {
  allow.mockResolvedValue('denied');
  await renderInApp(<DevicePrinterCard />);
  await screen.findByText('None chosen: receipts open the share sheet');
  await press('Choose printer');
  expect(screen.getByText('Allow Tarvelo to find and connect to nearby devices to print.')).toBeOnTheScreen();
});
