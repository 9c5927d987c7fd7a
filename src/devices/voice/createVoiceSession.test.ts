/*
 * Drives whole voice sessions against a fake recognizer and a fake server and checks the phase,
 * text or error they end in. Each test builds its own session with voiceAt, starts it with listen
 * and then feeds recognizer events through hear. Promises that the test settles by hand hold a
 * step open, which shows that answers arriving after a stop, a cancel or a newer input change
 * nothing.
 */
import { waitFor } from '@testing-library/react-native';

import { clientOf } from '@/testing/clientOf';
import { fakeRecognizer } from '@/testing/fakeRecognizer';
import { fakeServer, refusal, type Answers } from '@/testing/fakeServer';

import { createVoiceSession, type VoiceRequest } from './createVoiceSession';
import { memoryVoicePreferences } from './voicePreferences';

const HINTS = 'GET /api/v1/voice/hints';
const TRANSCRIBE = 'POST /api/v1/voice/transcribe';

/**
 * The given answers are spread last, so a test can replace the default hints. Calling listen
 * repeatedly reuses one request, and with it the same api and preferences, unless the test passes
 * a change.
 */
function voiceAt(answers: Answers = {}, recognizer = fakeRecognizer()) {
  const server = fakeServer({ [HINTS]: () => ({ names: ['Dolo 650'] }), ...answers });
  const session = createVoiceSession();
  const request: VoiceRequest = {
    recognizer,
    preferences: memoryVoicePreferences(),
    api: clientOf(server),
    context: 'products',
    language: 'hi-IN',
  };
  return {
    ...session,
    recognizer,
    server,
    listen: (change: Partial<VoiceRequest> = {}) => session.listen({ ...request, ...change }),
  };
}

/** An answer that comes when the test wants it. */
function late<T>() {
  // The promise executor runs synchronously, so both functions are assigned before late returns;
  // the compiler can't see that, hence the exclamation marks.
  let give!: (answer: T) => void;
  let refuse!: (error: Error) => void;
  const answer = new Promise<T>((resolve, reject) => {
    give = resolve;
    refuse = reject;
  });
  return { answer, give, refuse };
}

const said = (...transcripts: string[]) => transcripts.map((transcript) => ({ transcript }));
const recording = (base64: string) => ({ base64, mediaType: 'audio/ogg' });

test('what the device understands is offered once per wording, the best first', async () => {
  const { listen, recognizer, getState } = voiceAt();
  await listen();
  expect(getState()).toMatchObject({ phase: 'starting', language: 'hi-IN' });
  expect(recognizer.start).toHaveBeenCalledWith(
    expect.objectContaining({ locale: 'hi-IN', hints: ['Dolo 650'] }),
  );

  await recognizer.hear(
    { type: 'ready' },
    { type: 'volume', rms: 4 },
    { type: 'partial', results: said('para') },
  );
  // The event carries no level of its own, so it is derived from the loudness: (4 + 2) / 12 = 0.5.
  expect(getState()).toMatchObject({ phase: 'listening', level: 0.5, partial: 'para' });

  // The second wording equals the first once case and repeated spaces are ignored, and the blank
  // one is dropped, so two of four remain. The first spelling heard is the one kept. Without a
  // rating, confidence becomes -1.
  const results = said('Paracetamol 500', 'paracetamol  500', ' ', 'Paracetamol 650');
  await recognizer.hear({ type: 'speechEnd' }, { type: 'final', results }, { type: 'end' });
  expect(getState()).toMatchObject({ phase: 'done', partial: 'Paracetamol 500', level: 0 });
  expect(getState().results).toEqual([
    { transcript: 'Paracetamol 500', confidence: -1 },
    { transcript: 'Paracetamol 650', confidence: -1 },
  ]);
});

test('what the device only recorded is turned into text by the server', async () => {
  const { listen, recognizer, server, getState } = voiceAt({ [TRANSCRIBE]: () => ({ text: ' Crocin ' }) });
  await listen();
  // The recording moves the phase to "transcribing" before the end is reported. That phase isn't
  // among those that an end turns into "no_match", so the request to the server can still finish.
  await recognizer.hear({ type: 'recorded', audio: recording('sound') }, { type: 'end' });
  await waitFor(() => expect(getState()).toMatchObject({ phase: 'done', partial: 'Crocin' }));
  expect(server.sent(TRANSCRIBE)[0]?.body).toEqual({
    language: 'hi',
    audio: recording('sound'),
    context: 'products',
  });
});

test.each([
  ['the server has no speech service', { status: 503 }, 'server_unavailable'],
  ['the server is busy', { status: 429 }, 'busy'],
  ['the recording is too long', { status: 413 }, 'too_long'],
  ['the server fails', { status: 500 }, 'server'],
  ['no answer comes', new Error('offline'), 'network'],
  ['nothing was said', { text: '  ' }, 'no_match'],
])('a recording ends in a reason when %s', async (_case, answer, error) => {
  // A thrown Error stands for a request that got no answer, and a status for a refusal by the
  // server. Blank text is a successful answer that holds no wording, so it fails later, in finish.
  const respond = () => {
    if (answer instanceof Error) throw answer;
    if ('status' in answer) throw refusal(answer.status);
    return answer;
  };
  const { listen, recognizer, getState } = voiceAt({ [TRANSCRIBE]: respond });
  await listen();
  await recognizer.hear({ type: 'recorded', audio: recording('sound') });
  await waitFor(() => expect(getState()).toMatchObject({ phase: 'error', error }));
});

test.each([
  ['hears nothing', { type: 'end' }, 'no_match'],
  ['understands only silence', { type: 'final', results: said(' ') }, 'no_match'],
  ['fails', { type: 'error', code: 'audio' }, 'audio'],
  ['fails without a reason', { type: 'error', code: undefined as never }, 'unknown'],
] as const)('a recognizer that %s ends the input', async (_case, event, error) => {
  const { listen, recognizer, getState } = voiceAt();
  await listen();
  // The end that follows must not replace the reason: after "audio" the phase is already "error",
  // and an end only fails an input that is still starting, listening or processing.
  await recognizer.hear(event, { type: 'end' });
  expect(getState()).toMatchObject({ phase: 'error', error });
});

test('nothing is recorded before the user has allowed it and knows where the recording goes', async () => {
  const recognizer = fakeRecognizer({ checkPermission: async () => false });
  const preferences = memoryVoicePreferences(null, { onlineNoticeShown: false });
  const { listen, allow, acceptOnline, getState } = voiceAt({}, recognizer);

  await listen({ preferences });
  expect(getState()).toMatchObject({ phase: 'permission', language: 'hi-IN' });
  await allow();
  expect(getState()).toMatchObject({ phase: 'online', language: 'hi-IN' });
  expect(recognizer.start).not.toHaveBeenCalled();
  await acceptOnline();
  expect(recognizer.start).toHaveBeenCalledTimes(1);

  // The permission check still answers false, so the second input has to pass through allow again.
  // The agreement was remembered in the same preferences for "hi-IN", so the notice is skipped and
  // the recognizer starts directly.
  await listen({ preferences });
  await allow();
  expect(getState().phase).toBe('starting');
});

test.each([
  ['denied', 'denied'],
  ['never_ask_again', 'blocked'],
] as const)('a microphone that is %s stays off', async (answer, error) => {
  const recognizer = fakeRecognizer({
    checkPermission: async () => false,
    requestPermission: async () => answer,
  });
  const { listen, allow, getState } = voiceAt({}, recognizer);
  await listen();
  await allow();
  expect(getState()).toMatchObject({ phase: 'error', error });
  expect(recognizer.start).not.toHaveBeenCalled();
});

test.each(['stop', 'cancel'] as const)(
  'a microphone that is switched off (%s) before it was on never opens',
  async (switchOff) => {
    // Holds start at its wait for the hints, after the phase is "starting" but before the
    // microphone opens. A stop then leaves "processing", which start finds and turns into a
    // cancel; a cancel raises the step number, so start simply returns.
    const hints = late<object>();
    const { listen, recognizer, getState, ...voice } = voiceAt({ [HINTS]: () => hints.answer });
    const listening = listen();
    await waitFor(() => expect(getState().phase).toBe('starting'));
    voice[switchOff]();
    hints.give({ names: [] });
    await listening;
    expect(getState().phase).toBe('idle');
    expect(recognizer.start).not.toHaveBeenCalled();
  },
);

test('an input that was given up leaves the next one alone', async () => {
  const opening = late<void>();
  const firstText = late<object>();
  const texts = [firstText.answer, { text: 'Crocin' }];
  // Only the first start waits for the test; later ones succeed at once.
  const start = jest.fn(async () => {}).mockReturnValueOnce(opening.answer);
  const recognizer = fakeRecognizer({ start });
  const { listen, cancel, getState } = voiceAt({ [TRANSCRIBE]: () => texts.shift() }, recognizer);

  const first = listen();
  await waitFor(() => expect(start).toHaveBeenCalled());
  cancel();
  // The refusal belongs to a step that cancel has made old, so it is dropped instead of turning
  // the idle session into an error.
  opening.refuse(new Error('The microphone is busy'));
  await first;
  expect(getState().phase).toBe('idle');

  await listen();
  await recognizer.hear({ type: 'recorded', audio: recording('first') }, { type: 'end' });
  await listen();
  // The second input is already under way, so "Dolo" arrives under an older step number and must
  // not appear as its text.
  firstText.give({ text: 'Dolo' });
  await recognizer.hear({ type: 'ready' });
  expect(getState()).toMatchObject({ phase: 'listening', partial: '' });
  await recognizer.hear({ type: 'recorded', audio: recording('second') });
  await waitFor(() => expect(getState()).toMatchObject({ phase: 'done', partial: 'Crocin' }));
});

// An empty list is cached for the api client just like a real one, so the second input finds it
// and sends no request. With no names, the hints key is left out of the start options altogether.
test('hints are asked for once, also when the server refuses them', async () => {
  const refuse = jest.fn(() => {
    throw refusal(500);
  });
  const { listen, recognizer } = voiceAt({ [HINTS]: refuse });
  await listen();
  await listen();
  expect(recognizer.start).toHaveBeenCalledTimes(2);
  expect(recognizer.start).toHaveBeenCalledWith(expect.not.objectContaining({ hints: expect.anything() }));
  expect(refuse).toHaveBeenCalledTimes(1);
});
