import type { HostInstance } from 'react-native';

import { element } from './element';
import { SCREEN_STYLE } from './screenStyle';
import { holdKeyboard } from '../dialog.web';

interface OverlayOptions {
  name: string;
  /** "camera" fills the window, "card" stands in its middle. */
  look: 'camera' | 'card';
  /** Escape and the browser's way back. */
  onLeave: () => void;
}

/** Shows a screen over the whole app, where a device would show a native one; the answer closes it. */
export function openOverlay({ name, look, onLeave }: OverlayOptions, ...content: Node[]): () => void {
  const style = element('style', {}, SCREEN_STYLE);
  const screen = element('dialog', { className: `screen ${look}`, ariaLabel: name }, style, ...content);
  // The keyboard is held below, together with the app's own dialogs.
  screen.oncancel = (event) => event.preventDefault();
  document.body.append(screen);
  screen.showModal();
  const leave = () => {
    onLeave();
    return true;
  };
  const releaseKeyboard = holdKeyboard(screen as unknown as HostInstance, leave);
  return () => {
    releaseKeyboard();
    // Closing gives the focus back to where it was.
    screen.close();
    screen.remove();
  };
}
