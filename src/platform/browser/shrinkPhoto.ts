import { element } from './element';
import type { CapturedImage } from '../nativeModules';
import { readAsBase64 } from '../readAsBase64';

/** Small print stays readable at this size, and the photo small enough to send. */
const MAX_SIDE = 3000;
const QUALITY = 0.9;

/**
 * A chosen picture as a photo to send, made smaller. One that the browser can't read goes to the server as it
 * is.
 */
export async function photoOfFile(file: File): Promise<CapturedImage> {
  const picture = await createImageBitmap(file).catch(() => null);
  if (!picture) return { base64: await readAsBase64(file), mediaType: file.type };
  return photoOf(picture, picture.width, picture.height);
}

export async function photoOf(
  picture: CanvasImageSource,
  width: number,
  height: number,
): Promise<CapturedImage> {
  const scale = Math.min(1, MAX_SIDE / Math.max(width, height));
  const canvas = element('canvas', { width: width * scale, height: height * scale });
  canvas.getContext('2d')?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  const mediaType = 'image/jpeg';
  return { base64: canvas.toDataURL(mediaType, QUALITY).replace(/^.*,/, ''), mediaType };
}
