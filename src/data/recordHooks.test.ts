/*
 * Tests the hooks through which a form or page changes a record: a draft merged with newer loads,
 * a save sent under a key, and an action confirmed in a dialog. Plain variables and lists of
 * answers play the server, and a thrown error stands for a refusal or a lost answer. Where keys
 * matter, each send notes its key, and every key is then mapped to the position of its first use:
 * [0, 1, 0] means that the third send repeated the first. The steps run in `act`, so that the next
 * one reads the hook as rendered since.
 */
import { act, renderHook } from '@testing-library/react-native';
import { createElement, type PropsWithChildren } from 'react';

import { ApiError, isOffline, isUnanswered } from '@/api/ApiError';
import { fieldErrors, formMessage } from '@/api/formErrors';
import { noteRepetition } from '@/api/sentAgain';
import { AuthContext, type AuthValue } from '@/session/useAuth';

import { bothChanged, mergeEdits } from './mergeEdits';
import { beginDraft, changeDraft, fieldsNow, followRecord, useDraft } from './useDraft';
import { useRecordAction } from './useRecordAction';
import { savedOnce, useSavedOnce } from './useSavedOnce';

interface Supplier {
  version: number;
  phone: string;
  termsDays: number;
}

const supplier: Supplier = { version: 1, phone: '9000000001', termsDays: 30 };
/**
 * Leaves out the version, which is not for the user to type: it tells which load the draft is
 * based on.
 */
const fieldsOf = ({ phone, termsDays }: Supplier) => ({ phone, termsDays });

describe('a draft', () => {
  const reload = jest.fn(async () => {});
  // Rendering again with another record stands for a newer load that reaches the open form.
  const open = () =>
    renderHook((loaded: Supplier) => useDraft(loaded, fieldsOf, { reload }), { initialProps: supplier });

  it('takes along what a colleague saves meanwhile, unless both have changed the same', () => {
    const { result, rerender } = open();
    act(() => result.current.change({ phone: '9000000002' }));
    // The colleague changed only the terms and the user only the phone, so the draft moves on to
    // version 2 and takes the 45 days along.
    rerender({ ...supplier, version: 2, termsDays: 45 });
    expect(result.current).toMatchObject({
      base: { version: 2 },
      fields: { phone: '9000000002', termsDays: 45 },
      changes: { phone: '9000000002' },
    });
    // Now both have changed the phone. The draft stays on version 2 as a whole: not even the 60
    // days, which the user never touched, are taken over.
    rerender({ version: 3, phone: '9000000003', termsDays: 60 });
    expect(result.current).toMatchObject({
      base: { version: 2 },
      fields: { phone: '9000000002', termsDays: 45 },
    });
  });

  it('follows the newest load while nothing is changed, also after a change was taken back', () => {
    const { result, rerender } = open();
    act(() => result.current.change({ phone: '9' }));
    // Typing the loaded value back counts as no change, though the field was touched. The next
    // load is then taken whole.
    act(() => result.current.change({ phone: supplier.phone }));
    expect(result.current.isChanged).toBe(false);
    rerender({ ...supplier, version: 2, termsDays: 45 });
    expect(result.current).toMatchObject({ base: { version: 2 }, fields: { termsDays: 45 } });
  });

  it('goes on from what a save has answered', () => {
    const { result } = open();
    act(() => result.current.change({ termsDays: 60 }));
    // No newer load comes in here. The answer itself becomes the base, so the 60 days are no
    // longer a change.
    act(() => result.current.restart({ ...supplier, version: 2, termsDays: 60 }));
    expect(result.current).toMatchObject({
      base: { version: 2 },
      fields: { termsDays: 60 },
      isChanged: false,
    });
  });

  describe('when a colleague was faster', () => {
    // What the server holds. Tests assign to it to play the colleague, and a successful save
    // writes to it.
    let stored: Supplier;
    const openForm = () => {
      const form = open();
      // Reloading renders the form with whatever is stored at that moment, and not with what was
      // stored when the form opened.
      stored = supplier;
      reload.mockImplementation(async () => form.rerender(stored));
      const save = (isAnswerLost = false) =>
        act(async () => {
          // Read at each press, so that a second save goes out with the base and fields that the
          // first one left behind.
          const { base, fields } = form.result.current;
          await form.result.current.save.run(async () => {
            if (base.version !== stored.version)
              throw new ApiError({ status: 409, code: 'concurrency_conflict' });
            // The record is written before the answer gets lost. The server is then at the next
            // version while the form has seen only a failure.
            stored = { ...fields, version: stored.version + 1 };
            if (isAnswerLost) throw new ApiError({ code: 'network_error' });
            return stored;
          });
        });
      const type = (changes: Partial<Supplier>) => act(() => form.result.current.change(changes));
      const faults = () => fieldErrors(form.result.current.save.error, { typed: ['phone'] });
      return { ...form, save, type, faults };
    };

    it('says once what the colleague has changed; the next save means it', async () => {
      const { result, save, type, faults } = openForm();
      type({ phone: '9000000002', termsDays: 60 });
      // The colleague left the terms at 30, so only the phone is in dispute, and only the phone
      // gets a message.
      stored = { version: 2, phone: '9000000003', termsDays: 30 };
      await save();
      expect(formMessage(result.current.save.error)).toMatch('What you typed is kept');
      expect(faults()).toEqual({ phone: expect.stringContaining('“9000000003”') });
      // This save passes the version check only because the draft is based on version 2 by now.
      // The user has been told, so the typed phone replaces the colleague's.
      await save();
      expect(stored).toEqual({ version: 3, phone: '9000000002', termsDays: 60 });
    });

    // With `latest` the form compares records by itself, as no version goes along that the server
    // could refuse.
    it('looks for it before each save that names no version, and saves what others have changed elsewhere', async () => {
      let stored = supplier;
      const { result, rerender } = renderHook(
        (loaded: Supplier) => useDraft(loaded, fieldsOf, { reload, latest: async () => stored }),
        { initialProps: supplier },
      );
      reload.mockImplementation(async () => rerender(stored));
      // Answers with the fields but stores nothing, so what `latest` finds changes only where the
      // test assigns it.
      const save = jest.fn(async (_key: string, fields: object) => fields);
      const press = () => act(async () => void (await result.current.save.run(save)));
      act(() => result.current.change({ phone: '9000000002' }));
      // A change to a field that the user hasn't typed in doesn't stop the save: the 45 days go
      // out together with the typed phone.
      stored = { ...supplier, termsDays: 45 };
      await press();
      expect(save).toHaveBeenLastCalledWith(expect.anything(), { phone: '9000000002', termsDays: 45 });
      // This one hits the typed phone. The press ends with a message and without a send, which is
      // why the count stays at 1; the press after it goes through.
      stored = { ...supplier, phone: '9000000003' };
      await press();
      expect(save).toHaveBeenCalledTimes(1);
      expect(fieldErrors(result.current.save.error, { typed: ['phone'] })).toEqual({
        phone: expect.stringContaining('“9000000003”'),
      });
      await press();
      expect(save).toHaveBeenCalledTimes(2);
    });

    // 60 was stored, but its answer lost. Typing 90 is a plain further change; typing 30 gives the
    // value first loaded, which must still count as a change against the 60 that the server has.
    it.each([90, supplier.termsDays])(
      "doesn't take the user's own save for a colleague's when its answer was lost, and %s is typed then",
      async (termsDays) => {
        const { result, save, type } = openForm();
        type({ termsDays: 60 });
        await save(true);
        await act(async () => type({ termsDays }));
        expect(result.current.fields).toMatchObject({ termsDays });
        await save();
        expect(result.current.save.error).toBeNull();
        expect(stored).toMatchObject({ termsDays });
      },
    );
  });

  it('merges a group of fields one by one', () => {
    const before = {
      address: { line1: 'MG Road', pin: '411001' },
      rights: { sell: true, buy: true, count: 'own' },
    };
    // The user has changed line1 and taken away `buy` and `count`. The colleague has changed the
    // pin and `count`, taken away `sell` and added `post`.
    const mine = { address: { line1: 'FC Road', pin: '411001' }, rights: { sell: true } };
    const now = {
      address: { line1: 'MG Road', pin: '411038' },
      rights: { buy: true, count: 'all', post: true },
    };
    // `count` was removed by one and changed by the other, so the draft is marked as overtaken by
    // hand to have the newer record merged all the same. What either has removed stays away, which
    // leaves only `post` of the rights.
    const draft = { ...changeDraft<object, object>(beginDraft(before, before), mine), isOvertaken: true };
    expect(fieldsNow(followRecord(draft, now, now))).toEqual({
      address: { line1: 'FC Road', pin: '411038' },
      rights: { post: true },
    });
  });

  it('merges the lines of a list, and tells which of them both have changed', () => {
    const line = (key: string, strength: string) => ({ key, strength });
    // Line a is changed by both, b only by the colleague, c is removed by the user, and d and new
    // are added by one each.
    const before = [line('a', '5'), line('b', '10'), line('c', '20')];
    const mine = [line('a', '7.50'), line('b', '10'), line('new', '1')];
    const now = [line('a', '2.5'), line('b', '12'), line('c', '20'), line('d', '40')];
    // Keys of the server's lines come first and those added here last, hence d before new. c goes,
    // as the colleague left it alone; b takes the 12, as the user did.
    expect(mergeEdits({ before, mine, now, sent: before })).toEqual([
      line('a', '7.50'),
      line('b', '12'),
      line('d', '40'),
      line('new', '1'),
    ]);
    // Only a is named: where just one of the two has touched a line, there is nothing to ask
    // about. The path is made of the line's key and the field.
    expect(bothChanged({ before, mine, now, sent: before })).toEqual({ 'a.strength': '2.5' });
    // What was sent without an answer comes back as the server writes it.
    expect(bothChanged({ before, mine, now: [line('a', '7.5')], sent: mine })).toEqual({});
  });
});

it('sends a save again under its key after a lost answer, and says so when it was corrected in between', async () => {
  const keys: string[] = [];
  // One answer for each press, in this order; a send more or less would shift all that follow.
  const answers = [
    new ApiError({ status: 0, code: 'network_error' }),
    new ApiError({ status: 409, code: 'idempotency.key_reused' }),
    'saved',
    'saved too',
  ];
  const { result } = renderHook(() => useSavedOnce('It may be saved already.'));
  const press = () =>
    act(async () => {
      await result.current.run(async (key) => {
        keys.push(key);
        const answer = answers.shift();
        if (answer instanceof Error) throw answer;
        return answer;
      });
    });
  await press();
  await press();
  // The refusal of the reused key is replaced by the text given to the hook, since the first send
  // may have got through.
  expect(result.current.error?.message).toBe('It may be saved already.');
  await press();
  await press();
  // The first two presses share a key; the third gets a new one after the refusal, and the fourth
  // another after the success.
  expect(new Set(keys).size).toBe(3);
  expect(keys[0]).toBe(keys[1]);
});

it('is the same save in a form that was left without an answer and opened again, also after another sign-in', async () => {
  const keys: string[] = [];
  // `about` is what links one form to another: the same text finds the save that was left open,
  // another text doesn't.
  const openForm = (about: string) => {
    const { result, unmount } = renderHook(() => useSavedOnce('It may be saved already.', about));
    const press = (answer: Error | string) =>
      act(async () => {
        await result.current.run(async (key) => {
          keys.push(key);
          if (answer instanceof Error) throw answer;
          return answer;
        });
      });
    return { press, unmount, said: () => result.current.error?.message };
  };
  const first = openForm('return of bill 1');
  expect(first.said()).toBeUndefined();
  // A timeout leaves open whether it was saved, so the key has to outlive the form that is closed
  // next.
  await first.press(new ApiError({ code: 'timeout' }));
  first.unmount();

  const ofOther = openForm('return of bill 2');
  expect(ofOther.said()).toBeUndefined();
  await ofOther.press('saved');
  const again = openForm('return of bill 1');
  expect(again.said()).toBe('It may be saved already.');
  // A 401 settles nothing about the earlier send, so the warning and the key are still there after
  // signing in.
  await again.press(new ApiError({ status: 401, message: 'Sign in again.' }));
  again.unmount();
  const afterSignIn = openForm('return of bill 1');
  expect(afterSignIn.said()).toBe('It may be saved already.');
  await afterSignIn.press('saved');
  expect(afterSignIn.said()).toBeUndefined();
  const next = openForm('return of bill 1');
  await next.press('saved too');
  // The first, third and fourth sends are about bill 1 and share a key until one is answered. The
  // last comes after that answer and starts afresh with its own.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 1, 0, 0, 4]);
});

it('asks whether another one is meant when the server has saved it at an earlier try, not in the same form', async () => {
  const keys: string[] = [];
  // `secondOne` decides what a repeated answer means in a form opened anew: without it the user is
  // asked, with 'mistaken' it passes as the save that was meant.
  const openForm = (secondOne?: 'mistaken') => {
    const { result, unmount } = renderHook(() =>
      useSavedOnce('It may be saved already.', 'payment 1', secondOne),
    );
    const press = (answer: 'lost' | 'new' | 'repeated') =>
      act(async () => {
        await result.current.run(async (key) => {
          keys.push(key);
          if (answer === 'lost') throw new ApiError({ status: 504, code: 'server_error' });
          // Notes for this key whether the server answered from an earlier try; the flag is passed
          // as a string.
          noteRepetition(key, String(answer === 'repeated'));
          return answer;
        });
      });
    return { press, unmount, said: () => result.current.error?.message };
  };
  const first = openForm();
  await first.press('lost');
  // In the same form a second press is plainly the same payment, so a repeated answer is a success
  // without a question.
  await first.press('repeated');
  expect(first.said()).toBeUndefined();
  await first.press('lost');
  first.unmount();

  const again = openForm();
  // The form is a new one, so the user may have meant a second payment. The key is used up all the
  // same, and the next press goes out under a new one.
  await again.press('repeated');
  expect(again.said()).toMatch(/saved at the first try/);
  await again.press('new');
  expect(again.said()).toBeUndefined();
  await again.press('lost');
  again.unmount();

  const ofCustomer = openForm('mistaken');
  await ofCustomer.press('repeated');
  expect(ofCustomer.said()).toBeUndefined();
  // Sends 2 and 3 share a key across two forms, as do 5 and 6; 4 stands alone, since it follows a
  // repeated answer and was answered itself.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 2, 2, 4, 5, 5]);
});

it('is the same save in a form opened while the first one still saved, also when that was answered before the press', async () => {
  const keys: string[] = [];
  const openForm = () => renderHook(() => useSavedOnce('It may be saved already.', 'transfer 1')).result;
  const press = ({ current }: ReturnType<typeof openForm>, isRepeated: boolean, answer?: Promise<void>) =>
    act(async () => {
      const saved = current.run(async (key) => {
        keys.push(key);
        await answer;
        noteRepetition(key, String(isRepeated));
      });
      // A save that is held back can't be awaited here: `act` would wait for an answer that the
      // test gives only later.
      if (!answer) await saved;
    });
  let answerFirst = () => {};
  // The promise hands out its `resolve` while it is being made, so `answerFirst` is set before the
  // press begins.
  await press(openForm(), false, new Promise((resolve) => (answerFirst = resolve)));
  const again = openForm();
  expect(again.current.error?.message).toBe('It may be saved already.');
  // The answer to the first form also takes the warning away in the second, which was opened while
  // it was pending.
  await act(async () => answerFirst());
  expect(again.current.error).toBeNull();
  await press(again, true);
  expect(again.current.error?.message).toMatch(/saved at the first try/);
  await press(again, false);
  expect(again.current.error).toBeNull();
  // The second form was opened before the answer and so sends under the first key, even though
  // that is settled by the time of the press. Only the send after it has a new one.
  expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 0, 2]);
});

it('warns a colleague at the same device, whose save is another one', async () => {
  const keys: string[] = [];
  // The user comes from the context, so a wrapper with another id is another person at the same
  // device.
  const openFormAs = (id: string) => {
    const wrapper = ({ children }: PropsWithChildren) =>
      createElement(AuthContext, { value: { user: { id } } as AuthValue }, children);
    return renderHook(() => useSavedOnce('It may be saved already.', 'payment 2'), { wrapper });
  };
  const press = ({ result }: ReturnType<typeof openFormAs>, failure?: Error) =>
    act(async () => {
      await result.current.run(async (key) => {
        keys.push(key);
        if (failure) throw failure;
      });
    });
  const first = openFormAs('asha');
  await press(first, new ApiError({ code: 'timeout' }));
  first.unmount();
  const next = openFormAs('ravi');
  expect(next.result.current.error?.message).toBe('It may be saved already.');
  await press(next);
  expect(next.result.current.error).toBeNull();
  // The text is the same for both, so the colleague is warned, but the key isn't shared: this save
  // must not be taken for a repetition of the first.
  expect(new Set(keys).size).toBe(2);
});

describe('acting on a record', () => {
  function openPage() {
    // Answers with the record and the question together, so that a test can see in `onDone` what
    // was sent.
    const send = jest.fn(async (asked: Supplier, question: { reason: string }) => ({
      ...asked,
      ...question,
    }));
    const onDone = jest.fn();
    const onRefused = jest.fn();
    const page = renderHook(() => useRecordAction({ send, onDone, onRefused }));
    const { result } = page;
    return {
      result,
      send,
      onDone,
      onRefused,
      // These read `result.current` when called, and so use the handlers of the newest render.
      ask: () => act(() => result.current.ask(supplier)),
      type: (reason: string) => act(() => result.current.reason.onChange(reason)),
      confirm: () => act(async () => result.current.dialog.onConfirm()),
    };
  }

  it('sends the record that was asked about, and closes', async () => {
    const { result, send, onDone, ask, type, confirm } = openPage();
    ask();
    // The spaces around the reason are gone by the time it is sent.
    type(' Typed twice ');
    await confirm();
    expect(send).toHaveBeenCalledTimes(1);
    expect(onDone).toHaveBeenCalledWith(
      expect.objectContaining({ version: 1, reason: 'Typed twice' }),
      supplier,
    );
    expect(result.current.dialog.visible).toBe(false);
  });

  const lost = new ApiError({ code: 'timeout', message: 'The server took too long.' });
  const refused = new ApiError({ status: 409, message: 'Already cancelled.' });
  const done = { ...supplier, version: 2 };
  // In each case the record shows the action as done after a failure. Whose it was follows from
  // the answers: a second send under the same key tells the user's own from a colleague's, unless
  // `byWhomever` makes that unimportant.
  it.each([
    [
      'mine when the server says so at the next try',
      { answers: [lost, done], isDone: true, byWhomever: false },
    ],
    [
      "a colleague's when the server then refuses",
      { answers: [lost, refused], isDone: false, byWhomever: false },
    ],
    [
      'taken from the record while the server is silent',
      { answers: [lost, lost], isDone: true, byWhomever: false },
    ],
    ['not mine when it was refused at once', { answers: [refused], isDone: false, byWhomever: false }],
    [
      "everybody's where it only counts that it is done",
      { answers: [refused], isDone: true, byWhomever: true },
    ],
  ])('is %s, if the record shows it after a failure', async (_whose, { answers, isDone, byWhomever }) => {
    let shown = supplier;
    const onDone = jest.fn();
    const keys = new Set<string>();
    const left = [...answers];
    const { result } = renderHook(() =>
      useRecordAction({
        async send(_asked: Supplier, { idempotencyKey }): Promise<Supplier> {
          keys.add(idempotencyKey);
          const answer = left.shift();
          // A send beyond the listed answers fails too, with an error that none of the cases
          // expects.
          if (!answer || answer instanceof Error) throw answer ?? new Error('Asked too often');
          return answer;
        },
        onDone,
        onRefused: async () => {
          shown = done;
        },
        // False until the record shows it, then the record itself, which `onDone` gets in place of
        // a lost answer.
        outcome: () => shown === done && shown,
        byWhomever,
      }),
    );
    act(() => result.current.ask(supplier));
    await act(async () => result.current.dialog.onConfirm());
    expect(onDone.mock.calls).toEqual(isDone ? [[done, supplier]] : []);
    expect(result.current.dialog).toMatchObject({ visible: !isDone, error: isDone ? null : refused });
    // Every listed answer was used, and a repeated send within one confirmation kept its key. With
    // a new key the server couldn't recognise it.
    expect([left.length, keys.size]).toEqual([0, 1]);
  });

  it('is mine also when the question was closed without an answer and opened again', async () => {
    let shown = supplier;
    const keys: string[] = [];
    const onDone = jest.fn();
    const answers = [
      () => lost,
      () => {
        // The record shows the action as done from here on, although this send is refused.
        shown = done;
        return refused;
      },
      () => done,
    ];
    const { result } = renderHook(() =>
      useRecordAction({
        async send(_asked: Supplier, { idempotencyKey }): Promise<Supplier> {
          keys.push(idempotencyKey);
          const answer = answers.shift()?.();
          if (!answer || answer instanceof Error) throw answer ?? new Error('Asked too often');
          return answer;
        },
        onDone,
        outcome: () => shown === done && shown,
      }),
    );
    // The first round ends with a lost answer and a closed dialog, so the second begins with an
    // open send behind it.
    for (let times = 0; times < 2; times++) {
      act(() => result.current.ask(supplier));
      await act(async () => result.current.dialog.onConfirm());
      act(() => result.current.dialog.onDismiss());
    }
    expect(onDone).toHaveBeenCalledWith(done, supplier);
    // The second send has a key of its own. After its refusal the first key is tried again, and
    // its answer shows that the action was the user's.
    expect(keys.map((key) => keys.indexOf(key))).toEqual([0, 1, 0]);
  });

  it('asks again about what a colleague has changed since the question opened', async () => {
    // The version is the same as before, so the difference has to be found in the values.
    const newest = { ...supplier, termsDays: 60 };
    const send = jest.fn(async () => newest);
    const { result } = renderHook(() =>
      useRecordAction({ send, latest: async () => newest, onDone: () => {} }),
    );
    act(() => result.current.ask(supplier));
    await act(async () => result.current.dialog.onConfirm());
    expect(send).not.toHaveBeenCalled();
    expect(result.current).toMatchObject({
      asked: newest,
      dialog: { visible: true, error: { message: expect.stringContaining('Look at it again') } },
    });
    // The user has now seen the 60 days. `latest` gives nothing newer, so the second confirmation
    // sends.
    await act(async () => result.current.dialog.onConfirm());
    expect(send).toHaveBeenCalledWith(newest, expect.anything());
    expect(result.current.dialog.visible).toBe(false);
  });

  it('stays open with the refusal and what was typed', async () => {
    const { result, send, onRefused, ask, type, confirm } = openPage();
    // Only the next send is refused; after that the mock would answer as usual.
    send.mockRejectedValueOnce(new ApiError({ status: 409, message: 'Already cancelled.' }));
    ask();
    type('Typed twice');
    await confirm();
    expect(result.current.dialog).toMatchObject({
      visible: true,
      busy: false,
      error: { message: 'Already cancelled.' },
    });
    expect(result.current.reason.value).toBe('Typed twice');
    expect(onRefused).toHaveBeenCalledTimes(1);
    expect(result.current.dialog.isRefused).toBe(true);
    // Asking anew clears the refusal, which belonged to the earlier question.
    ask();
    expect(result.current.dialog.isRefused).toBe(false);
  });
});

it('keeps the key of a save until the server has used it', async () => {
  const key = { current: 'key-1' };
  const save = async (code?: string) => {
    // The failure is caught and returned as a value, so that it can be checked together with the
    // key.
    const failure = await savedOnce(key, 'It may already be saved.', async () => {
      if (code) throw new ApiError({ code, message: 'The server says no.' });
    }).catch((error: ApiError) => error);
    return { failure, renewed: key.current !== 'key-1' };
  };
  // Without an answer the key must stay, or a repeated save would look like a new one.
  const timedOut = await save('timeout');
  expect([isOffline(timedOut.failure), timedOut.renewed]).toEqual([true, false]);
  // These two codes do settle the key, though not whether the save was done: the text says so, and
  // the failure no longer counts as unanswered.
  for (const code of ['idempotency.key_reused', 'no_result']) {
    const lookedUp = await save(code);
    expect(lookedUp).toMatchObject({ failure: { message: 'It may already be saved.' }, renewed: true });
    expect(isUnanswered(lookedUp.failure)).toBe(false);
    // Put back for the next round, as the check compares with this very key.
    key.current = 'key-1';
  }
  expect((await save()).renewed).toBe(true);
});
