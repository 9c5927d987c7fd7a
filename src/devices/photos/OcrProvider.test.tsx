/*
 * Renders a small screen in the app and checks which photo buttons it offers and what happens when
 * the camera is refused. What the fake native module reports passes through the provider to
 * useOcr, and the screen shows it as text and buttons. OcrProvider keeps the device made on its
 * first render, so the module is installed before rendering.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { NativeModules, PermissionsAndroid } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useAction } from '@/data/useAction';
import { renderInApp } from '@/testing/renderInApp';

import { useOcr } from './useOcr';

function BillPhoto() {
  const { ocr, available, scanner, picker } = useOcr();
  const { run, error } = useAction();
  return (
    <>
      <InfoNote>{error?.message ?? (available ? 'Take a photo' : 'Type it')}</InfoNote>
      {scanner && <AppButton title="Camera" onPress={() => void run(async () => ocr?.scan())} />}
      {picker && <AppButton title="Gallery" onPress={() => void run(async () => ocr?.pick())} />}
    </>
  );
}

const press = (title: string) =>
  act(async () => fireEvent.press(screen.getByRole('button', { name: title })));

// A picker that isn't mentioned counts as there, a scanner only when it is reported. Without
// "available" both flags are ignored, so the last row offers nothing.
test.each([
  [{ available: true }, ['Gallery']],
  [{ available: true, scanner: true, picker: false }, ['Camera']],
  [{ scanner: true, picker: true }, []],
])('a device that reports %j offers %j', async (abilities, offered) => {
  NativeModules.ZorvOcr = { isAvailable: async () => abilities };
  await renderInApp(<BillPhoto />);
  await screen.findByText(offered.length > 0 ? 'Take a photo' : 'Type it');
  const buttons = screen.queryAllByRole('button');
  expect(buttons).toHaveLength(offered.length);
  for (const name of offered) expect(screen.getByRole('button', { name })).toBeVisible();
});

test('a blocked camera stays closed and says so, while photos can still be chosen', async () => {
  const ocr = {
    // The picker is left out here, which still gives the Gallery button.
    isAvailable: async () => ({ available: true, scanner: true }),
    scan: jest.fn(),
    pick: jest.fn(async () => null),
  };
  NativeModules.ZorvOcr = ocr;
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue('never_ask_again');
  await renderInApp(<BillPhoto />, { language: 'hi' });
  await screen.findByText('Take a photo');

  await press('Camera');
  expect(screen.getByText(/Tarvelo के लिए कैमरा बंद है/)).toBeVisible();
  // The permission is awaited before the native scan, so a refusal ends the call there; picking
  // doesn't ask for the camera.
  expect(ocr.scan).not.toHaveBeenCalled();
  await press('Gallery');
  expect(ocr.pick).toHaveBeenCalledWith({ language: 'hi' });
});
