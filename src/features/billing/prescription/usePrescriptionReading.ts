import { useEffect, useRef, useState } from 'react';

import { outcomeOf } from '@/data/outcomeOf';
import { useOcr } from '@/devices/photos/useOcr';
import { useAuth } from '@/session/useAuth';

import { readOnServer, type ReadPrescription } from './prescriptionReading';
import { PRESCRIPTION_RULES, reviewRows } from './prescriptionRow';
import { captureFailure, readFailure } from './prescriptionTexts';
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
    const { result: capture, failure } = await outcomeOf(() => ocr[source]());
    if (failure) {
      const { code = '' } = failure as { code?: string };
      fail(captureFailure(code), picker && reader === readOnServer && CAMERA_FAILURES.includes(code));
      return;
    }
    // The photo of a sheet that was closed meanwhile must not be sent.
    if (!isOpen.current) return;
    if (!capture) {
      setStage({ phase: 'start' });
      return;
    }
    const { image } = capture;
    if (!image?.base64) {
      fail(captureFailure('no_image'));
      return;
    }

    setStage({ phase: 'reading' });
    const read = await outcomeOf(async () => {
      const answer = await reader(api, branch.branchId, image);
      return { answer, lines: reviewRows(answer.reading) };
    });
    if (read.failure) {
      fail(readFailure(read.failure));
      return;
    }
    const { answer, lines } = read.result;
    setRows(lines);
    setStage({ phase: 'review', ...answer });
    for (const { key, chosen } of lines) if (chosen) void choose(key, chosen);
  };

  return { stage, rows, read, change, choose, startAgain: () => setStage({ phase: 'start' }) };
}
