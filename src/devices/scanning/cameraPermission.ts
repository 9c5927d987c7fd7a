import { t } from '@/i18n/translate';
import { DeviceError } from '@/platform/DeviceError';
import { askToUse, mayUse } from '@/platform/permission';

/** The answers to the question for the camera; "blocked" when the user doesn't want to be asked again. */
export type CameraPermission = 'granted' | 'denied' | 'blocked';

/** Asks the user for the camera, unless it is allowed already. */
export async function requestCameraPermission(): Promise<CameraPermission> {
  if (await mayUse('camera')) return 'granted';
  const answer = await askToUse('camera', {
    title: t('scanner.permissionTitle'),
    message: t('scanner.permissionMessage'),
    buttonPositive: t('scanner.allow'),
    buttonNegative: t('scanner.notNow'),
  });
  return answer === 'never_ask_again' ? 'blocked' : answer;
}

/** Fails, in words for the user, unless the camera may be used. */
export async function requireCamera(ask = requestCameraPermission): Promise<void> {
  const answer = await ask();
  if (answer === 'blocked') throw new DeviceError('camera_blocked', t('scanner.cameraBlocked'));
  if (answer !== 'granted') throw new DeviceError('camera_denied', t('scanner.cameraDenied'));
}
