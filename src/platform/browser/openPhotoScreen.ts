/*
 * Turns an overlay with a camera view into one awaited answer: true from the main button, false
 * from the close button or the overlay's own ways out. The camera is left running for the caller
 * to close.
 */
import { element } from './element';
import type { Camera } from './openCamera';
import { openOverlay } from './openOverlay';
import { screenWords } from './screenWords';
import type { CapturedImage } from '../nativeModules';

/** Shows what the camera sees until the user takes the photo, or leaves without one. */
export async function openPhotoScreen(camera: Camera): Promise<CapturedImage | null> {
  const words = screenWords();
  // The promise's body runs at once, so the real function is in place before any answer can come.
  let close = () => {};
  const isTaken = await new Promise<boolean>((leave) => {
    close = openOverlay(
      { name: words.takePhoto, look: 'camera', onLeave: () => leave(false) },
      element('div', { className: 'view' }, camera.video),
      element(
        'div',
        { className: 'panel buttons' },
        element('button', { className: 'main', onclick: () => leave(true) }, words.takePhoto),
      ),
      element('button', { className: 'close', ariaLabel: words.close, onclick: () => leave(false) }, '×'),
    );
  });
  const photo = isTaken ? await camera.takePhoto() : null;
  close();
  return photo;
}
