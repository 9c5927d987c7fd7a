import { useVoice } from '@/devices/voice/useVoice';
import { useVoiceControls } from '@/devices/voice/useVoiceControls';
import { useVoiceInput } from '@/devices/voice/useVoiceInput';

const LONGEST_SEARCH = 100;
/** Recognizers end what they take for a sentence. */
const SENTENCE_END = /[!,.?।]+$/;

/** Puts what is said into a search; null where the device can't hear, or the search doesn't ask for it. */
export function useVoiceSearch(isWanted: boolean, onChangeText: (text: string) => void) {
  const { available } = useVoice();
  const search = (spoken: string) => onChangeText(spoken.slice(0, LONGEST_SEARCH));
  const voice = useVoiceInput({
    context: 'products',
    onResult: ([best]) => best && search(best.transcript.replace(SENTENCE_END, '')),
  });
  const { panel, ...controls } = useVoiceControls(voice);
  if (!isWanted || !available) return null;

  const onPickAlternative = (transcript: string) => {
    search(transcript);
    voice.cancel();
  };
  return { ...controls, panel: { ...panel, onPickAlternative } };
}
