/*
 * Tests the store of a form's lines, mostly without drawing anything: changes go in through its
 * methods, and the state is read back with `get`. The middle group plays two people editing one
 * document, where `follow` merges the colleague's saved lines into those typed here. The last test
 * draws the lines, to see what a typed digit draws again and how the form leads to a problem.
 */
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
      // From now on index 1 of the current lines is `c`. The complaint still reaches `b` because
      // `send` matches it against the lines as they were sent.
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

  // `c` stood at index 2, but only `b` is left when it returns, so it goes to the end.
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
  // New keys alone are no change: the comparison blanks the key on both sides and goes by position
  // and content.
  lines.update((all) => all.map((one) => ({ ...one, key: `new ${one.key}` })));
  expect(isChanged()).toBe(false);
});

describe('a line that two people work on', () => {
  interface Bought extends FormLine {
    product: string;
    batch: string;
    quantity: string;
  }
  const kind: LineKind<Bought> = {
    typed: ['batch', 'quantity'],
    // Most exact first: “dolo A1” tells two batches apart, while “dolo” still finds the line after
    // its batch number was corrected.
    namesOf: ({ product, batch }) => [`${product} ${batch}`, product],
  };
  /** "dolo A1 10, crocin C1 3": product, batch and quantity of each line. */
  const linesOf = (text: string) =>
    savedLines(
      text.split(', ').map((line): Bought => {
        const [product = '', batch = '', quantity = ''] = line.split(' ');
        return { key: '', product, batch, quantity };
      }),
    );
  const open = () => {
    const lines = createFormLines(linesOf('dolo A1 10, dolo A2 5, crocin C1 3'));
    // The keys come from `savedLines`, by position: `saved 0` for dolo A1 and `saved 2` for
    // crocin. A colleague's list is numbered afresh, so the same key there may mean another line,
    // and `follow` has to match by `namesOf`.
    const [first, , last] = lines.get().lines.map(({ key }) => key);
    const text = () =>
      lines
        .get()
        .lines.map(({ product, batch, quantity }) => `${product} ${batch} ${quantity}`)
        .join(', ');
    const faults = () =>
      Object.values(lines.get().problems).flatMap((problems) =>
        Object.entries(problems).map(([name, said]) => `${name}: ${messageText(said)}`),
      );
    return { lines, first: first ?? '', last: last ?? '', text, faults };
  };

  test.each([
    [
      'is one line still when a colleague has corrected its batch number',
      'dolo B1 10, dolo A2 5, crocin C1 3',
      'dolo B1 20, dolo A2 5, crocin C1 3',
      [],
    ],
    [
      'stays when a colleague has removed what was changed here, and says so',
      'dolo A2 5, crocin C2 3',
      'dolo A2 5, crocin C2 3, dolo A1 20',
      [/^line: Removed by someone else/],
    ],
  ])('%s', (_what, theirs, together, said) => {
    const { lines, first, text, faults } = open();
    // Only the quantity is changed here. A batch corrected by the colleague therefore combines
    // with it without a message, whereas a line that the colleague removed is kept at the end
    // because of this 20.
    lines.change(first, { quantity: '20' });
    lines.follow(linesOf(theirs), kind);
    expect(text()).toBe(together);
    expect(faults()).toEqual(said.map((words) => expect.stringMatching(words)));
  });

  test('comes back, once, when a colleague has changed what was removed here, and says so', () => {
    const { lines, first, last, text, faults } = open();
    const undo = lines.remove(first);
    // The colleague left crocin as it was, so this removal holds. The first line went from 10 to
    // 12 there, so it comes back.
    lines.remove(last);
    lines.follow(linesOf('dolo A1 12, dolo A2 5, crocin C1 3, dolo A3 7'), kind);
    // The merge has already brought the line back under its old key, so the way back must find it
    // and add nothing.
    undo();
    expect(text()).toBe('dolo A1 12, dolo A2 5, dolo A3 7');
    expect(faults()).toEqual([expect.stringMatching(/^line: You removed this/)]);
  });

  test('is one line when both have added it, and says where they differ', () => {
    const { lines, text, faults } = open();
    // Z1 is added on both sides, with 4 here and 6 there: the typed 4 stays, and the message names
    // the 6. Z2 exists only here and remains a line of its own.
    lines.add({ key: 'new', product: 'zincovit', batch: 'Z1', quantity: '4' });
    lines.add({ key: 'mine', product: 'zincovit', batch: 'Z2', quantity: '1' });
    lines.follow(linesOf('dolo A1 10, dolo A2 5, crocin C1 3, zincovit Z1 6'), kind);
    expect(text()).toBe('dolo A1 10, dolo A2 5, crocin C1 3, zincovit Z1 4, zincovit Z2 1');
    expect(faults()).toEqual([expect.stringMatching(/^quantity: Changed to “6”/)]);
  });

  test("isn't there twice when a save arrived without an answer, and is what was typed last", async () => {
    const { lines, first, last, text, faults } = open();
    lines.change(first, { batch: 'b1', quantity: '20' });
    lines.remove(last);
    lines.add({ key: 'new', product: 'zincovit', batch: 'Z1', quantity: '4' });
    const lost = new ApiError({ code: 'timeout' });
    await expect(lines.send(() => Promise.reject(lost))).rejects.toBe(lost);
    // 10 is also what the form began with, but 20 was sent in between. Compared with the beginning
    // alone this would look untouched and the server's 20 would win; `sent` shows that 10 was
    // typed last.
    lines.change(first, { quantity: '10' });
    lines.change('new', { batch: 'Z2' });
    lines.follow(linesOf('dolo b1 20, dolo A2 6, zincovit Z1 4'), kind);
    expect(text()).toBe('dolo b1 10, dolo A2 6, zincovit Z2 4');
    expect(faults()).toEqual([]);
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
  // Not even `rate-c`, in the same line, may be drawn again; `lines.field` helps by returning the
  // same object while value and error stay the same.
  expect(drawn.mock.calls).toEqual([['quantity-c']]);
  expect(screen.getByTestId('quantity-c')).toHaveProp('value', '7');

  fireEvent.press(screen.getByText('Remove a'));
  // Positions are counted anew after a removal, while the message keeps the position that the line
  // had when it was removed.
  screen.getByText('1: b');
  screen.getByText('Line 1 (a) removed');
  fireEvent.press(screen.getByText('Undo'));
  screen.getByText('2: b');

  // The drawn line calls `focus` on this object, so the spy sees the request even though the field
  // has yet to appear.
  const goTo = jest.spyOn(lines, 'focus');
  act(() => lines.fold('b', true));
  expect(screen.queryByTestId('quantity-b')).toBeNull();
  act(() => {
    // By now `a` has 1 and `c` has 7, so only the folded `b` lacks a quantity.
    expect(lines.check(({ quantity }) => (quantity ? {} : { quantity: 'Enter packs.' }))).toBe(false);
    lines.showProblem();
  });
  // `showProblem` first unfolds the line; the focus follows once the field is drawn, hence the
  // wait.
  await waitFor(() => expect(goTo).toHaveBeenLastCalledWith('b', 'quantity'));
  expect(within(screen.getByTestId('quantity-b-message')).getByText('Enter packs.')).toBeOnTheScreen();
});
