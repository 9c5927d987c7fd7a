import { useNetInfo } from '@react-native-community/netinfo';

/** Whether the device has no network; as long as that isn't known, it has one. */
export function useIsOffline(): boolean {
  return useNetInfo().isConnected === false;
}
