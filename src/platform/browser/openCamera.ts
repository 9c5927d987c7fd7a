import { element } from './element';
import { photoOf } from './shrinkPhoto';
import { DeviceError } from '../DeviceError';
import type { CapturedImage } from '../nativeModules';

export interface Camera {
  /** What it sees. */
  video: HTMLVideoElement;
  /** Whether the camera can focus; a fixed one sees small print only from afar. */
  autofocus: boolean;
  takePhoto: () => Promise<CapturedImage>;
  close: () => void;
}

/** Opens the camera that looks away from the user; fails with "permission_denied" or "no_camera". */
export async function openCamera(width: number, height: number): Promise<Camera> {
  const wanted = { facingMode: 'environment', width: { ideal: width }, height: { ideal: height } };
  const stream = await navigator.mediaDevices.getUserMedia({ video: wanted }).catch((error: DOMException) => {
    throw new DeviceError(
      error.name === 'NotAllowedError' ? 'permission_denied' : 'no_camera',
      error.message,
    );
  });
  const video = element('video', { srcObject: stream, muted: true, playsInline: true });
  await video.play();
  return {
    video,
    autofocus: stream.getVideoTracks().some((track) => 'focusMode' in track.getCapabilities()),
    takePhoto: () => photoOf(video, video.videoWidth, video.videoHeight),
    close: () => stream.getTracks().forEach((track) => track.stop()),
  };
}
