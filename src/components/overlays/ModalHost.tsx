import { OpenModal, type ModalProps } from './OpenModal';
import { PortalBridge } from './PortalBridge';
import { usePresence } from './usePresence';

/** What stands under every dialog and sheet. A closed one costs its screen nothing. */
export function ModalHost(modal: ModalProps) {
  const isPresent = usePresence(modal.visible);
  if (!isPresent) return null;
  return (
    <PortalBridge>
      <OpenModal {...modal} />
    </PortalBridge>
  );
}
