import { refuse, type ErrorCode } from './refuse';

const BEGINNINGS = [Buffer.from([0xff, 0xd8, 0xff]), Buffer.from([0x89, 0x50, 0x4e, 0x47])];

/** The photo in a request's "image", which has to be a JPEG or PNG picture in Base64. */
export function imageOf(body: unknown, refusal: ErrorCode): Buffer {
  const { image } = (body ?? {}) as { image?: unknown };
  const photo = Buffer.from(typeof image === 'string' ? image : '', 'base64');
  const isPicture = BEGINNINGS.some((beginning) => photo.subarray(0, beginning.length).equals(beginning));
  return isPicture ? photo : refuse(refusal, { detail: 'Send a JPEG or PNG photo.' });
}
