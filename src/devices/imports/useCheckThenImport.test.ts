/*
 * Runs the hook with a fake server and looks at what it shows after a check, an import or a change
 * on screen. The answers given to openImport are used up in order, one for each sending. File,
 * mapping and request are handed in anew by rerendering, because the hook decides from them
 * whether its last answer still holds.
 */
import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/api/ApiError';

import { useCheckThenImport } from './useCheckThenImport';
import type { PickedTable } from './useCsvImport';

interface List {
  csv: string;
  source: string;
}

const FILE: PickedTable = { name: 'list.csv', headers: ['Item'], rows: [{ line: 2, fields: ['Zinc'] }] };
/**
 * One object for all renders: the hook compares mappings by identity, and a new one would end the
 * leniency towards answered rows.
 */
const MAPPING = {};
const LIST: List = { csv: 'name\r\nZinc\r\n', source: 'Sahyog' };

function openImport(answers: unknown[] = [], hasArrived?: () => Promise<boolean>) {
  const send = jest.fn(async (_list: List, step: { dryRun: boolean }) => {
    // An Error in the list is thrown as a failed request; once the list is empty, the answer tells
    // whether the sending was a real import.
    const answer = answers.shift();
    if (answer instanceof Error) throw answer;
    return answer ?? { imported: !step.dryRun };
  });
  const hook = renderHook(
    ({ file, request }: { file: PickedTable; request: List }) =>
      useCheckThenImport({
        file,
        mapping: MAPPING,
        request,
        missingIn: ({ source }) => (source ? null : 'Say where it comes from.'),
        send,
        hasArrived,
      }),
    { initialProps: { file: FILE, request: LIST } },
  );
  return {
    send,
    now: () => hook.result.current,
    // Changes start from LIST and not from the last ones shown, so show({}) brings back the first
    // request.
    show: (changes: Partial<List>, file = FILE) => hook.rerender({ file, request: { ...LIST, ...changes } }),
    check: () => act(async () => void (await hook.result.current.check())),
    runImport: () => act(async () => void (await hook.result.current.runImport())),
  };
}

it('shows an answer only beside the very request that it is about', async () => {
  const { now, show, check } = openImport();
  await check();
  expect(now().answer).toEqual({ imported: false });
  show({ source: 'Sahyog, January' });
  expect(now().answer).toBeNull();
  show({});
  expect(now().answer).toEqual({ imported: false });
  // A copy with the same content counts as another file, since files are compared by identity.
  show({}, { ...FILE });
  expect(now().answer).toBeNull();
});

it('sends nothing while something is missing, and says what until another file is picked', async () => {
  const { now, show, check, send } = openImport();
  show({ source: '' });
  await check();
  expect(now().missing).toBe('Say where it comes from.');
  expect(send).not.toHaveBeenCalled();
  show({ source: '' }, { ...FILE });
  expect(now().missing).toBeNull();
});

it.each([
  ['says that an import is done whose answer was lost', true, { imported: true }],
  ['saves nothing where the import never arrived', false, { imported: false }],
])('%s when the list is checked again', async (_what, hasArrived, answer) => {
  // The failed import leaves its request marked as unanswered. The next check asks hasArrived: on
  // true it sends the import again, so imported is true; on false it sends a dry run.
  const lost = new ApiError({ status: 0, code: 'timeout' });
  const { now, check, runImport } = openImport([lost], async () => hasArrived);
  await runImport();
  await check();
  expect(now().answer).toEqual(answer);
});

it('keeps what is wrong on screen while its rows are answered, but not once the rest changes', async () => {
  const { now, show, check } = openImport([{ errors: ['No schedule'] }]);
  await check();
  // While the answer has errors, a different csv is overlooked. The source is still compared, so
  // changing it below takes the answer away.
  show({ csv: 'name,schedule\r\nZinc,None\r\n' });
  expect(now().answer).toEqual({ errors: ['No schedule'] });
  show({ source: 'Matoshree' });
  expect(now().answer).toBeNull();
});
