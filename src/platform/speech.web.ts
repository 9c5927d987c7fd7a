import type { SpeechEvent, SpeechModule } from './nativeModules';
import { readAsBase64 } from './readAsBase64';

/** Speech stays as clear at this rate, and a whole order stays small enough to send. */
const BITS_PER_SECOND = 32_000;
const LEVEL_INTERVAL_MS = 100;
/** Speech seldom reaches a quarter of the loudest sound that can be recorded. */
const LEVEL_GAIN = 4;

interface Recording {
  finish: () => void;
  drop: () => void;
}

const listeners = new Set<(event: SpeechEvent) => void>();
let recording: Recording | undefined;
/** Counts the inputs: a microphone that opens after its input was given up is closed again. */
let inputs = 0;

function tell(event: SpeechEvent): void {
  listeners.forEach((listener) => listener(event));
}

function giveUp(): void {
  inputs += 1;
  recording?.drop();
  recording = undefined;
}

/**
 * A browser only records. Its own speech recognition would send the sound to the browser's maker, and the app
 * promises that nobody but the pharmacy's server hears it.
 */
const recorder: SpeechModule = {
  isAvailable: async () => ({ available: true, onDevice: false }),

  async start({ maxSeconds }) {
    giveUp();
    const input = inputs;
    const stream = await openMicrophone();
    if (input !== inputs) return close(stream);
    recording = record(stream, maxSeconds);
    tell({ type: 'ready' });
  },

  async stop() {
    if (recording) return recording.finish();
    giveUp();
    tell({ type: 'error', code: 'no_speech' });
    tell({ type: 'end' });
  },

  cancel: async () => giveUp(),
};

async function openMicrophone(): Promise<MediaStream> {
  try {
    return await navigator.mediaDevices.getUserMedia({ audio: true });
  } catch (error) {
    const isRefused = error instanceof DOMException && error.name === 'NotAllowedError';
    throw Object.assign(new Error('No microphone'), { code: isRefused ? 'permission' : 'audio' });
  }
}

function close(stream: MediaStream): void {
  stream.getTracks().forEach((track) => track.stop());
}

function record(stream: MediaStream, maxSeconds: number): Recording {
  const media = new MediaRecorder(stream, { audioBitsPerSecond: BITS_PER_SECOND });
  const stopMeter = measureLevel(stream);
  const limit = setTimeout(finish, maxSeconds * 1000);
  let isWanted = true;

  function finish(): void {
    tell({ type: 'speechEnd' });
    media.stop();
  }

  media.ondataavailable = async ({ data }) => {
    const audio = { base64: await readAsBase64(data), mediaType: data.type };
    if (!isWanted) return;
    recording = undefined;
    tell({ type: 'recorded', audio });
    tell({ type: 'end' });
  };
  // A recorder also stops by itself, when the microphone is unplugged.
  media.onstop = () => {
    clearTimeout(limit);
    stopMeter();
    close(stream);
  };
  media.start();

  return {
    finish,
    drop() {
      isWanted = false;
      media.stop();
    },
  };
}

function measureLevel(stream: MediaStream): () => void {
  const context = new AudioContext();
  const analyser = context.createAnalyser();
  const samples = new Float32Array(analyser.fftSize);
  context.createMediaStreamSource(stream).connect(analyser);

  const timer = setInterval(() => {
    analyser.getFloatTimeDomainData(samples);
    const loudness = Math.sqrt(samples.reduce((sum, sample) => sum + sample ** 2, 0) / samples.length);
    tell({ type: 'volume', level: Math.min(1, loudness * LEVEL_GAIN) });
  }, LEVEL_INTERVAL_MS);
  return () => {
    clearInterval(timer);
    void context.close();
  };
}

/** Records speech; undefined on pages that came over plain HTTP, from which browsers hide the microphone. */
export function speechModule(): SpeechModule | undefined {
  const canRecord = 'mediaDevices' in navigator && 'MediaRecorder' in window;
  return canRecord ? recorder : undefined;
}

export function onSpeechEvent(onEvent: (event: SpeechEvent) => void): () => void {
  listeners.add(onEvent);
  return () => {
    listeners.delete(onEvent);
  };
}
