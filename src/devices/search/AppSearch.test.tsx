/*
 * Exercises the search field as a user would: typing, speaking and scanning, with the microphone
 * and camera replaced by fakes. Each test renders the field through one helper that holds its text
 * in state, then presses or types and checks what the handlers received or what is on screen. Fake
 * devices go in through the app wrapper, so the real hooks between field and device run too. The
 * store of voice preferences is shared by the whole run, so a language picked in one test is still
 * set in the next.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { useState, type ComponentProps } from 'react';

import type { BarcodeScanner, ScanResult } from '@/devices/scanning/scanResult';
import { memoryVoicePreferences } from '@/devices/voice/voicePreferences';
import { fakeRecognizer } from '@/testing/fakeRecognizer';
import { renderInApp } from '@/testing/renderInApp';

import { AppSearch } from './AppSearch';

type SearchProps = Partial<ComponentProps<typeof AppSearch>>;

interface Devices {
  recognizer?: ReturnType<typeof fakeRecognizer>;
  /** Null for the device's own. */
  scanner?: Partial<BarcodeScanner> | null;
}

/**
 * One store for all tests: the first speaking test expects English (India), while the one after it
 * leaves ta-IN behind, so their order matters.
 */
const preferences = memoryVoicePreferences();

/**
 * Props are spread last and so can replace the defaults, even `value` and `onChangeText`.
 */
async function showSearch(props: SearchProps, { recognizer = fakeRecognizer(), scanner }: Devices = {}) {
  // The field is controlled, so without this state neither typed nor spoken text would show up in
  // its `value`.
  function MedicineSearch() {
    const [text, setText] = useState('');
    return (
      <AppSearch value={text} onChangeText={setText} placeholder="Medicine" testID="search" {...props} />
    );
  }
  // Three cases: null passes no scanner, so the device's own is chosen; nothing given yields a
  // scan that takes nothing; a partial one, such as only a `session`, keeps that default `scan`.
  const barcodeScanner = scanner === null ? undefined : { scan: async () => null, ...scanner };
  await renderInApp(<MedicineSearch />, {
    devices: { voiceRecognizer: recognizer, voicePreferences: preferences, barcodeScanner },
  });
}

const field = () => screen.getByLabelText('Medicine');
const pressScan = () => fireEvent.press(screen.getByRole('button', { name: 'Scan barcode' }));

describe('typing', () => {
  it('searches for what is typed until it is cleared', async () => {
    const search = jest.fn();
    await showSearch({ onSubmitEditing: search });
    // A recognizer is there, but without the `voice` prop the microphone stays away.
    expect(screen.queryByRole('button', { name: 'Search by voice' })).toBeNull();
    fireEvent.changeText(field(), 'Dolo');
    fireEvent(field(), 'submitEditing', { nativeEvent: { text: 'Dolo' } });
    expect(search).toHaveBeenCalledWith('Dolo');
    fireEvent.press(screen.getByRole('button', { name: 'Clear search' }));
    expect(field()).toHaveProp('value', '');
  });
});

describe('speaking', () => {
  it('puts what was said into the field, and offers what else it may have been', async () => {
    const recognizer = fakeRecognizer();
    await showSearch({ voice: true }, { recognizer });
    fireEvent.press(await screen.findByRole('button', { name: 'Search by voice' }));
    await waitFor(() => expect(recognizer.start).toHaveBeenCalled());
    await recognizer.hear({ type: 'ready' });
    expect(screen.getByText('Listening · English (India)')).toBeOnTheScreen();
    fireEvent.press(screen.getByRole('button', { name: 'Stop listening', selected: true }));
    expect(recognizer.stop).toHaveBeenCalled();

    // The best transcript loses its whole run of closing marks, so "Dolo 650.?" becomes "Dolo
    // 650". A picked alternative goes in as it stands, which is why "Dola 650." keeps its point.
    const results = [{ transcript: 'Dolo 650.?' }, { transcript: 'Dola 650.' }];
    await recognizer.hear({ type: 'final', results }, { type: 'end' });
    expect(field()).toHaveProp('value', 'Dolo 650');
    fireEvent.press(screen.getByRole('button', { name: 'Dola 650.' }));
    expect(field()).toHaveProp('value', 'Dola 650.');
    expect(screen.queryByText('Not what you said? Try:')).toBeNull();
  });

  it('listens in another language as soon as that is picked', async () => {
    const recognizer = fakeRecognizer();
    await showSearch({ voice: true }, { recognizer });
    fireEvent.press(await screen.findByRole('button', { name: 'Search by voice' }));
    await waitFor(() => expect(recognizer.start).toHaveBeenCalled());
    // Opening the picker already cancels the listening in progress; choosing a language then
    // starts it anew.
    fireEvent.press(screen.getByRole('button', { name: 'Language: English (India). Change' }));
    expect(recognizer.cancel).toHaveBeenCalled();
    fireEvent.press(await screen.findByRole('radio', { name: /Tamil/ }));
    await waitFor(() =>
      expect(recognizer.start).toHaveBeenLastCalledWith(expect.objectContaining({ locale: 'ta-IN' })),
    );
    expect(await preferences.getLanguage()).toBe('ta-IN');
  });
});

describe('scanning', () => {
  // Each row gives a scan result, the handler it must reach and the single value that handler
  // gets.
  it.each<[string, ScanResult, keyof SearchProps, string]>([
    ['a code', { format: 'EAN13', value: '890' }, 'onScan', '890'],
    ['a known product', { productId: 'product-1' }, 'onScanProduct', 'product-1'],
    ['a name on a box', { readName: 'Dolo' }, 'onScanReadName', 'Dolo'],
  ])('reports %s', async (_case, result, handler, reported) => {
    const onScan = jest.fn();
    const report = jest.fn();
    // The computed key comes second, so in the first row `report` takes the place of `onScan`. In
    // the other two `onScan` stays, as the field needs it to show the button, and must remain
    // silent.
    await showSearch({ onScan, [handler]: report }, { scanner: { scan: async () => result } });
    pressScan();
    await waitFor(() => expect(report).toHaveBeenCalledWith(reported));
    expect(onScan).not.toHaveBeenCalled();
  });

  it('asks which of several codes in a photo is meant', async () => {
    const onScan = jest.fn();
    const choices = ['890', '891'].map((value) => ({ format: 'EAN13', value }));
    // With two choices the result's own value, 890, isn't reported; the field waits for a press.
    const scan = async () => ({ format: 'EAN13', value: '890', choices });
    await showSearch({ onScan }, { scanner: { scan } });
    pressScan();
    fireEvent.press(await screen.findByRole('button', { name: '891' }));
    expect(onScan.mock.calls).toEqual([['891']]);
    expect(screen.queryByRole('button', { name: '890' })).toBeNull();
  });

  it('says why a scan failed, until the next one', async () => {
    // The second scan ends in null, as when the user takes none, so nothing but the vanished
    // message is left to check.
    const scan = jest.fn().mockRejectedValueOnce(new Error('Allow the camera.')).mockResolvedValue(null);
    await showSearch({ onScan: jest.fn() }, { scanner: { scan } });
    pressScan();
    expect(await screen.findByText('Allow the camera.')).toBeOnTheScreen();
    pressScan();
    await waitFor(() => expect(screen.queryByText('Allow the camera.')).not.toBeOnTheScreen());
  });

  it('says what a device lacks that can scan neither live nor by photo', async () => {
    await showSearch({ onScan: jest.fn() }, { scanner: null });
    pressScan();
    expect(await screen.findByText('Camera scanning needs Google Play services.')).toBeOnTheScreen();
  });

  it('lets the camera wait until its whole cart is on the bill', async () => {
    // Holds the promise's `resolve` once `commit` has been called, so the test decides when the
    // bill is done.
    let finishCommit = () => {};
    const commit = jest.fn(() => new Promise<void>((resolve) => (finishCommit = resolve)));
    const tell = jest.fn();
    const session: BarcodeScanner['session'] = async ({ onCommit }) => {
      await onCommit([], ['Old syrup']);
      return { added: 2 };
    };
    // `scanOnMount` starts the session without a press, but only together with `onScan`.
    await showSearch(
      { onScan: jest.fn(), onScanSession: commit, onScanSessionEnd: tell, scanOnMount: true },
      { scanner: { session } },
    );
    await waitFor(() => expect(commit).toHaveBeenCalledWith([], ['Old syrup']));
    expect(tell).not.toHaveBeenCalled();
    expect(screen.getByRole('button', { name: 'Scan barcode', disabled: true })).toBeOnTheScreen();
    await act(async () => finishCommit());
    expect(tell).toHaveBeenCalledWith(2);
  });
});
