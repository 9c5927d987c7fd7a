/*
 * Speaks to the whole sheet as a cashier would, and checks its lines and what `onAdd` receives. A
 * transcript is split into medicines, each is searched for in the fake catalogue, and the full
 * product is fetched once one is settled on; only then can its line go on the bill. Most answers
 * come by themselves, but some tests hold a promise back to choose the order of arrival.
 * `openSheet` has to come first, since it waits until the sheet is listening.
 */
import { act, fireEvent, screen, waitFor, within } from '@testing-library/react-native';

import { memoryVoicePreferences } from '@/devices/voice/voicePreferences';
import type { Product } from '@/features/catalog/products/product';
import { fakeRecognizer } from '@/testing/fakeRecognizer';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { pageOf, summaryOf, testProduct } from '@/testing/products';
import { renderInApp } from '@/testing/renderInApp';

import { VoiceOrderSheet } from './VoiceOrderSheet';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const crocin = testProduct({ id: 'crocin', name: 'Crocin 500' });
const crocinSyrup = testProduct({ id: 'crocin-syrup', name: 'Crocin Syrup', baseUnit: 'Bottle' });
const azee = testProduct({
  id: 'azee',
  name: 'Azee 500',
  schedule: 'ScheduleH1',
  requiresPrescription: true,
});
/**
 * Not scheduled, yet in need of a pharmacist: the schedule alone doesn't decide it.
 */
const dextro = testProduct({
  id: 'dextro',
  name: 'Dextro Syrup',
  baseUnit: 'Bottle',
  pharmacistConfirmationRequired: true,
});
const noCode = testProduct({ id: 'cotton', name: 'Cotton roll', incomplete: true });
const ALL = [dolo, crocin, crocinSyrup, azee, dextro, noCode];

/**
 * The async `act` lets the promises that a tap sets off move on before the next line of the test
 * looks at the screen.
 */
const press = (target: Parameters<typeof fireEvent.press>[0]) =>
  act(async () => void fireEvent.press(target));
const inLine = (index: number) => within(screen.getByTestId(`voice-line-${index}`));
const tick = (index: number) => screen.getByTestId(`voice-line-${index}-include`);

/** A cashier who speaks to the sheet. The catalogue finds what begins with the first word that was said. */
async function openSheet({
  answers = {},
  canConfirm = false,
}: { answers?: Answers; canConfirm?: boolean } = {}) {
  const recognizer = fakeRecognizer();
  const onAdd = jest.fn();
  // The answers of a test are spread last, so that one with the same key replaces the default.
  const server = fakeServer({
    'GET /api/v1/catalog/products': ({ path }) => {
      // For "dolo 650" the word is "dolo". "crocin" therefore finds both the tablets and the
      // syrup, which makes it ambiguous.
      const [word = ''] = (new URLSearchParams(path.split('?')[1]).get('search') ?? '').split(' ');
      return pageOf(ALL.filter(({ name }) => name.toLowerCase().startsWith(word)).map(summaryOf));
    },
    ...Object.fromEntries(
      ALL.map((product) => [`GET /api/v1/catalog/products/${product.id}`, () => product]),
    ),
    ...answers,
  });
  const sheet = { onDismiss: jest.fn(), onAdd, canConfirmScheduled: canConfirm };
  await renderInApp(<VoiceOrderSheet visible {...sheet} />, {
    server,
    devices: { voiceRecognizer: recognizer, voicePreferences: memoryVoicePreferences() },
  });
  // The sheet starts to listen by itself when it opens, without a tap.
  await waitFor(() => expect(recognizer.start).toHaveBeenCalled());
  // Several transcripts are different readings of one utterance, not sentences said one after
  // another.
  const say = (...transcripts: string[]) =>
    recognizer.hear({ type: 'final', results: transcripts.map((transcript) => ({ transcript })) });
  return { say, onAdd, server };
}

test('what was said clearly is ticked, and goes on the bill with one tap', async () => {
  const { say, onAdd, server } = await openSheet();
  await say('dolo 650 do patta aur cotton roll ek');
  expect(await screen.findByText('Said: “dolo 650 do patta” · 2 strips')).toBeOnTheScreen();
  // One search for each medicine that was named: "aur" parts the sentence in two.
  expect(server.sent('GET /api/v1/catalog/products?pageSize=5&search=')).toHaveLength(2);
  await waitFor(() => expect(tick(0)).toBeChecked());

  // It cannot be billed without its HSN code.
  expect(tick(1)).toBeDisabled();
  // Only ticked lines are counted, so the cotton roll is left out.
  await press(screen.getByRole('button', { name: 'Add 1 line' }));
  expect(onAdd.mock.calls).toEqual([
    [[{ product: dolo, mode: 'pack', packId: 'dolo-strip', quantity: '2' }]],
  ]);
});

test('the cashier chooses among several products; the last choice counts, whatever arrives last', async () => {
  // Keeps the `resolve` of each product request by product id, so that the test can let them
  // arrive in any order.
  const arrivals: Record<string, (product: Product) => void> = {};
  const late = ({ id }: Product) => ({
    [`GET /api/v1/catalog/products/${id}`]: () => new Promise((resolve) => (arrivals[id] = resolve)),
  });
  const { say } = await openSheet({ answers: { ...late(crocin), ...late(crocinSyrup) } });
  await say('crocin');
  expect(await screen.findByText('Which one did you mean?')).toBeOnTheScreen();
  await press(screen.getByTestId('voice-line-0-choice-crocin'));
  await press(screen.getByRole('button', { name: 'Change Crocin 500' }));
  await press(screen.getByTestId('voice-line-0-choice-crocin-syrup'));
  // The syrup, chosen last, arrives first. The tablets that follow belong to a choice already
  // given up and must not replace it.
  await act(async () => arrivals['crocin-syrup']?.(crocinSyrup));
  await act(async () => arrivals.crocin?.(crocin));
  expect(screen.getByTestId('voice-line-0-product')).toHaveTextContent('Crocin Syrup');
  expect(screen.getByText('Quantity not heard: check it before adding.')).toBeOnTheScreen();
  // A product chosen by hand is ticked even though its quantity of 1 is only assumed.
  expect(tick(0)).toBeChecked();
});

test.each([
  ['azee 500 ek patta', 'Schedule H1', false, 'Only a pharmacist can add this line from voice.'],
  ['azee 500 ek patta', 'Schedule H1', true, 'Tick the line to confirm it as the pharmacist.'],
  ['dextro syrup ek', 'Not scheduled', false, 'Only a pharmacist can add this line from voice.'],
])('"%s" (%s) waits for a pharmacist (here: %p)', async (said, schedule, canConfirm, note) => {
  const { say, onAdd } = await openSheet({ canConfirm });
  await say(said);
  expect(await screen.findByText(`Pharmacist must confirm (${schedule}). ${note}`)).toBeOnTheScreen();
  // Unlike other clear matches, this line isn't ticked by itself, not even for a pharmacist.
  await waitFor(() => expect(tick(0)).not.toBeChecked());
  // For a pharmacist this tap is the confirmation. For anybody else it does nothing, so the tap on
  // the add button that follows adds nothing either.
  await press(tick(0));
  const add = screen.getByTestId('voice-order-add');
  await press(add);
  expect(onAdd).toHaveBeenCalledTimes(canConfirm ? 1 : 0);
});

test('a number behind the name is the strength where the catalogue has it, and nobody has said how many', async () => {
  const thyro = testProduct({ id: 'thyro', name: 'Levothyroxine 25 mcg' });
  const { say } = await openSheet({
    answers: {
      'GET /api/v1/catalog/products': ({ path }) =>
        pageOf(/thyroxine(%2025)?$/.test(path) ? [summaryOf(thyro)] : []),
      'GET /api/v1/catalog/products/thyro': () => thyro,
    },
  });
  await say('thyroxine 25 tablet, 25 thyroxine tablet, thyroxine 12 tablet');
  const lines = [0, 1, 2];
  for (const line of lines) await press(await screen.findByTestId(`voice-line-${line}-choice-thyro`));
  const quantities = lines.map((line) => screen.getByTestId(`voice-line-${line}-quantity`).props.value);
  expect(quantities).toEqual(['1', '25', '12']);
  expect(inLine(0).getByText('Quantity not heard: check it before adding.')).toBeOnTheScreen();
});

test('new words take the place of old ones, whose answers come to nothing', async () => {
  // Does nothing until the search for "crocin" is under way and puts its own `resolve` here.
  let arrive: (page: object) => void = () => {};
  const { say } = await openSheet({
    answers: {
      'GET /api/v1/catalog/products?pageSize=5&search=crocin': () =>
        new Promise((resolve) => (arrive = resolve)),
    },
  });
  await say('crocin', 'dolo 650');
  expect(inLine(0).getByText('Searching…')).toBeOnTheScreen();
  // The second reading is offered as a button; tapping it starts the order afresh from those
  // words.
  await press(screen.getByRole('button', { name: 'dolo 650' }));
  // The search for the first reading ends only now, when its line is gone, and must leave no trace
  // on the screen.
  await act(async () => arrive(pageOf([crocin, crocinSyrup].map(summaryOf))));
  expect(screen.getByTestId('voice-order-heard')).toHaveTextContent('“dolo 650”');
  expect(screen.getByTestId('voice-line-0-product')).toHaveTextContent('Dolo 650');
  expect(screen.queryByText(/Crocin/)).toBeNull();
});

test('each line tells why it has no product, and the others go on', async () => {
  const { say } = await openSheet({
    answers: {
      'GET /api/v1/catalog/products?pageSize=5&search=dolo%20650': () => {
        // Only this one search fails. "xyz" gets an empty page and "crocin 500" its product, so
        // the three lines end in three different ways.
        throw refusal(500, { detail: 'The catalog is busy.' });
      },
    },
  });
  await say('dolo 650 and xyz and 2 strips and crocin 500 2 strips');
  expect(await screen.findByText("Couldn't search the catalog: The catalog is busy.")).toBeOnTheScreen();
  expect(screen.getByText('Nothing in your catalog matches “xyz”. It is not added.')).toBeOnTheScreen();
  // The one line is Crocin 500: its full name was said, so it needs no choice although the syrup
  // is found as well.
  await waitFor(() => expect(screen.getByText('Add 1 line')).toBeOnTheScreen());
});
