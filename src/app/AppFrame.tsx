import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { MotionProvider } from '@/components/motion/MotionProvider';
import { LanguageProvider } from '@/i18n/LanguageProvider';
import type { LanguagePreferences } from '@/i18n/languageStore';
import { NOTES_PLACES } from '@/platform/accessibility';
import { startMetrics } from '@/platform/startMetrics';
import { TAKES_STRAY_PRESSES } from '@/platform/strayPresses';
import { StrictLayout } from '@/platform/StrictLayout';

import { ThemedApp, type ServiceProps } from './ThemedApp';

export interface AppFrameProps {
  /** Stand-ins for the app's services; a normal start gives none. */
  sessionProps?: ServiceProps & { languagePreferences?: LanguagePreferences };
  /** Nothing moves, as when the system asks for less motion. */
  still?: boolean;
  children: ReactNode;
}

/** The window with its language and its services, before any screen is in it. */
export function AppFrame({ sessionProps = {}, still, children }: AppFrameProps) {
  const { languagePreferences, ...services } = sessionProps;
  return (
    <StrictLayout>
      <SafeAreaProvider initialMetrics={startMetrics()}>
        <LanguageProvider preferences={languagePreferences}>
          <MotionProvider override={still}>
            <View {...TAKES_STRAY_PRESSES} {...NOTES_PLACES} style={styles.window}>
              <ThemedApp sessionProps={services}>{children}</ThemedApp>
            </View>
          </MotionProvider>
        </LanguageProvider>
      </SafeAreaProvider>
    </StrictLayout>
  );
}

const styles = StyleSheet.create({
  window: { flex: 1 },
});
