/*
 * Checks the conversation helpers directly and the assistant screen against a fake server. The
 * screen tests go through `open`, which renders the screen for a cashier and gives access to the
 * questions that were sent. Their handlers read variables of the test, so changing one midway
 * changes what the server says next.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { cashierWith, fakeServer, refusal, type Answers } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/renderInApp';

import { AssistantScreen } from './AssistantScreen';
import { followUpsFor, historyOf, SUGGESTIONS, type Exchange } from './conversation';

const answered = (id: number, question = `Question ${id}`): Exchange => ({
  id,
  question,
  state: 'answered',
  reply: { answer: `Answer ${id}` },
});
const failed = (id: number): Exchange => ({ id, question: 'Lost', state: 'failed', message: 'No' });

it('remembers the last four answers, whatever failed between them', () => {
  // Ten exchanges go in, answered and failed by turns. Of the five answered ones the last four are
  // kept, with two messages each, so eight messages remain and the oldest is `Question 1`.
  const history = historyOf([0, 1, 2, 3, 4].flatMap((id) => [answered(id), failed(10 + id)]));
  expect(history).toHaveLength(8);
  expect(history.slice(0, 2)).toEqual([
    { role: 'User', text: 'Question 1' },
    { role: 'Assistant', text: 'Answer 1' },
  ]);
});

it('suggests what has not been asked, once the last answer is there', () => {
  // With two of the five suggestions asked, three are left, which is just the most that are
  // offered. A sixth suggestion would make `others` longer than the result.
  const [first, second, ...others] = SUGGESTIONS.map(({ question }) => question);
  const suggested = (exchanges: Exchange[]) => followUpsFor(exchanges).map(({ question }) => question);
  expect(suggested([answered(0, first), answered(1, second)])).toEqual(others);
  expect(suggested([answered(0), failed(1)])).toEqual([]);
  // The last exchange is answered here, but an earlier one is still pending, and that alone holds
  // the suggestions back.
  expect(suggested([{ id: 0, question: 'Lost', state: 'pending' }, answered(1)])).toEqual([]);
});

async function open(answers: Answers) {
  // `answers` is spread last, so a test can replace the default reply that says the assistant is
  // enabled.
  const server = fakeServer(
    { 'GET /api/v1/assistant': () => ({ enabled: true }), ...answers },
    cashierWith('ai.assistant'),
  );
  await renderInApp(AssistantScreen, { server });
  return {
    // Filters the requests at the time of the call, so the same function also sees questions sent
    // later in the test.
    asked: () =>
      server.requests
        .filter(({ path }) => path.endsWith('/ask'))
        .map(({ body }) => body as { question: string }),
  };
}

it('asks once however often it is pressed, and answers a lost question in its place', async () => {
  // While this is true the question `One` is refused; `Two` gets an answer either way.
  let isLost = true;
  const { asked } = await open({
    'POST /api/v1/assistant/ask': ({ body }) => {
      const { question } = body as { question: string };
      if (question === 'One' && isLost) throw refusal(500, { detail: 'Try later.' });
      return { answer: `${question} it is` };
    },
  });
  const field = await screen.findByTestId('assistant-question');
  const ask = screen.getByTestId('assistant-ask');
  fireEvent.changeText(field, ' One ');
  fireEvent.press(ask);
  // The second press comes before the first has been answered, and must not send another request.
  fireEvent.press(ask);
  expect(await screen.findByText('Try later.')).toBeOnTheScreen();
  // One request in spite of two presses, and the spaces around the question are gone.
  expect(asked()).toEqual([{ branchId: 'branch-1', question: 'One', history: [] }]);
  // After the failure the question is in the field again, in its trimmed form.
  expect(field.props.value).toBe('One');

  fireEvent.changeText(field, 'Two');
  fireEvent.press(ask);
  expect(await screen.findByText('Two it is')).toBeOnTheScreen();

  isLost = false;
  fireEvent.press(screen.getByText('Ask again'));
  // The late answer has to appear at index 0, where the question was lost, and not after the
  // exchange that was answered meanwhile.
  await waitFor(() => expect(screen.getByTestId('assistant-answer-0')).toHaveTextContent('One it is'));
  expect(screen.getByTestId('assistant-answer-1')).toHaveTextContent('Two it is');
  // The history is empty even though `Two` has an answer by now, because that exchange stands
  // after the question being repeated.
  expect(asked()[2]).toMatchObject({ question: 'One', history: [] });
});

it('searches the documents itself where no assistant is set up', async () => {
  const texts = { documentTitle: 'Cash', text: 'Count it.', headingPath: null };
  // Taken one by one with `shift`, so the order is that of the searches: first no documents at
  // all, then one passage.
  const answers = [
    { documentsSearched: 0, notice: null, passages: [] },
    { documentsSearched: 1, notice: null, passages: [{ chunkId: 'c1', documentId: 'd1', ...texts }] },
  ];
  // The query in this path is trimmed and encoded, so the search typed below with outer spaces
  // matches it only if they are removed first.
  await open({
    'GET /api/v1/assistant': () => ({ enabled: false }),
    'GET /api/v1/documents/search?branchId=branch-1&q=cash%20box&limit=5': () => answers.shift(),
  });
  fireEvent.changeText(await screen.findByTestId('assistant-doc-search-input'), ' cash box ');
  fireEvent.press(screen.getByTestId('assistant-doc-search-go'));
  // The wording for staff, without a button to the documents, since this cashier may not manage
  // them.
  expect(await screen.findByText('An owner adds the pharmacy’s SOPs and guides.')).toBeOnTheScreen();
  expect(screen.queryByText('Open Documents')).toBeNull();

  fireEvent.press(screen.getByTestId('assistant-doc-search-go'));
  fireEvent.press(await screen.findByTestId('assistant-doc-hit-c1'));
  expect(await screen.findByTestId('passage-text')).toHaveTextContent('Count it.');
  // The passage can be read, but its document is not offered for opening.
  expect(screen.queryByTestId('passage-open-document')).toBeNull();
});
