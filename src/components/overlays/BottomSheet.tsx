import { ModalHost } from './ModalHost';
import type { ModalProps } from './OpenModal';

/** A panel that comes up from the bottom edge. It closes when the caller says so. */
export function BottomSheet({ scroll = true, ...sheet }: Omit<ModalProps, 'presentation' | 'badge'>) {
  return <ModalHost {...sheet} presentation="sheet" scroll={scroll} />;
}
