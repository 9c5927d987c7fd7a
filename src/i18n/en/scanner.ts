/**
 * Messages for scanning with a camera, a photo or a keyboard scanner, kept in `first` so that a
 * browser can show them without another download. Most tell the user what to do next when scanning
 * fails. `unknownBarcode` needs a `code` and `readNotInProducts` a `name`. `permissionMessage`
 * promises where pictures are read and that they are not kept, so it must change together with
 * that behaviour.
 */
export const scanner = {
  playServices: 'Camera scanning needs Google Play services.',
  useKeyboardScanner: 'The browser has no camera scanner. Use a USB barcode scanner or type the code.',
  photoTooLarge: 'The photo is too large to send. Take it again.',
  noBarcode: 'No barcode found in the photo. Hold it steady and fill the frame.',
  cameraDenied: 'Allow the camera to scan medicines. You can still type the name or barcode.',
  cameraBlocked: 'Camera access is off for Tarvelo. Turn it on in Settings › Apps › Tarvelo › Permissions.',
  noCamera: 'This device has no camera that can scan.',
  fixedFocus: "This camera can't focus close. Hold the box about 30 cm away.",
  noIndexOffline:
    "Can't download the product list: no connection. Barcodes and names can't be matched until it downloads.",
  doneRetry: 'Nothing was added. Tap Done to try again.',
  permissionTitle: 'Use the camera to scan medicines?',
  permissionMessage:
    "Tarvelo looks for the barcode or the name on the box. Frames are read on this device and are not kept. Only if this device can't read a label itself, a small picture of it is sent to your Tarvelo server to read, and is not kept there either.",
  allow: 'Allow',
  notNow: 'Not now',
  unknownBarcode: 'Unknown barcode {{code}}',
  readNotInProducts: 'Read “{{name}}” — not in your products',
};
