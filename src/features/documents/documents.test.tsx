/*
 * Runs the document screens against a fake server and checks what they send as well as what they
 * show. The cases cover the lock for users without an organisation-wide right, an edit that meets
 * a colleague's change, and adding a document when answers fail. Server answers are functions, so
 * a test can change them between requests.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';

import { navigationRef } from '@/navigation/openScreen';
import { CASHIER, cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import type { Document } from './document';
import { DocumentScreen } from './DocumentDetail';
import { DocumentFormScreen } from './DocumentFormScreen';
import { DocumentsScreen } from './DocumentsScreen';

/**
 * The right has to be organisation-wide, as canManageDocuments asks canOrgWide.
 */
const OWNER = { ...CASHIER, orgWidePermissions: ['ai.documents.manage'] };

/**
 * Inactive and tied to one branch, so a save that reset either of them to the defaults of a new
 * document would show up in the request body.
 */
const DOCUMENT: Document = {
  id: 'd1',
  version: 3,
  title: 'Cold chain',
  kind: 'Sop',
  format: 'Text',
  branchId: 'closed',
  branchName: 'Camp',
  sourceName: null,
  revision: 2,
  characterCount: 4,
  chunkCount: 1,
  isActive: false,
  uploadedAt: '2026-03-01T09:00:00Z',
  uploadedByName: null,
  content: 'Cold',
};

/**
 * Narrowed to document paths, so other requests of the app don't disturb the counts.
 */
const sent = (server: ReturnType<typeof fakeServer>, method: string) =>
  server.requests.filter((request) => request.method === method && request.path.includes('/documents'));

/**
 * Without an id the form starts blank. Waiting for the title field makes sure that the form is
 * there before a test types into it.
 */
async function openForm(answers: Answers, id?: string) {
  const server = fakeServer(answers, OWNER);
  await renderInApp(DocumentFormScreen, { server, params: { id }, routes: ['DocumentDetail'] });
  await screen.findByTestId('document-title');
  return server;
}

// This user holds the right through cashierWith, not organisation-wide as OWNER does, and must see
// the lock without a single document request.
it.each([
  ['documents-screen', DocumentsScreen],
  ['document-detail', DocumentScreen],
  ['document-form', DocumentFormScreen],
])('asks for nothing behind the lock of %s', async (testID, Screen) => {
  const server = fakeServer({}, cashierWith('ai.documents.manage'));
  await renderInApp(Screen, { server, params: { id: 'd1' } });
  expect(await screen.findByTestId(testID)).toHaveTextContent(/Documents aren't available to you/);
  expect(sent(server, 'GET')).toEqual([]);
});

it('sends a new title alone, with what a colleague has saved meanwhile, and keeps it when it is refused', async () => {
  // The GET handler reads this variable at each call, so assigning to it later changes what the
  // next load brings.
  let stored = DOCUMENT;
  const server = await openForm(
    {
      'GET /api/v1/documents/d1': () => stored,
      'PUT /api/v1/documents/d1': () => {
        throw refusal(409, { code: 'concurrency_conflict', detail: 'Someone else changed this.' });
      },
    },
    'd1',
  );
  expect(screen.getByTestId('document-branch')).toHaveTextContent(/Camp/);
  fireEvent.changeText(screen.getByTestId('document-title'), ' Insulin ');
  // Stands for the colleague's save: a higher version, another text and the document searched
  // again. Leaving the form and coming back triggers the second load.
  stored = { ...DOCUMENT, version: 4, content: 'Colder', isActive: true };
  act(() => navigationRef.navigate('DocumentDetail', { id: 'd1' }));
  act(() => navigationRef.goBack());
  await waitFor(() => expect(sent(server, 'GET')).toHaveLength(2));

  fireEvent.press(screen.getByTestId('document-save'));
  expect(await screen.findByTestId('document-form-error')).toHaveTextContent(/What you typed is kept/);
  // The title is the typed one, trimmed, while version 4 and isActive come from the second load.
  // Format and content are absent because the user didn't touch the text; sending them would put
  // the old "Cold" over "Colder".
  expect(sent(server, 'PUT').map(({ body }) => body)).toEqual([
    { title: 'Insulin', kind: 'Sop', branchId: 'closed', sourceName: null, isActive: true, version: 4 },
  ]);
  // The spaces are still in the field: trimming applies to what is sent, not to what was typed.
  expect(screen.getByTestId('document-title').props.value).toBe(' Insulin ');
});

it('adds a document once, also when the first answer is lost', async () => {
  // Used up one per POST: a server failure, a refusal because the key was already used, then
  // success.
  const answers = [refusal(503), refusal(409, { code: 'idempotency.key_reused' }), { ...DOCUMENT, id: 'd2' }];
  const server = await openForm({
    'POST /api/v1/documents': () => {
      const answer = answers.shift();
      // Refusals are Response objects and have to be thrown; the plain document is returned as the
      // answer.
      if (answer instanceof Response) throw answer;
      return answer;
    },
  });
  const save = () => fireEvent.press(screen.getByTestId('document-save'));
  fireEvent.changeText(screen.getByTestId('document-title'), 'Cash');
  // A text of nothing but white space counts as missing, so this save must not reach the server.
  fireEvent.changeText(screen.getByTestId('document-content'), ' \n ');
  save();
  expect(sent(server, 'POST')).toEqual([]);

  fireEvent.changeText(screen.getByTestId('document-content'), '\nCount it.\n');
  save();
  await screen.findByTestId('document-form-error');
  save();
  expect(await screen.findByText(/may already be added/)).toBeOnTheScreen();
  save();
  expect(await screen.findByText('DocumentDetail')).toBeOnTheScreen();
  // The retry after the 503 repeats the key, so the server can recognise a document that it had
  // already stored. Once the key is refused as used and the user has been told, a further save
  // goes out under a new key.
  const [first, again, last] = sent(server, 'POST').map(({ headers }) => headers['Idempotency-Key']);
  expect(again).toBe(first);
  expect(last).not.toBe(first);
  // The title would be trimmed, but the text keeps its line breaks at both ends.
  expect(sent(server, 'POST')[0]?.body).toEqual({
    title: 'Cash',
    kind: 'Sop',
    branchId: null,
    sourceName: null,
    format: 'Text',
    content: '\nCount it.\n',
  });
});
