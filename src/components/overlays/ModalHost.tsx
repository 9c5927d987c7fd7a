import { Activity } from 'react';

import { OpenModal, type ModalProps } from './OpenModal';
import { PortalBridge } from './PortalBridge';
import { useOpening } from './useOpening';
import { usePresence } from './usePresence';

export interface ModalHostProps extends ModalProps {
  /** Draws it ahead, out of sight, whenever the app has nothing else to do: it opens faster. */
  prepared?: boolean;
}

/** What stands under every dialog and sheet. A closed one costs its screen nothing. */
export function ModalHost({ prepared = false, ...modal }: ModalHostProps) {
  const isPresent = usePresence(modal.visible);
  // As soon as one has gone, the next one is prepared.
  const next = useOpening(!isPresent);
  if (!isPresent && !prepared) return null;
  return (
    <PortalBridge>
      <Activity key={next} mode={isPresent ? 'visible' : 'hidden'}>
        <OpenModal {...modal} />
      </Activity>
    </PortalBridge>
  );
}
