/*
 * Renders the ingredient list and form against a fake server whose answers are keyed by method and
 * path. The tests follow the inactive filter, an empty search and a refused save, and check how
 * typed aliases are cleaned up.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { t } from '@/i18n/translate';
import { cashierWith, fakeServer, refusal } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { aliasesText, parseAliases, type Ingredient } from './ingredient';
import { IngredientFormScreen } from './IngredientFormScreen';
import { IngredientsScreen } from './IngredientsScreen';

const LIST = '/api/v1/catalog/ingredients';

/**
 * The id is the name in small letters, which is why the PUT path below ends in "ranitidine".
 */
const ingredient = (name: string, change: Partial<Ingredient> = {}): Ingredient => ({
  id: name.toLowerCase(),
  version: 2,
  name,
  aliases: [],
  isActive: true,
  ...change,
});

const PARACETAMOL = ingredient('Paracetamol', { aliases: ['PCM'] });
const RANITIDINE = ingredient('Ranitidine', { isActive: false });

const manager = cashierWith('catalog.substitutes.manage');

it('shows those out of use by themselves, and finds nothing with a way back', async () => {
  // The total defaults to the number of items; passing 70 imitates a list with more than was
  // loaded.
  const page = (items: Ingredient[], totalCount = items.length) => ({ items, page: 1, totalCount });
  const server = fakeServer({
    [`GET ${LIST}?pageSize=50`]: () => page([PARACETAMOL]),
    [`GET ${LIST}?pageSize=50&includeInactive=true`]: () => page([RANITIDINE, PARACETAMOL], 70),
    [`GET ${LIST}?pageSize=50&includeInactive=true&search=xyz`]: () => page([]),
  });
  await renderInApp(IngredientsScreen, { server });
  expect(await screen.findByText('Also: PCM')).toBeOnTheScreen();
  // Only pharmacists add or change them.
  expect(screen.queryByTestId('ingredient-add')).toBeNull();

  fireEvent.press(screen.getByTestId('ingredients-filter-inactive'));
  expect(await screen.findByText('Ranitidine')).toBeOnTheScreen();
  // The answer held both ingredients, so the active one was left out on the device. It still
  // counts among the 2 looked through.
  expect(screen.queryByText('Paracetamol')).toBeNull();
  expect(screen.getByText('Looked through 2 of 70 ingredients')).toBeOnTheScreen();

  fireEvent.changeText(screen.getByTestId('ingredients-search'), 'xyz');
  fireEvent.press(await screen.findByTestId('ingredients-clear'));
  // Clearing the search keeps the inactive filter, so the same list returns.
  expect(await screen.findByText('Ranitidine')).toBeOnTheScreen();
});

it('says under the name whose spelling it is already', async () => {
  const taken = "'PCM' is already a name or spelling of the ingredient Paracetamol.";
  const server = fakeServer(
    {
      [`PUT ${LIST}/ranitidine`]: () => {
        throw refusal(422, { code: 'ingredient.name_taken', detail: taken, errors: { name: [taken] } });
      },
    },
    manager,
  );
  await renderInApp(IngredientFormScreen, { server, params: { ingredient: RANITIDINE } });
  // Nothing has been changed yet, so there is nothing to save.
  expect(await screen.findByTestId('ingredient-save')).toBeDisabled();
  // The second "pcm" repeats the first, and the last comma leaves an empty part; both are dropped
  // from the body sent.
  fireEvent.changeText(screen.getByTestId('ingredient-aliases'), 'PCM, pcm\n Zantac ,');
  await act(async () => void fireEvent.press(screen.getByTestId('ingredient-save')));
  // The version and isActive come unchanged from the ingredient in the params.
  expect(server.sent('PUT')[0]?.body).toEqual({
    name: 'Ranitidine',
    aliases: ['PCM', 'Zantac'],
    isActive: false,
    version: 2,
  });
  // The refusal carries the sentence twice, as detail and as a field error, but it may appear only
  // under the name.
  expect(screen.getAllByText(taken)).toHaveLength(1);
  expect(screen.getByTestId('ingredient-name-message')).toHaveTextContent(taken);
});

it('keeps other names once, as they were written first', () => {
  const aliases = parseAliases('PCM, pcm,\r\n Acetaminophen,');
  expect(aliases).toEqual(['PCM', 'Acetaminophen']);
  expect(aliasesText(t, { aliases })).toBe('Also: PCM, Acetaminophen');
  expect(aliasesText(t, { aliases: parseAliases(null) })).toBeNull();
});
