/*
 * Registers two routes that answer a bill's photo with the next waiting reading of their own
 * queue, parsed for the branch. The picture is only checked; its content doesn't influence the
 * result.
 */
import type { BillReading } from '@/features/purchasing/billPhoto/billReading';

import { parseBill } from './parseBill';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Reads photographed bills of suppliers: by plain text recognition, and as an AI provider would. */
export function billPhotoRoutes({ post }: Api, { readings }: Service): void {
  const routes = [
    ['/imports/invoice-photo', 'bill', 'ocr'],
    ['/purchasing/invoice-photo/understand', 'billPhoto', 'ai'],
  ] as const;
  // The table above is const, so kind keeps its literal type and can index readings.
  for (const [path, kind, readBy] of routes) {
    post(path, 'purchases.create', ({ branch, body }): BillReading => {
      const { content } = (body ?? {}) as { content?: unknown };
      // This runs before the queue is touched, so a refused image uses up no reading.
      imageOf({ image: content }, 'label.image_invalid');
      const reading = parseBill(readings[kind].shift() ?? '', branch);
      return { ...(reading ?? refuse('import.photo_no_table')), readBy };
    });
  }
}
