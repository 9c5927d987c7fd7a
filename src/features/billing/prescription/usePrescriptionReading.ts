import { useEffect, useRef, useState } from 'react';

import { useOcr } from '@/devices/photos/useOcr';
import { useAuth } from '@/session/useAuth';

import { captureFailure, readFailure } from './failureTexts';
import { readOnServer, type ReadPrescription } from './readPrescription';
import { PRESCRIPTION_RULES, reviewRows } from './reviewRow';
import { useReviewRows } from '../lineReview/useReviewRows';

/** How far a prescription has come on its way from paper to lines. */
type Stage =
  | { phase: 'start' | 'capturing' | 'reading' }
  | { phase: 'error'; message: string; offersPhoto: boolean }
  | ({ phase: 'review' } & ReadPrescription);

/** After these a photo that was taken before may still do. */
const CAMERA_FAILURES = ['scanner_unavailable', 'no_camera', 'camera_denied', 'camera_blocked'];

/** Takes the photo of a prescription, has it read and opens the products that were found. */
export function usePrescriptionReading(visible: boolean) {
  const { api, branch } = useAuth();
  const { ocr, picker } = useOcr();
  const [stage, setStage] = useState<Stage>({ phase: 'start' });
  const { rows, setRows, change, choose } = useReviewRows(PRESCRIPTION_RULES);

  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = visible;
    return () => {
      isOpen.current = false;
    };
  }, [visible]);

  const fail = (message: string, offersPhoto = false) => setStage({ phase: 'error', message, offersPhoto });

  const read = async (source: 'scan' | 'pick', reader: typeof readOnServer) => {
    if (!ocr || !branch) return;
    setStage({ phase: 'capturing' });
    const { capture, failure } = await ocr[source]().then(
      (photo) => ({ capture: photo, failure: undefined }),
      ({ code = '' }: { code?: string }) => ({ capture: null, failure: code }),
    );
    // The photo of a sheet that was closed meanwhile must not be sent.
    if (!isOpen.current) return;
    if (failure !== undefined) {
      fail(captureFailure(failure), picker && reader === readOnServer && CAMERA_FAILURES.includes(failure));
      return;
    }
    if (!capture) {
      setStage({ phase: 'start' });
      return;
    }
    if (!capture.image?.base64) {
      fail(captureFailure('no_image'));
      return;
    }

    setStage({ phase: 'reading' });
    await reader(api, branch.branchId, capture.image).then(
      (answer) => {
        const lines = reviewRows(answer.reading);
        setRows(lines);
        setStage({ phase: 'review', ...answer });
        for (const { key, chosen } of lines) if (chosen) void choose(key, chosen);
      },
      (error: Error) => fail(readFailure(error)),
    );
  };

  return { stage, rows, read, change, choose, startAgain: () => setStage({ phase: 'start' }) };
}
