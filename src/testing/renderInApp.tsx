import type { ParamListBase } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackScreenProps } from '@react-navigation/native-stack';
import { configure, render, screen, waitFor } from '@testing-library/react-native';
import { useEffect, type ComponentType, type ReactElement } from 'react';
import { Text } from 'react-native';

import { AppFrame } from '@/app/AppFrame';
import type { ServiceProps } from '@/app/ThemedApp';
import type { Language } from '@/i18n/languages';
import { memoryLanguagePreferences } from '@/i18n/languageStore';
import type { RouteName } from '@/navigation/routes';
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
  /** Devices that do what the test says. */
  devices?: Partial<ServiceProps>;
  /** What the screen is opened with. */
  params?: object;
  /** Other screens that can be opened from here; each shows only its route's name. */
  routes?: RouteName[];
}

// Whole screens take their time on a busy machine.
configure({ asyncUtilTimeout: 5000 });

const Stack = createNativeStackNavigator();

/** Where the tested screen was opened: a form goes back there when it is done. */
function Opener({ navigation, route: { params } }: NativeStackScreenProps<ParamListBase>) {
  useEffect(() => navigation.navigate('Screen', params), [navigation, params]);
  return null;
}

/**
 * Draws a screen, or just an element, in the running app: real providers, a server that answers what the test
 * says, a signed-in cashier. Resolves when the session is restored.
 */
export async function renderInApp(
  content: ReactElement | ComponentType<never>,
  {
    server = fakeServer(),
    hub = fakeHub(),
    language = 'en',
    signedIn = true,
    devices,
    params,
    routes = [],
  }: AppOptions = {},
) {
  const Screen = typeof content === 'function' ? (content as ComponentType) : () => content;
  const sessionProps = {
    tokenStore: memoryTokenStore(signedIn ? 'refresh' : null),
    fetchImpl: server.fetchImpl,
    retryDelaysMs: [],
    hubFactory: hub.hubFactory,
    languagePreferences: memoryLanguagePreferences(language),
    ...devices,
  };
  const Restored = (props: object) => (useAuth().status === 'restoring' ? null : <Screen {...props} />);
  render(
    <AppFrame sessionProps={sessionProps} still>
      <Stack.Navigator>
        <Stack.Screen name="Opener" component={Opener} initialParams={params} />
        <Stack.Screen name="Screen" component={Restored} />
        {routes.map((name) => (
          <Stack.Screen key={name} name={name}>
            {() => <Text>{name}</Text>}
          </Stack.Screen>
        ))}
      </Stack.Navigator>
    </AppFrame>,
  );
  await waitFor(() => expect(screen.toJSON()).not.toBeNull());
  return { server, hub };
}
