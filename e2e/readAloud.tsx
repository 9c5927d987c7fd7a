/*
 * Starts a small page of the app with a button for each language and one to stop, and shows how
 * the reading went.
 */
import 'expo';

import { useState } from 'react';

import { AppFrame } from '@/app/AppFrame';
import { APP_NAME } from '@/app/windowTitle';
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { speak, stopSpeaking } from '@/devices/readAloud/readAloud';
import { startApp } from '@/platform/startApp';

/**
 * The keys are also the languages handed to the speech.
 */
const TEXTS = { en: 'Two strips are left.', hi: 'दो पत्ते बचे हैं।' };

function ReadAloud() {
  const [outcome, setOutcome] = useState<string | null>(null);
  const read = async (language: keyof typeof TEXTS) => {
    // Shown first, so that a second reading doesn't keep the result of the one before.
    setOutcome('Reading');
    // A failure is shown by its code and not thrown, so a test can read either outcome from the
    // same text.
    setOutcome(
      await speak(TEXTS[language], language).then(
        () => 'Read',
        ({ code }) => code,
      ),
    );
  };
  return (
    <>
      <AppButton title="Read in English" onPress={() => read('en')} />
      <AppButton title="Read in Hindi" onPress={() => read('hi')} />
      <AppButton title="Stop" onPress={stopSpeaking} />
      <Text testID="reading">{outcome}</Text>
    </>
  );
}

/** No screen reads aloud yet, so a page of the app does. */
function ReadAloudPage() {
  return (
    <AppFrame>
      <ScreenContainer>
        <ReadAloud />
      </ScreenContainer>
    </AppFrame>
  );
}

startApp(APP_NAME, () => ReadAloudPage, {});
