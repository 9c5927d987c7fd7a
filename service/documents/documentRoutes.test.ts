/*
 * Drives the document routes of a pharmacy opened for each test and checks what they answer. `add`
 * posts `NEW` with some fields changed, `edit` sends back what an earlier answer held, and
 * `passagesOf` reads the passages that were cut from the text. The search test counts on the
 * documents that the pharmacy starts with, so a change to those shifts its numbers.
 */
import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

const FRIDGE = `# Fridge
Keep insulin between 2 °C and 8 °C. Read the thermometer at 9:00 and 21:00.

# Power cut
Move insulin to the cold box within 30 minutes.`;

/**
 * The first test expects this title back without its blanks, and the blank `sourceName` as null.
 */
const NEW = {
  title: ' Insulin ',
  kind: 'Sop',
  branchId: null,
  sourceName: ' ',
  format: 'Markdown',
  content: FRIDGE,
};

const add = (changes: object = {}) =>
  pharmacy.ask('POST', '/documents', { as: 'owner', body: { ...NEW, ...changes } });

/**
 * Takes an answer of the service, so `version` is the one which that answer showed. Format and
 * content are sent only when `changes` holds them.
 */
const edit = ({ id, ...document }: { id: string }, changes: object) => {
  const { title, kind, branchId, sourceName, isActive, version } = document as Record<string, unknown>;
  const body = { title, kind, branchId, sourceName, isActive, version, ...changes };
  return pharmacy.ask('PUT', `/documents/${id}`, { as: 'owner', body });
};

const passagesOf = async (id: string) =>
  (await pharmacy.ask('GET', `/documents/${id}/chunks`, { as: 'owner' })).body as Record<string, unknown>[];

it('makes new passages and a new revision only of new text', async () => {
  const { body: added } = await add();
  // All of `FRIDGE` counts, with headings and line breaks: 9 + 76 + 1 + 12 + 47 = 145.
  expect(added).toMatchObject({
    title: 'Insulin',
    sourceName: null,
    revision: 1,
    chunkCount: 2,
    characterCount: 145,
    uploadedByName: 'Vasudha Nagarkar',
  });
  const first = await passagesOf(added.id);
  expect(first.map(({ ordinal, headingPath }) => [ordinal, headingPath])).toEqual([
    [0, 'Fridge'],
    [1, 'Power cut'],
  ]);

  // No content is sent here, so the passages stay equal and only `version` rises.
  const { body: renamed } = await edit(added, { title: 'Cold chain', branchId: 'kothrud' });
  expect(renamed).toMatchObject({ title: 'Cold chain', branchName: 'Kothrud', revision: 1, version: 2 });
  expect(await passagesOf(added.id)).toEqual(first);

  // The only "30" stands under "Power cut", so it is the second passage that changes.
  const content = FRIDGE.replace('30', '20');
  const { body: rewritten } = await edit(renamed, { format: 'Markdown', content });
  expect(rewritten).toMatchObject({ revision: 2, content });
  const [, powerCut] = await passagesOf(added.id);
  expect(powerCut?.text).toBe('Move insulin to the cold box within 20 minutes.');

  // `renamed` still carries version 2, but the rewriting has stored a later one.
  expect((await edit(renamed, { title: 'Mine' })).body.code).toBe('concurrency_conflict');
});

// Each case spoils one field of `NEW`, and the errors must name just that field. Headings and a
// rule with no text under them count as no content. The 1001 short sections have only 6006
// characters, so it is their number that is refused and not their length.
it.each<[code: string, field: string, changes: object]>([
  ['document.title_required', 'title', { title: ' ' }],
  ['document.title_too_long', 'title', { title: 'x'.repeat(201) }],
  ['document.kind_invalid', 'kind', { kind: 'Memo' }],
  ['document.format_invalid', 'format', { format: 'PDF' }],
  ['document.content_required', 'content', { content: '\n \n' }],
  ['document.content_required', 'content', { content: '# Fridge\n\n---\n\n## Power cut' }],
  ['document.content_too_long', 'content', { content: 'x'.repeat(200_001) }],
  ['document.too_many_passages', 'content', { content: '# A\nb\n'.repeat(1001) }],
  ['branch.not_found', 'branchId', { branchId: 'elsewhere' }],
])('refuses with %s', async (code, field, changes) => {
  const { body } = await add(changes);
  expect([body.code, Object.keys(body.errors)]).toEqual([code, [field]]);
});

it('lets a document of a closed branch be changed', async () => {
  // `edit` sends "camp" again as the branch, so a change must get past the check of the branch
  // too.
  const { body: added } = await add({ branchId: 'camp' });
  expect((await edit(added, { isActive: false })).body).toMatchObject({
    isActive: false,
    branchName: 'Camp',
  });
});

it('is kept by who may do so in the whole business', async () => {
  for (const as of ['manager', 'operator']) {
    expect((await pharmacy.ask('GET', '/documents', { as })).body.code).toBe('auth.permission_denied');
  }
});

it('finds passages that hold all words, where their document applies and is searched', async () => {
  // Gives the number of documents searched, then the heading of each passage found: `[2]` means
  // that two were searched in vain.
  const find = async (branch: string, text: string) => {
    const path = `/documents/search?branchId=${branch}&q=${encodeURIComponent(text)}&limit=5`;
    const { body } = await pharmacy.ask('GET', path, { as: 'owner' });
    return [
      body.documentsSearched,
      ...body.passages.map((found: { headingPath: string }) => found.headingPath),
    ];
  };
  // "READING" is put in small letters and cut to "read", with which some word of the passage must
  // begin.
  expect(await find('kothrud', 'thermometer READING')).toEqual([2, 'Cold chain › Fridge']);
  expect(await find('kothrud', 'cash counting')).toEqual([2, null]);
  expect(await find('baner', 'cash counting')).toEqual([1]);
  expect(await find('kothrud', 'festival')).toEqual([2]);
  // Few people type the dot of "फ़्रिज".
  await add({ title: 'इंसुलिन', content: '# फ़्रिज\nइंसुलिन यहाँ रखें।' });
  // The added document has no branch, so it is searched here as well and the count rises from 2 to
  // 3.
  expect(await find('kothrud', 'फ्रिज')).toEqual([3, 'फ़्रिज']);
  expect(
    (await pharmacy.ask('GET', '/documents/search?branchId=kothrud&q=', { as: 'owner' })).body.code,
  ).toBe('document.query_invalid');
});
