/*
 * Drives the composition editor against a fake server and checks both what is on the screen and
 * what is sent. By default the server has a confirmed composition of three ingredients and a
 * proposal read from the label; a test replaces the answers it cares about. The harder cases
 * concern timing and identity: an answer that is lost, one that comes late, and messages that have
 * to stay with their line when the lines move.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { BEHIND_DIALOGS } from '@/testing/behindDialogs';
import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { Composition, CompositionProposal } from './composition';
import { CompositionEditorScreen } from './CompositionEditorScreen';

/**
 * The start of the product's routes; the checks on sent requests use it as a prefix, so `PUT` with
 * this path finds the one to /composition.
 */
const PATH = '/api/v1/catalog/products/dolo';

const AMOUNT = { unit: 'Mg', per: null, perQuantity: null } as const;

const CONFIRMED: Composition = {
  version: 3,
  releaseType: 'Immediate',
  dosageForm: 'Tablet',
  ingredients: [
    { ...AMOUNT, ingredientId: 'a', ingredientName: 'Aceclofenac', strength: 100, display: null },
    { ...AMOUNT, ingredientId: 'p', ingredientName: 'Paracetamol', strength: 325, display: null },
    { ...AMOUNT, ingredientId: 's', ingredientName: 'Serratiopeptidase', strength: 15, display: null },
  ],
  confirmedAt: '2026-03-05T10:00:00+05:30',
  confirmedByName: 'Asha Nair',
  matchable: true,
  problem: null,
  sourceTextChanged: false,
};

/**
 * A reading that leaves everything open: no release type, no strength and no matching ingredient,
 * so a draft made from it can't be confirmed as it stands.
 */
const PROPOSAL: CompositionProposal = {
  sourceText: 'Aceclo + PCM 425 mg',
  notice: null,
  complete: false,
  releaseType: null,
  ingredients: [
    {
      ...AMOUNT,
      text: 'Aceclo',
      name: 'Aceclo',
      strength: null,
      ingredientId: null,
      ingredientName: null,
      match: 'None',
      problem: 'One strength for several ingredients',
    },
  ],
};

const PRODUCT = { id: 'dolo', name: 'Dolo', composition: 'Aceclo + PCM 425 mg', dosageForm: 'Tablet' };

/**
 * Opens the editor as a user who may manage substitutes and waits until it is there. The answers
 * of a test are spread last, so they replace the defaults for the same route. The server is
 * returned for looking at what was sent.
 */
async function openEditor(answers: Answers = {}, user = cashierWith('catalog.substitutes.manage')) {
  const server = fakeServer(
    {
      [`GET ${PATH}`]: () => PRODUCT,
      [`GET ${PATH}/composition`]: () => CONFIRMED,
      [`GET ${PATH}/composition/proposal`]: () => PROPOSAL,
      [`PUT ${PATH}/composition`]: () => CONFIRMED,
      ...answers,
    },
    user,
  );
  await renderInApp(CompositionEditorScreen, { server, params: { productId: 'dolo' } });
  await screen.findByTestId('composition-editor');
  return server;
}

/**
 * Throws when it is called, so the refusal happens as the answer to the request and not while the
 * test is set up.
 */
const notConfirmed = () => {
  throw refusal(404, { code: 'composition.not_found' });
};

/**
 * Waits for what the press sets off, such as a request and its answer.
 */
const press = (testID: string) => act(async () => void fireEvent.press(screen.getByTestId(testID)));
const type = (testID: string, text: string) => fireEvent.changeText(screen.getByTestId(testID), text);

it('is closed to whoever is no pharmacist, and asks the server nothing', async () => {
  // No permission is passed, which is the only difference from the other tests.
  const server = await openEditor({}, cashierWith());
  expect(screen.getByText('Only a pharmacist can confirm compositions')).toBeOnTheScreen();
  expect(server.sent('GET /api/v1/catalog')).toEqual([]);
});

it('confirms again only what has changed, and sends the version that it began from', async () => {
  const server = await openEditor();
  const confirm = await screen.findByTestId('composition-confirm');
  expect(confirm).toBeDisabled();
  // Going from 100 to 200 and back to 100 disables the button again, so the form compares values
  // and doesn't just note that a field was touched.
  type('composition-line-0-strength', '200');
  expect(confirm).toBeEnabled();
  type('composition-line-0-strength', '100');
  expect(confirm).toBeDisabled();
  type('composition-line-0-strength', '200');
  await press('composition-confirm');
  // The version is the 3 of the loaded composition. All three ingredients are sent, not only the
  // changed one.
  expect(server.sent(`PUT ${PATH}`)[0]?.body).toMatchObject({
    version: 3,
    ingredients: [{ ingredientId: 'a', strength: 200 }, { ingredientId: 'p' }, { ingredientId: 's' }],
  });
});

it("keeps the server's word under the line that it is about, also when another line goes", async () => {
  await openEditor({
    [`PUT ${PATH}/composition`]: () => {
      // The index counts from 0, so the message belongs to the second line.
      const errors = { 'ingredients[1].strength': ['Too precise.'] };
      throw refusal(400, { code: 'validation_failed', errors });
    },
  });
  await screen.findByTestId('composition-confirm');
  // The form lets this strength through; the refusal has to come from the server for its message
  // to be tested.
  type('composition-line-1-strength', '325.00005');
  await press('composition-confirm');
  expect(screen.getByText('Some lines need attention.')).toBeOnTheScreen();
  expect(screen.getByTestId('composition-line-1-strength-message')).toHaveTextContent('Too precise.');
  await press('composition-line-0-remove');
  expect(screen.getByTestId('composition-line-0-strength-message')).toHaveTextContent('Too precise.');
});

it('drafts what it reads from the label, but takes no strength and no ingredient for granted', async () => {
  // With no confirmed composition the editor has only the proposal to begin from.
  const server = await openEditor({ [`GET ${PATH}/composition`]: notConfirmed });
  await screen.findByText('Needs checking');
  expect(screen.getByText('Strength not read')).toBeOnTheScreen();
  await press('composition-proposal-use');
  expect(screen.getByText('Pick or add “Aceclo”')).toBeOnTheScreen();
  // The draft still lacks three things; each is named on the screen, and no request goes out.
  await press('composition-confirm');
  expect(screen.getByText('Choose the release type.')).toBeOnTheScreen();
  expect(screen.getByText('Choose the ingredient.')).toBeOnTheScreen();
  expect(screen.getByText('Enter the strength, e.g. 500.')).toBeOnTheScreen();
  expect(server.sent('PUT')).toEqual([]);
});

it('has each ingredient once when its strength is corrected after a lost answer', async () => {
  // Plays a server that saves but whose answer is lost: the first PUT fills this and then fails,
  // and from then on reading and writing both give what was stored.
  let stored: Composition | undefined;
  const read = { ...PROPOSAL.ingredients[0], match: 'Exact', strength: 425, problem: null };
  // Both ingredients are read with 425, as if the total belonged to each; the second is the one
  // corrected later.
  const ingredients = ['a', 'p'].map((id) => ({ ...read, ingredientId: id, ingredientName: id }));
  const server = await openEditor({
    // Until something is stored, this throws the 404.
    [`GET ${PATH}/composition`]: () => stored ?? notConfirmed(),
    [`GET ${PATH}/composition/proposal`]: () => ({ ...PROPOSAL, releaseType: 'Immediate', ingredients }),
    [`PUT ${PATH}/composition`]({ body }) {
      if (stored) return stored;
      stored = { ...CONFIRMED, ...(body as Composition), version: 1 };
      // Comes after the storing, so the editor sees a failure although the composition now exists
      // as version 1.
      throw refusal(504);
    },
  });
  await screen.findByTestId('composition-proposal-use');
  await press('composition-proposal-use');
  await press('composition-confirm');
  await screen.findByTestId('composition-error');
  // Corrects only the second line, after the failure and before the second attempt.
  await act(async () => type('composition-line-1-strength', '325'));
  await press('composition-confirm');
  // Version 1 shows that the editor took up what the server had stored. The list must match in
  // length too, so the stored lines added to the drafted ones, four in all, would fail here.
  expect(server.sent(`PUT ${PATH}`).at(-1)?.body).toMatchObject({
    version: 1,
    ingredients: [
      { ingredientId: 'a', strength: 425 },
      { ingredientId: 'p', strength: 325 },
    ],
  });
});

it('never puts a new ingredient on another line than the one that it was added for', async () => {
  // Replaced once the POST is sent; calling it then delivers the new ingredient at a moment the
  // test chooses.
  let answer: (ingredient: object) => void = () => undefined;
  await openEditor({
    'GET /api/v1/catalog/ingredients': () => ({ items: [], page: 1, totalCount: 0 }),
    'POST /api/v1/catalog/ingredients': () => new Promise((resolve) => (answer = resolve)),
  });
  await screen.findByTestId('composition-confirm');
  await press('composition-line-0-ingredient');
  await screen.findByTestId('ingredient-picker-create');
  await press('ingredient-picker-create');
  await act(async () => void fireEvent.press(screen.getByLabelText('Close')));
  await press('composition-line-1-ingredient');
  await act(async () => answer({ id: 'new', name: 'Aceclofenac Sodium', aliases: [], isActive: true }));
  // The picker is still open, so the options are needed to search the lines behind it as well;
  // without them the name could be there unseen.
  expect(screen.queryByText('Aceclofenac Sodium', BEHIND_DIALOGS)).toBeNull();
  expect(screen.getByTestId('composition-line-1-ingredient', BEHIND_DIALOGS)).toHaveTextContent(
    /Paracetamol/,
  );
});
