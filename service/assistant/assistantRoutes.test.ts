/*
 * Asks the assistant over its route in a test pharmacy and compares the answers with what the
 * screens' own routes report. The cases go through its ways to answer: records, refusal, documents
 * and the list of known questions, and then Hindi. Each test opens a pharmacy of its own, so a
 * role changed in one doesn't reach the next.
 */
import { SUGGESTIONS } from '@/features/assistant/conversation';
import { formatInr } from '@/format/money';

import { openTestPharmacy } from '../testPharmacy';

let pharmacy: Awaited<ReturnType<typeof openTestPharmacy>>;
beforeEach(async () => {
  pharmacy = await openTestPharmacy();
});
afterEach(() => pharmacy.close());

/**
 * Returns the body alone, whether it is an answer or an error, so a test can read `code` from a
 * refused request.
 */
const ask = async (question: string, { as = 'owner', branchId = 'kothrud', language = 'en' } = {}) => {
  const headers = { 'accept-language': language };
  // The branch that is selected in the app doesn't count.
  const sent = { as, branch: 'baner', headers, body: { branchId, question, history: [] } };
  return (await pharmacy.ask('POST', '/assistant/ask', sent)).body;
};

const screen = async (path: string) =>
  (await pharmacy.ask('GET', path, { as: 'owner', branch: 'kothrud' })).body;

it('tells the same figures as the screens', async () => {
  const { sales, payables, lowStock } = await screen('/reports/dashboard');
  // The names follow the order of `SUGGESTIONS`: a suggestion moved or added in between would put
  // answers under the wrong names.
  const [today, top, expiring, low, owed] = await Promise.all(
    SUGGESTIONS.map(({ question }) => ask(question)),
  );
  expect(today).toMatchObject({ asOf: '2026-03-10', sources: ['Sales'] });
  expect(today.answer).toContain(`Kothrud has sold ${formatInr(sales.sales)} today`);

  // The same period, order and limit as the assistant uses for its suggestion; otherwise the best
  // product could differ.
  const [best] = await screen('/reports/top-products?from=2026-03-01&to=2026-03-10&sortBy=value&limit=10');
  expect(top.answer).toContain(`1. ${best.name}: ${formatInr(best.salesValue)}`);
  // One heading and ten products.
  expect(top.answer.split('\n')).toHaveLength(11);
  expect(expiring.answer).toMatch(/^\d+ batch(es)? at Kothrud will expire in the next 60 days:\n• /);
  expect(low.answer).toContain(`${lowStock} product`);
  expect(owed.answer).toContain(formatInr(payables.outstanding));
  expect(owed.answer).toContain(`${formatInr(payables.overdue)} of it is overdue`);
});

it('keeps to the rights of who asks, in the branch that the question is about', async () => {
  const role = pharmacy.state.roles.find(({ systemKey }) => systemKey === 'branch_manager');
  // The manager may now use the assistant and see stock, but not reports. So the sales question is
  // refused in the answer's words, while the cashier is turned away by the route with an error
  // code.
  pharmacy.state.roles.change(role?.id ?? '', { permissions: ['ai.assistant', 'inventory.view'] });
  expect((await ask('Which products are low on stock?', { as: 'manager' })).sources).toEqual(['Low stock']);
  const refused = await ask('How were sales today?', { as: 'manager' });
  expect(refused.answer).toContain("You aren't allowed to see these figures at Kothrud");
  expect((await ask('How were sales today?', { as: 'cashier' })).code).toBe('auth.permission_denied');
});

it('answers other questions word for word from the documents, and names the passages', async () => {
  const { answer, citations } = await ask('What do we do with insulin in a power cut?');
  // `toMatchObject` also compares the length of an array, so exactly one passage must be cited.
  expect(citations).toMatchObject([
    { ref: 'S1', documentTitle: 'Storing cold medicines', headingPath: 'Cold chain › Power cut' },
  ]);
  expect(answer).toBe(`${citations[0].text} [S1]`);
});

// The first two come close to a known question but name another day or a branch; they must not get
// today's figures for Kothrud.
it.each([
  'How were sales yesterday?',
  'How were sales today in Baner?',
  'What is the capital of France?',
  '???',
])('says what it can answer when asked "%s"', async (question) => {
  const { answer, citations, asOf } = await ask(question);
  expect(answer).toContain(`• ${SUGGESTIONS[0]?.question}`);
  // Without figures or passages the reply has neither field.
  expect([citations, asOf]).toEqual([undefined, undefined]);
});

it('speaks the language of the app', async () => {
  // The question stays in English, as the patterns are; only the answer follows the
  // `accept-language` header.
  const { answer, sources } = await ask('which products are low on stock', { language: 'hi' });
  expect(answer).toMatch(/^Kothrud में \d+ प्रोडक्ट दोबारा ऑर्डर करने हैं:\n• .*: \d+ बचे, मिनिमम \d+\n/);
  expect(sources).toEqual(['कम स्टॉक']);
});
