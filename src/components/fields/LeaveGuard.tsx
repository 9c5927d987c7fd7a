import { useLeaveGuard, type GuardedNavigation, type LeaveGuardOptions } from './useLeaveGuard';

interface LeaveGuardProps extends LeaveGuardOptions {
  navigation: GuardedNavigation | null | undefined;
  dirty: boolean;
}

/** `useLeaveGuard` for screens that only ask, or that let themselves go by `allowLeaveRef`. */
export function LeaveGuard({ navigation, dirty, ...options }: LeaveGuardProps) {
  return useLeaveGuard(navigation, dirty, options).leaveDialog;
}
