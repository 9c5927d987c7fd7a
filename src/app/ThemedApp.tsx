/*
 * Builds the tree of providers around the app's screens, from the theme on the outside to the
 * navigation container on the inside. Replacement services come in through one optional prop and
 * are dealt out to the providers that use them; whatever is not picked out goes to the session.
 * The nesting order matters, since a component can read only the contexts that stand above it.
 */
import { NavigationContainer } from '@react-navigation/native';
import type { ComponentProps, ReactNode } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { Portal, ThemeProvider } from 'react-native-paper';

import { SnackbarProvider } from '@/components/feedback/SnackbarProvider';
import { BottomInsetProvider } from '@/components/layout/BottomInsetProvider';
import { useMotion } from '@/components/motion/useMotion';
import { PageLayer } from '@/components/overlays/DialogLayer';
import { RecentPicksProvider } from '@/components/session/RecentPicksProvider';
import { FilePickerContext, type FilePicker } from '@/devices/files/filePicker';
import { OcrProvider } from '@/devices/photos/OcrProvider';
import type { OcrDevice } from '@/devices/photos/useOcr';
import type { LiveCamera } from '@/devices/scanning/nativeLiveCamera';
import type { BarcodeScanner } from '@/devices/scanning/scanResult';
import { BarcodeScannerContext, LiveCameraContext } from '@/devices/scanning/useBarcodeScanner';
import type { SpeechRecognizer } from '@/devices/voice/speechRecognizer';
import type { VoicePreferenceStore } from '@/devices/voice/voicePreferences';
import { VoiceProvider } from '@/devices/voice/VoiceProvider';
import { clearAllBillDrafts } from '@/features/billing/bill/billDrafts';
import { useLanguage } from '@/i18n/useLanguage';
import { NotificationsProvider } from '@/live/NotificationsProvider';
import { navigationRef } from '@/navigation/openScreen';
import { BadgeProvider } from '@/notifications/BadgeProvider';
import { InboxProvider } from '@/notifications/InboxProvider';
import { LiveToasts } from '@/notifications/LiveToasts';
import { SessionProvider } from '@/session/SessionProvider';
import { navigationTheme } from '@/theme/theme';
import { useChosenTheme } from '@/theme/useChosenTheme';

import { windowTitle } from './windowTitle';

/** Stand-ins for the app's services in tests and in the gallery. A normal start gives none. */
export interface ServiceProps
  extends
    Omit<ComponentProps<typeof SessionProvider>, 'children' | 'clearAllBillDrafts'>,
    Pick<ComponentProps<typeof NotificationsProvider>, 'hubFactory'> {
  /**
   * This and the next two reach their providers as undefined when left out, so the choice of a
   * default lies with those providers.
   */
  voiceRecognizer?: SpeechRecognizer;
  voicePreferences?: VoicePreferenceStore;
  ocr?: OcrDevice;
  /**
   * This and the next two go straight into a context, where a missing one becomes null rather than
   * undefined.
   */
  barcodeScanner?: BarcodeScanner;
  liveCamera?: LiveCamera;
  filePicker?: FilePicker;
}

interface ThemedAppProps {
  sessionProps?: ServiceProps;
  /** What stands inside the navigation container. */
  children: ReactNode;
}

/** Wraps the screens in all services that they rely on. */
export function ThemedApp({ sessionProps = {}, children }: ThemedAppProps) {
  // These hooks run above the providers rendered below, so they cannot draw on any of them, the
  // session included.
  const { language } = useLanguage();
  const { systemReduced } = useMotion();
  const theme = useChosenTheme(language, systemReduced);
  // Takes out what the other providers need; the rest is spread into SessionProvider. A service
  // added to ServiceProps must be picked out here too, or it ends up among the session's props.
  // The null defaults replace only undefined.
  const {
    hubFactory,
    voiceRecognizer,
    voicePreferences,
    ocr,
    barcodeScanner = null,
    liveCamera = null,
    filePicker = null,
    ...session
  } = sessionProps;
  // Content sent through a Portal is rendered at Portal.Host, so it sees the theme, snackbar,
  // voice, OCR and device contexts, but not the session, badges or navigation inside the host.
  // LiveToasts stands within the session and notifications but outside NavigationContainer, so it
  // has no navigation context. clearAllBillDrafts comes after the spread, so nothing in session
  // can replace it. Moving a provider changes what its neighbours can read.
  return (
    <ThemeProvider theme={theme}>
      <BottomInsetProvider>
        <SnackbarProvider>
          <VoiceProvider recognizer={voiceRecognizer} preferences={voicePreferences}>
            <OcrProvider ocr={ocr}>
              <BarcodeScannerContext value={barcodeScanner}>
                <LiveCameraContext value={liveCamera}>
                  <FilePickerContext value={filePicker}>
                    <View style={styles.window}>
                      <Portal.Host>
                        <StatusBar barStyle={theme.dark ? 'light-content' : 'dark-content'} />
                        <PageLayer>
                          <SessionProvider {...session} clearAllBillDrafts={clearAllBillDrafts}>
                            <NotificationsProvider hubFactory={hubFactory}>
                              <LiveToasts />
                              <InboxProvider>
                                <BadgeProvider>
                                  <RecentPicksProvider>
                                    <NavigationContainer
                                      ref={navigationRef}
                                      theme={navigationTheme(theme)}
                                      documentTitle={{ formatter: (options) => windowTitle(options?.title) }}
                                    >
                                      {children}
                                    </NavigationContainer>
                                  </RecentPicksProvider>
                                </BadgeProvider>
                              </InboxProvider>
                            </NotificationsProvider>
                          </SessionProvider>
                        </PageLayer>
                      </Portal.Host>
                    </View>
                  </FilePickerContext>
                </LiveCameraContext>
              </BarcodeScannerContext>
            </OcrProvider>
          </VoiceProvider>
        </SnackbarProvider>
      </BottomInsetProvider>
    </ThemeProvider>
  );
}

/**
 * The window must fill its parent, since the portal host and all screens take their room from it.
 */
const styles = StyleSheet.create({
  window: { flex: 1 },
});
