/*
 * Checks how the device's printer is stored and changed, and how printing fails without permission
 * or a print screen. The tests share one stored printer, which is written anew before each of
 * them.
 */
import { PermissionsAndroid, Share } from 'react-native';

import {
  changeDevicePrinter,
  getDevicePrinter,
  pairedPrinters,
  printA4,
  setDevicePrinter,
} from './devicePrinter';

const PRINTER = { address: '00:11', name: 'Counter' };

beforeEach(() => setDevicePrinter(PRINTER));

test('two switches pressed quickly both count', async () => {
  // Both start before either has written. The second waits its turn and reads cut: false, so it
  // adds the drawer without undoing that.
  await Promise.all([
    changeDevicePrinter((stored) => stored && { ...stored, cut: false }),
    changeDevicePrinter((stored) => stored && { ...stored, drawer: true }),
  ]);
  expect(await getDevicePrinter()).toEqual({ ...PRINTER, cut: false, drawer: true });
});

test('a switch pressed late does not bring back a printer that was removed', async () => {
  const removed = changeDevicePrinter(() => null);
  // When its turn comes the stored value is null, which the change hands back, so nothing is
  // written.
  const late = changeDevicePrinter((stored) => stored && { ...stored, cut: false });
  expect(await Promise.all([removed, late])).toEqual([null, null]);
  expect(await getDevicePrinter()).toBeNull();
});

test('whoever has refused the printer for good is told where to allow it', async () => {
  jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue('never_ask_again');
  await expect(pairedPrinters()).rejects.toThrow('Settings › Apps › Tarvelo › Permissions');
});

test('a page that no print screen can take is refused, and its source is never shared', async () => {
  const share = jest.spyOn(Share, 'share');
  await expect(printA4('<h1>Tax invoice</h1>', 'SI/1')).rejects.toMatchObject({ code: 'unavailable' });
  expect(share).not.toHaveBeenCalled();
});
