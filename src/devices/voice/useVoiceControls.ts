import { useState } from 'react';

import type { VoiceInput } from './useVoiceInput';

/** How the microphone button, the panel and the language picker of one voice input work together. */
export function useVoiceControls(voice: VoiceInput) {
  const [isPicking, setIsPicking] = useState(false);
  const isListening = voice.active && voice.phase !== 'permission';
  return {
    isListening,
    mic: { listening: isListening, onPress: () => (isListening ? voice.stop() : voice.listen()) },
    panel: {
      voice,
      onChangeLanguage: () => {
        voice.cancel();
        setIsPicking(true);
      },
    },
    picker: {
      visible: isPicking,
      onDismiss: () => setIsPicking(false),
      onPick: (language: string) => {
        setIsPicking(false);
        voice.listen(language);
      },
    },
  };
}
