/*
 * Carries React contexts across a portal. Paper mounts the children of a `Portal` under its host,
 * where they would find only the providers around that host. So each value is read where the
 * bridge itself is rendered and provided again inside the portal.
 */
import {
  NavigationContainerRefContext,
  NavigationContext,
  NavigationRouteContext,
} from '@react-navigation/native';
import { use, type ReactNode } from 'react';
import { Portal, ThemeProvider } from 'react-native-paper';

import { NotificationsContext } from '@/live/useNotifications';
import { AuthContext } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import { BaseThemeContext } from '../layout/BaseThemeContext';
import { BillingPathContext } from '../motion/useBillingPath';
import { LoopRegistryContext } from '../motion/useLoopRegistry';
import { RecentPicksContext } from '../session/useRecentPicks';

/**
 * Draws its content over everything else. The place where that happens stands above the session and the
 * navigation, so the bridge takes along what the content would find on its screen.
 */
export function PortalBridge({ children }: { children: ReactNode }) {
  // A context that dialog content needs has to be both read here and provided below. One left out
  // raises no error here: the content gets the host's value or the default. Reading also
  // subscribes, so an open dialog follows later changes.
  const container = use(NavigationContainerRefContext);
  const navigation = use(NavigationContext);
  const route = use(NavigationRouteContext);
  const auth = use(AuthContext);
  const notifications = use(NotificationsContext);
  const billingPath = use(BillingPathContext);
  const loops = use(LoopRegistryContext);
  const recentPicks = use(RecentPicksContext);
  // Called on its own line because a hook behind `??` would run only sometimes. Its theme counts
  // only where no base theme is provided.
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
