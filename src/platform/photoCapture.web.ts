/*
 * Takes photos in a browser, from a live camera or from an image file that the user chooses. Both
 * ways give an object with an `image`; when the photo screen or the file chooser comes back with
 * nothing, that empty result is passed on.
 */
import { openCamera } from './browser/openCamera';
import { openPhotoScreen } from './browser/openPhotoScreen';
import { photoOfFile } from './browser/shrinkPhoto';
import { chooseFile } from './chooseFile';
import type { PhotoCapture } from './nativeModules';

/** Enough for the small print of a whole page. */
const WIDTH = 3840;
const HEIGHT = 2160;

/** Browsers hide the camera from pages that came over plain HTTP. */
async function hasCamera(): Promise<boolean> {
  if (!('mediaDevices' in navigator)) return false;
  // A listing that fails counts as no camera, so `scanner` is false while picking is still
  // offered.
  const devices = await navigator.mediaDevices.enumerateDevices().catch(() => []);
  return devices.some(({ kind }) => kind === 'videoinput');
}

const browserPhotos: PhotoCapture = {
  isAvailable: async () => ({
    available: true,
    scanner: await hasCamera(),
    picker: true,
    onServer: true,
  }),

  async scan() {
    const camera = await openCamera(WIDTH, HEIGHT);
    const image = await openPhotoScreen(camera);
    camera.close();
    return image && { image };
  },

  async pick() {
    const file = await chooseFile('image/*');
    return file && { image: await photoOfFile(file) };
  },
};

export function photoCapture(): PhotoCapture {
  return browserPhotos;
}
