import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { ApiError } from '@/api/ApiError';
import { messageText } from '@/i18n/message';
import { renderInApp } from '@/testing/renderInApp';

import { FormLines, type LineTools } from './FormLines';
import {
  areLinesChanged,
  createFormLines,
  savedLines,
  type FormLine,
  type LineField,
  type LineKind,
} from './useFormLines';
import { AppButton } from '../buttons/AppButton';
import { Text } from '../display/Text';
import { AppTextInput } from '../fields/AppTextInput';

interface Line extends FormLine {
  quantity: string;
  rate: string;
}

const line = (key: string, quantity = ''): Line => ({ key, quantity, rate: '' });
const keysOf = (lines: ReturnType<typeof createFormLines<Line>>) => lines.get().lines.map(({ key }) => key);

test('what the server says of a line stays under it, although another one was removed meanwhile', async () => {
  const lines = createFormLines([line('a'), line('b'), line('c')]);
  const refused = new ApiError({
    status: 400,
    code: 'validation_failed',
    errors: { 'Receipt.Lines[1].ExpiryDate': ['Expired.'], 'lines[7].quantity': ['?'], notes: ['Too long.'] },
  });
  const sending = lines.send(
    async () => {
      lines.remove('a');
      throw refused;
    },
    (name) => (name === 'ExpiryDate' ? 'expiry' : name),
  );
  await expect(sending).rejects.toBe(refused);
  expect(lines.get().problems).toEqual({ b: { expiry: 'Expired.' } });
  expect(lines.get().wanted).toMatchObject({ key: 'b', field: 'expiry' });
});

test('a removed line comes back to its place, or to the end of a shorter list', () => {
  const lines = createFormLines([line('a'), line('b'), line('c')]);
  const undo = lines.remove('b');
  undo();
  expect(keysOf(lines)).toEqual(['a', 'b', 'c']);

  const undoLast = lines.remove('c');
  lines.remove('a');
  undoLast();
  expect(keysOf(lines)).toEqual(['b', 'c']);
});

test('lines count as changed for as long as they say something else than at the beginning', () => {
  const lines = createFormLines([line('a', '1'), line('b', '2')]);
  const isChanged = () => areLinesChanged(lines.get());
  lines.change('a', { quantity: '12' });
  expect(isChanged()).toBe(true);
  lines.change('a', { quantity: '1' });
  expect(isChanged()).toBe(false);
  lines.add(line('c'));
  expect(isChanged()).toBe(true);
  lines.remove('c');
  lines.update((all) => all.map((one) => ({ ...one, key: `new ${one.key}` })));
  expect(isChanged()).toBe(false);
});

describe('a line that two people work on', () => {
  type Bought = readonly [product: string, batch: string, quantity: string];
  interface BoughtLine extends FormLine {
    product: string;
    batch: string;
    quantity: string;
  }
  const bought = ([product, batch, quantity]: Bought, at = 0): BoughtLine => ({
    key: `${at}`,
    product,
    batch,
    quantity,
  });
  const kind: LineKind<BoughtLine> = {
    typed: ['batch', 'quantity'],
    namesOf: ({ product, batch }) => [`${product} ${batch}`, product],
  };
  const first: Bought[] = [
    ['dolo', 'A1', '10'],
    ['dolo', 'A2', '5'],
    ['crocin', 'C1', '3'],
  ];
  const open = () => createFormLines(savedLines(first.map(bought)));
  const says = (lines: ReturnType<typeof open>) =>
    lines.get().lines.map(({ product, batch, quantity }) => [product, batch, quantity]);
  const faults = (lines: ReturnType<typeof open>) =>
    Object.values(lines.get().problems).map((problems) =>
      Object.entries(problems).map(([name, said]) => `${name}: ${messageText(said)}`),
    );
  const keyOf = (lines: ReturnType<typeof open>, at: number) => lines.get().lines[at]?.key ?? '';

  test.each<[string, Bought[], Partial<BoughtLine> | 'removed', Bought[], RegExp[]]>([
    [
      'is one line still when its batch number was corrected',
      [
        ['dolo', 'B1', '10'],
        ['dolo', 'A2', '5'],
        ['crocin', 'C1', '3'],
      ],
      { quantity: '20' },
      [
        ['dolo', 'B1', '20'],
        ['dolo', 'A2', '5'],
        ['crocin', 'C1', '3'],
      ],
      [],
    ],
    [
      'stays when a colleague has removed what was changed here, and says so',
      [
        ['dolo', 'A2', '5'],
        ['crocin', 'C2', '3'],
      ],
      { quantity: '20' },
      [
        ['dolo', 'A2', '5'],
        ['crocin', 'C2', '3'],
        ['dolo', 'A1', '20'],
      ],
      [/^line: Removed by someone else/],
    ],
    [
      'comes back when a colleague has changed what was removed here, and says so',
      [
        ['dolo', 'A1', '12'],
        ['dolo', 'A2', '5'],
      ],
      'removed',
      [
        ['dolo', 'A1', '12'],
        ['dolo', 'A2', '5'],
      ],
      [/^line: You removed this/],
    ],
    [
      'is gone when nobody has changed it',
      [
        ['dolo', 'A1', '10'],
        ['dolo', 'A2', '6'],
        ['dolo', 'A3', '7'],
      ],
      'removed',
      [
        ['dolo', 'A2', '6'],
        ['dolo', 'A3', '7'],
      ],
      [],
    ],
  ])('%s', (_what, theirs, mine, together, said) => {
    const lines = open();
    if (mine === 'removed') lines.remove(keyOf(lines, 0));
    else lines.change(keyOf(lines, 0), mine);
    lines.follow(savedLines(theirs.map(bought)), kind);
    expect(says(lines)).toEqual(together);
    expect(faults(lines)).toEqual(said.map((text) => [expect.stringMatching(text)]));
  });

  test("isn't there twice when a save arrived without an answer, and is what was typed last", async () => {
    const lines = open();
    lines.change(keyOf(lines, 0), { batch: 'b1', quantity: '20' });
    lines.remove(keyOf(lines, 2));
    lines.add({ ...bought(['zincovit', 'Z1', '4']), key: 'new' });
    const lost = new ApiError({ code: 'timeout' });
    await expect(lines.send(() => Promise.reject(lost))).rejects.toBe(lost);
    lines.change(keyOf(lines, 0), { quantity: '10' });
    lines.change('new', { batch: 'Z2' });
    const arrived: Bought[] = [
      ['dolo', 'b1', '20'],
      ['dolo', 'A2', '6'],
      ['zincovit', 'Z1', '4'],
    ];
    lines.follow(savedLines(arrived.map(bought)), kind);
    expect(says(lines)).toEqual([
      ['dolo', 'b1', '10'],
      ['dolo', 'A2', '6'],
      ['zincovit', 'Z2', '4'],
    ]);
    expect(faults(lines)).toEqual([]);
  });
});

test('typing draws one field; a line is removed with a way back; Save goes to the first problem', async () => {
  const drawn = jest.fn();
  const lines = createFormLines([line('a', '1'), line('b'), line('c')]);

  function Field({ testID, ...input }: LineField & { testID: string }) {
    drawn(testID);
    return <AppTextInput testID={testID} {...input} />;
  }
  function Row({ line: { key }, position, isFolded, field, remove }: LineTools<Line>) {
    return (
      <>
        <Text>{`${position}: ${key}`}</Text>
        {!isFolded && <Field {...field('quantity')} testID={`quantity-${key}`} />}
        <Field {...field('rate')} testID={`rate-${key}`} />
        <AppButton title={`Remove ${key}`} onPress={remove} />
      </>
    );
  }
  await renderInApp(
    <FormLines lines={lines} removedText={({ key }, position) => `Line ${position} (${key}) removed`}>
      {(tools) => <Row {...tools} />}
    </FormLines>,
  );

  drawn.mockClear();
  fireEvent.changeText(screen.getByTestId('quantity-c'), '7');
  expect(drawn.mock.calls).toEqual([['quantity-c']]);
  expect(screen.getByTestId('quantity-c')).toHaveProp('value', '7');

  fireEvent.press(screen.getByText('Remove a'));
  screen.getByText('1: b');
  screen.getByText('Line 1 (a) removed');
  fireEvent.press(screen.getByText('Undo'));
  screen.getByText('2: b');

  const goTo = jest.spyOn(lines, 'focus');
  act(() => lines.fold('b', true));
  expect(screen.queryByTestId('quantity-b')).toBeNull();
  act(() => {
    expect(lines.check(({ quantity }) => (quantity ? {} : { quantity: 'Enter packs.' }))).toBe(false);
    lines.showProblem();
  });
  await waitFor(() => expect(goTo).toHaveBeenLastCalledWith('b', 'quantity'));
  expect(within(screen.getByTestId('quantity-b-message')).getByText('Enter packs.')).toBeOnTheScreen();
});
