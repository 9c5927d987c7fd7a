import { useOcr } from '@/devices/photos/useOcr';
import { useVoice } from '@/devices/voice/useVoice';
import { useAuth } from '@/session/useAuth';

/** What the user may do at this counter, and which help the device offers. */
export function useSellingRights() {
  const { can } = useAuth();
  const hasVoice = useVoice().available;
  const hasPhotos = useOcr().available;
  const canSell = can('sales.create');
  const canSearch = can('catalog.view');
  return {
    canSell,
    canAdd: canSell && canSearch,
    canSpeak: canSell && canSearch && hasVoice,
    canReadPrescriptions: canSell && canSearch && hasPhotos,
  };
}
