/*
 * Tests compositions, substitution groups and ingredients through requests to a test pharmacy,
 * from what a pharmacist confirms or approves to what is then offered for a product. Each test
 * opens a pharmacy of its own, and the helpers ask as a pharmacist of one branch unless told
 * otherwise. Some tests change `pharmacy.state` directly to set up a product, then go on with
 * requests. Most follow a sequence, in which a version from one answer is sent with the next
 * request.
 */
import type { SubstituteLookup } from '@/features/substitutes/candidates/substitute';
import type { Composition } from '@/features/substitutes/compositions/composition';
import type { SubstitutionGroup } from '@/features/substitutes/groups/substitutionGroup';

import type { Product } from '../catalog/product';
import { SHOWCASE } from '../demo/showcase';
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
// Returns what `close` returns, so that Jest can wait for it.
afterEach(() => pharmacy.close());

const ask = (method: 'GET' | 'POST' | 'PUT' | 'DELETE', path: string, body?: object, as = 'pharmacist') =>
  pharmacy.ask(method, `/catalog/${path}`, { as, branch: 'kothrud', body });

/**
 * Looks the name up at every call, so a product renamed in the state is found by its new name
 * only.
 */
const idOf = (name: string) => pharmacy.state.products.where({ name })[0]?.id ?? '';

async function offeredFor(name: string): Promise<SubstituteLookup> {
  return (await ask('GET', `products/${idOf(name)}/substitutes?branchId=kothrud`)).body;
}

/**
 * Sends a valid composition of Loratadine 10 mg; `change` comes last and so replaces whole fields.
 * No version is sent unless `change` has one.
 */
const confirm = (name: string, change: object = {}) =>
  ask('PUT', `products/${idOf(name)}/composition`, {
    releaseType: 'Immediate',
    ingredients: [{ ingredientId: 'loratadine', strength: 10, unit: 'Mg', per: null, perQuantity: null }],
    ...change,
  });

describe('a composition', () => {
  it('makes products replace one another once a pharmacist has confirmed it', async () => {
    const path = `products/${idOf(SHOWCASE.soldOut)}/composition`;
    // Nothing is confirmed for this product yet, so there is nothing to compare.
    expect((await offeredFor(SHOWCASE.soldOut)).candidates).toEqual([]);
    // The draft is complete because the one part has a strength and its name is known. The release
    // type is null since neither label nor name has a mark such as SR.
    expect((await ask('GET', `${path}/proposal`)).body).toMatchObject({
      sourceText: 'Loratadine 10 mg',
      complete: true,
      releaseType: null,
      ingredients: [{ ingredientId: 'loratadine', strength: 10, unit: 'Mg', match: 'Name', problem: null }],
    });

    // A gram is a thousand milligrams.
    const inGrams = { ingredientId: 'loratadine', strength: 0.01, unit: 'G', per: null, perQuantity: null };
    // 0.01 G is 10 Mg, so the product has to match those confirmed in milligrams.
    const { body: confirmed } = await confirm(SHOWCASE.soldOut, { ingredients: [inGrams] });
    expect(confirmed).toMatchObject({ matchable: true, confirmedByName: 'Gauri Deshmukh' });
    const { candidates, compositionStatus } = await offeredFor(SHOWCASE.soldOut);
    expect(compositionStatus).toBe('Matched');
    // Keeps the loop below from passing on an empty list.
    expect(candidates?.length).toBeGreaterThan(0);
    for (const { name, sources } of candidates ?? []) {
      expect(name).toMatch(/^Loratadine 10 mg Tablets \(/);
      // No group is involved, so the composition is the one reason for the offer.
      expect(sources).toEqual(['ExactComposition']);
    }

    // Taking the confirmation back ends the offers at once, and the composition is then not found.
    await ask('DELETE', path);
    expect((await offeredFor(SHOWCASE.soldOut)).candidates).toEqual([]);
    expect((await ask('GET', path)).body.code).toBe('composition.not_found');
  });

  // A sustained release can be compared but finds no equal here, so its status stays "Matched".
  // "Other" can't be compared at all, which gives "NotMatchable".
  it.each([
    ['another release type', { releaseType: 'Sustained' }, 'Matched'],
    ['a release type that is never compared', { releaseType: 'Other' }, 'NotMatchable'],
  ])('with %s matches nothing', async (_case, change, status) => {
    await confirm(SHOWCASE.soldOut, change);
    expect(await offeredFor(SHOWCASE.soldOut)).toMatchObject({ candidates: [], compositionStatus: status });
  });

  // The second column is applied before the confirmation and the third after it. With a label,
  // only the numbers in the name count; without one the whole name does, hence the null label in
  // the last case.
  it.each<[string, Partial<Product>, Partial<Product>]>([
    ['the label says something else', {}, { composition: 'Cetirizine 5 mg' }],
    ['its name has another strength', {}, { name: 'Cetirizine 5 mg Tablets' }],
    ['it has no label, and another name', { composition: null }, { name: 'Levocetirizine Tablets' }],
  ])('is not compared any more when %s', async (_case, confirmed, change) => {
    const id = idOf(SHOWCASE.short);
    const path = `products/${id}/composition`;
    pharmacy.state.products.change(id, confirmed);
    // Sends back what was just read, version included, so the confirmation belongs to the product
    // as it is now.
    await ask('PUT', path, (await ask('GET', path)).body);
    // Shows that there were offers, so the empty list further down comes from the change.
    expect((await ask('GET', `products/${id}/substitutes?branchId=kothrud`)).body.candidates).not.toEqual([]);
    pharmacy.state.products.change(id, change);
    expect((await ask('GET', `products/${id}/substitutes?branchId=kothrud`)).body.candidates).toEqual([]);
    const { body } = await ask('GET', path);
    // Only a changed label sets this flag. A changed name leaves it false, yet the composition
    // can't be matched in either case.
    const sourceTextChanged = 'composition' in change;
    expect(body).toMatchObject({ sourceTextChanged, matchable: false } satisfies Partial<Composition>);
  });

  it('makes a prescription medicine of what turns out to contain a controlled substance', async () => {
    const { products } = pharmacy.state;
    const id = idOf(SHOWCASE.soldOut);
    // With no generic name and no label, the confirmed ingredient is what tells of the controlled
    // substance.
    products.change(id, { name: 'Nirvaq', genericName: null, composition: null });
    const alprazolam = {
      ingredientId: 'alprazolam',
      strength: 0.25,
      unit: 'Mg',
      per: null,
      perQuantity: null,
    };
    await confirm('Nirvaq', { ingredients: [alprazolam] });
    // Confirming raises the schedule and asks for a prescription, but doesn't write a label:
    // `composition` stays null.
    expect(products.get(id)).toMatchObject({
      schedule: 'ScheduleH1',
      requiresPrescription: true,
      composition: null,
    });
  });

  it('is confirmed by one pharmacist at a time', async () => {
    const { body: first } = await confirm(SHOWCASE.soldOut);
    // A composition exists by now, so a request without its version is refused.
    expect((await confirm(SHOWCASE.soldOut)).body.code).toBe('concurrency_conflict');
    expect((await confirm(SHOWCASE.soldOut, { version: first.version })).status).toBe(200);
    // The save before this one used up `first.version`, so the same number is now out of date.
    const late = { version: first.version, releaseType: 'Sustained' };
    expect((await confirm(SHOWCASE.soldOut, late)).body.code).toBe('concurrency_conflict');
  });

  // Each case spoils one otherwise valid line: a strength that is too fine, an ingredient out of
  // use, a percentage given per 5 ml, and a `per` without its quantity.
  it.each([
    [{ strength: 0.00015 }, 'validation_failed'],
    [{ ingredientId: 'ranitidine' }, 'composition.ingredient_inactive'],
    [{ unit: 'Percent', per: 'Ml', perQuantity: 5 }, 'composition.percent_invalid'],
    [{ per: 'Ml' }, 'composition.per_invalid'],
  ])('with %j is refused', async (change, code) => {
    const line = { ingredientId: 'loratadine', strength: 10, unit: 'Mg', per: null, perQuantity: null };
    const { body } = await confirm(SHOWCASE.soldOut, { ingredients: [{ ...line, ...change }] });
    expect(body.code).toBe(code);
  });
});

describe('a group', () => {
  const CETIRIZINE = SHOWCASE.short;
  const FEXOFENADINE = SHOWCASE.belowMrp;
  // The ids are looked up when a test calls this, after its pharmacy has been opened.
  const group = (...names: string[]) => ({ name: 'Allergy', notes: null, productIds: names.map(idOf) });
  // Looks in one direction only: whether the second product is offered for the first.
  const isOffered = async () =>
    (await offeredFor(CETIRIZINE)).candidates?.some(({ name }) => name === FEXOFENADINE) ?? false;

  it('is offered from its approval until its members change', async () => {
    const { body: added } = await ask('POST', 'substitution-groups', group(CETIRIZINE, FEXOFENADINE));
    expect(added).toMatchObject({ status: 'Pending', warnings: ['CompositionsDiffer'] });
    const path = `substitution-groups/${added.id}`;
    // Sends the whole form again, with the version of the group passed in; `change` comes last and
    // wins.
    const save = (change: object, { version }: SubstitutionGroup) =>
      ask('PUT', path, { ...group(CETIRIZINE, FEXOFENADINE), isActive: true, version, ...change });
    // A pending group offers nothing.
    expect(await isOffered()).toBe(false);

    const { body: approved } = await ask('POST', `${path}/approve`, { version: added.version });
    expect(approved).toMatchObject({ status: 'Approved', approvedByName: 'Gauri Deshmukh' });
    expect(await isOffered()).toBe(true);

    const { body: renamed } = await save({ name: 'Hay fever' }, approved);
    // A new name doesn't touch which products replace one another, so the approval stays.
    expect(renamed.status).toBe('Approved');
    const { productIds } = group(CETIRIZINE, FEXOFENADINE, SHOWCASE.soldOut);
    const { body: widened } = await save({ productIds }, renamed);
    expect(widened).toMatchObject({ status: 'Pending', approvedAt: null });
    // The third product has no confirmed composition, which adds the second warning.
    expect(widened.warnings).toEqual(['CompositionsDiffer', 'CompositionMissing']);
    expect(await isOffered()).toBe(false);
    // Somebody approves what was on screen before.
    expect((await ask('POST', `${path}/approve`, { version: renamed.version })).body.code).toBe(
      'concurrency_conflict',
    );
  });

  it('is approved anew when one of its products turns out to have another strength', async () => {
    const { body: added } = await ask('POST', 'substitution-groups', group(CETIRIZINE, FEXOFENADINE));
    const path = `substitution-groups/${added.id}`;
    // Reads the group first, so the approval always carries its current version.
    const approve = async () => ask('POST', `${path}/approve`, (await ask('GET', path)).body);
    const product = pharmacy.state.products.get(idOf(CETIRIZINE));
    // The other fields come from the product as first read, but the version is fetched anew, since
    // each rename raises it.
    const rename = (name: string) =>
      ask('PUT', `products/${product?.id}`, {
        product: { ...product, name },
        version: pharmacy.state.products.get(product?.id ?? '')?.version,
      });

    await approve();
    await rename(`${CETIRIZINE} (Mumbai)`);
    // "(Mumbai)" adds no number to the name, so the strength is still the same.
    expect((await ask('GET', path)).body.status).toBe('Approved');
    await rename('Cetirizine 5 mg Tablets');
    expect((await ask('GET', path)).body.status).toBe('Pending');

    // Approved again, so that "Pending" below can come only from the changed composition.
    await approve();
    const { body: confirmed } = await ask('GET', `products/${product?.id}/composition`);
    const [cetirizine] = confirmed.ingredients;
    // Changes nothing but the strength of the first ingredient.
    const ingredients = [{ ...cetirizine, strength: 5 }];
    await ask('PUT', `products/${product?.id}/composition`, { ...confirmed, ingredients });
    expect((await ask('GET', path)).body.status).toBe('Pending');
  });

  it('never offers a less strictly scheduled medicine for a stricter one', async () => {
    const { body } = await ask('POST', 'substitution-groups', group(SHOWCASE.registered, FEXOFENADINE));
    await ask('POST', `substitution-groups/${body.id}/approve`, { version: body.version });
    const forStricter = await offeredFor(SHOWCASE.registered);
    expect(forStricter.candidates?.map(({ name }) => name)).not.toContain(FEXOFENADINE);
    // The product left out is counted, so the reader can be told why it is missing.
    expect(forStricter.excluded?.lessStrictSchedule).toBe(1);
    // The other way round is allowed: the stricter medicine may be offered for the freer one.
    const forFree = await offeredFor(FEXOFENADINE);
    expect(forFree.candidates?.map(({ name }) => name)).toContain(SHOWCASE.registered);
  });

  it('holds 2 to 50 different products, and only pharmacists change it', async () => {
    // Two ids, but the same product twice, so the group really has one member.
    const twice = await ask('POST', 'substitution-groups', group(CETIRIZINE, CETIRIZINE));
    expect(twice.body.errors.productIds).toEqual(['Choose 2 to 50 different products.']);
    const byCashier = await ask('POST', 'substitution-groups', group(CETIRIZINE, FEXOFENADINE), 'cashier');
    expect(byCashier.status).toBe(403);
  });
});

describe('an ingredient', () => {
  it('is found by any of its names, which nobody else can have', async () => {
    // "p cm" isn't part of the name Paracetamol, so it is found by an alias, and the blank doesn't
    // matter. Exactly one item may come back.
    const { body: found } = await ask('GET', 'ingredients?search=p%20cm');
    expect(found.items).toMatchObject([{ name: 'Paracetamol' }]);
    // The clash is with an alias of another ingredient and is found in small letters too.
    const { body } = await ask('POST', 'ingredients', { name: 'Caffeine', aliases: ['acetaminophen'] });
    expect(body.detail).toBe("'acetaminophen' is already a name or spelling of the ingredient Paracetamol.");
  });

  it('stays in confirmed compositions when it goes out of use', async () => {
    const { body: all } = await ask('GET', 'ingredients?search=cetirizine');
    const { id, name, aliases, version } = all.items[0];
    await ask('PUT', `ingredients/${id}`, { name, aliases, isActive: false, version });
    // Going out of use stops new confirmations with the ingredient, not comparisons by those
    // already made.
    expect((await offeredFor(SHOWCASE.short)).candidates).not.toEqual([]);
    const { body: unused } = await ask('GET', 'ingredients?includeInactive=true');
    // Those out of use come first; ranitidine was one already, so there are at least two.
    expect(unused.items.slice(0, 2)).toMatchObject([{ isActive: false }, { isActive: false }]);
  });
});
