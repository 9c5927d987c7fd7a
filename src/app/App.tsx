import { SafeAreaProvider } from 'react-native-safe-area-context';

import { MotionProvider } from '@/components/motion/MotionProvider';
import type { LanguagePreferences } from '@/i18n/languagePreferences';
import { LanguageProvider } from '@/i18n/LanguageProvider';
import { FollowUpReminders } from '@/notifications/FollowUpReminders';
import { startMetrics } from '@/platform/startMetrics';

import { AppNavigator } from './AppNavigator';
import { ThemedApp, type ServiceProps } from './ThemedApp';

interface AppProps {
  /** Stand-ins for the app's services; a normal start gives none. */
  sessionProps?: ServiceProps & { languagePreferences?: LanguagePreferences };
}

/** The root of everything that is drawn. */
export function App({ sessionProps = {} }: AppProps) {
  const { languagePreferences, ...services } = sessionProps;
  return (
    <SafeAreaProvider initialMetrics={startMetrics()}>
      <LanguageProvider preferences={languagePreferences}>
        <MotionProvider>
          <ThemedApp sessionProps={services}>
            <AppNavigator />
            <FollowUpReminders />
          </ThemedApp>
        </MotionProvider>
      </LanguageProvider>
    </SafeAreaProvider>
  );
}
