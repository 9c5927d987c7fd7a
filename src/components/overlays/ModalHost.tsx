import {
  NavigationContainerRefContext,
  NavigationContext,
  NavigationRouteContext,
} from '@react-navigation/native';
import { Activity, use, useEffect, useState, type ReactNode } from 'react';
import { Keyboard } from 'react-native';
import { Portal, ThemeProvider } from 'react-native-paper';

import { NotificationsContext } from '@/live/useNotifications';
import { useScreenFocused } from '@/navigation/useScreenFocused';
import { AuthContext } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { OpenModal, type ModalProps } from './OpenModal';
import { useOpening } from './useDialogAbout';
import { BaseThemeContext } from '../layout/useSurface';
import { BillingPathContext } from '../motion/BillingPath';
import { LoopRegistryContext } from '../motion/LoopRegistry';
import { RecentPicksContext } from '../session/useRecentPicks';

export interface ModalHostProps extends ModalProps {
  /** Draws it ahead, out of sight, whenever the app has nothing else to do: it opens faster. */
  prepared?: boolean;
}

/**
 * Draws any dialog or sheet while it is open; a closed one costs its screen nothing. When another screen opens over its
 * own, it waits there out of sight, with all that was typed.
 */
export function ModalHost({ prepared = false, ...modal }: ModalHostProps) {
  const isPresent = usePresence(modal.visible);
  const isCovered = useCovered(modal.visible);
  const opening = useOpening(modal.visible);
  if (!isPresent && !prepared) return null;
  return (
    <PortalBridge>
      {/* As soon as one has gone, the next one is prepared. Opened while it still leaves, it begins anew, too. */}
      <Activity key={isPresent ? opening : opening + 1} mode={isPresent && !isCovered ? 'visible' : 'hidden'}>
        <OpenModal {...modal} />
      </Activity>
    </PortalBridge>
  );
}

/**
 * Draws its content over everything else. The place where that happens stands above the session and the
 * navigation, so the bridge takes along what the content would find on its screen.
 */
function PortalBridge({ children }: { children: ReactNode }) {
  const container = use(NavigationContainerRefContext);
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  const auth = use(AuthContext);
  const notifications = use(NotificationsContext);
  const billingPath = use(BillingPathContext);
  const loops = use(LoopRegistryContext);
  const recentPicks = use(RecentPicksContext);
  const theme = useAppTheme();
  const pageTheme = use(BaseThemeContext) ?? theme;

  return (
    <Portal>
      <NavigationContainerRefContext value={container}>
        <NavigationContext value={navigation}>
          <NavigationRouteContext value={route}>
            <AuthContext value={auth}>
              <NotificationsContext value={notifications}>
                <BillingPathContext value={billingPath}>
                  <LoopRegistryContext value={loops}>
                    <RecentPicksContext value={recentPicks}>
                      <ThemeProvider theme={pageTheme}>{children}</ThemeProvider>
                    </RecentPicksContext>
                  </LoopRegistryContext>
                </BillingPathContext>
              </NotificationsContext>
            </AuthContext>
          </NavigationRouteContext>
        </NavigationContext>
      </NavigationContainerRefContext>
    </Portal>
  );
}

/** By then every dialog and sheet has faded out. */
const LEAVING_MS = 300;

/** Whether something is shown or still on its way out. */
function usePresence(visible: boolean): boolean {
  const [isPresent, setIsPresent] = useState(visible);
  if (visible && !isPresent) setIsPresent(true);

  useEffect(() => {
    if (visible || !isPresent) return;
    const timer = setTimeout(() => setIsPresent(false), LEAVING_MS);
    return () => clearTimeout(timer);
  }, [visible, isPresent]);

  return isPresent;
}

/**
 * Whether its screen was covered while it was open. What a covered screen asks, such as whether to discard what was
 * typed there, is to be seen at once.
 */
function useCovered(visible: boolean): boolean {
  const isInFront = useScreenFocused();
  const [latest, setLatest] = useState({ wasSeen: false, isCovered: false });
  const wasSeen = visible && (latest.wasSeen || isInFront);
  const isCovered = visible ? wasSeen && !isInFront : latest.isCovered;
  if (wasSeen !== latest.wasSeen || isCovered !== latest.isCovered) setLatest({ wasSeen, isCovered });

  useEffect(() => {
    if (isCovered) Keyboard.dismiss();
  }, [isCovered]);

  return isCovered;
}

/** A panel that comes up from the bottom edge. It closes when the caller says so. */
export function BottomSheet({ scroll = true, ...sheet }: Omit<ModalProps, 'presentation' | 'badge'>) {
  return <ModalHost {...sheet} presentation="sheet" scroll={scroll} />;
}
