import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { ThemedApp } from '@/app/ThemedApp';
import { MotionProvider } from '@/components/motion/MotionProvider';
import { LanguageProvider } from '@/i18n/LanguageProvider';
import { memoryLanguagePreferences } from '@/i18n/languagePreferences';
import type { Language } from '@/i18n/languages';
import { useAuth } from '@/session/useAuth';

import { fakeHub } from './fakeHub';
import { fakeServer, type FakeServer } from './fakeServer';
import { memoryTokenStore } from './memoryTokenStore';

interface AppOptions {
  /** Answers the app's requests; without one only the session works. */
  server?: FakeServer;
  hub?: ReturnType<typeof fakeHub>;
  language?: Language;
  signedIn?: boolean;
}

const Stack = createNativeStackNavigator();

/**
 * Draws an element as the only screen of the running app: real providers, a server that answers what the
 * test says, a signed-in cashier. Resolves when the session is restored.
 */
export async function renderInApp(
  element: ReactElement,
  { server = fakeServer(), hub = fakeHub(), language = 'en', signedIn = true }: AppOptions = {},
) {
  const sessionProps = {
    tokenStore: memoryTokenStore(signedIn ? 'refresh' : null),
    fetchImpl: server.fetchImpl,
    retryDelaysMs: [],
    hubFactory: hub.hubFactory,
  };
  const Restored = () => (useAuth().status === 'restoring' ? null : element);
  render(
    <SafeAreaProvider>
      <LanguageProvider preferences={memoryLanguagePreferences(language)}>
        <MotionProvider override>
          <ThemedApp sessionProps={sessionProps}>
            <Stack.Navigator screenOptions={{ headerShown: false }}>
              <Stack.Screen name="Screen" component={Restored} />
            </Stack.Navigator>
          </ThemedApp>
        </MotionProvider>
      </LanguageProvider>
    </SafeAreaProvider>,
  );
  await waitFor(() => expect(screen.toJSON()).not.toBeNull());
  return { server, hub };
}
