/*
 * Puts the screens in the app's frame and mounts three helpers beside the navigator. As its
 * siblings they stay mounted whichever page is open, and they can use the services of the frame.
 */
import { LostBranchDialog } from '@/components/session/LostBranchDialog';
import { ScanIndexSync } from '@/devices/scanning/syncScanIndex';
import { FollowUpReminders } from '@/notifications/FollowUpReminders';

import { AppFrame, type AppFrameProps } from './AppFrame';
import { AppNavigator } from './AppNavigator';

/** The root component of the app. */
export function App({ sessionProps }: Pick<AppFrameProps, 'sessionProps'>) {
  return (
    <AppFrame sessionProps={sessionProps}>
      <AppNavigator />
      <LostBranchDialog />
      <FollowUpReminders />
      <ScanIndexSync />
    </AppFrame>
  );
}
