/*
 * Registers two routes that turn a bill's photo into a BillReading and differ only in the queue of
 * readings they use and in how they are marked. The words come from that queue, not from the
 * picture, which is merely checked.
 */
import type { BillReading } from '@/features/purchasing/billPhoto/billReading';

import { parseBill } from './parseBill';
import { countAiCall } from '../platform/aiCalls';
import type { Api } from '../server/api';
import { imageOf } from '../server/imageOf';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** Reads photographed bills of suppliers: by plain text recognition, and as an AI provider would. */
export function billPhotoRoutes({ post }: Api, service: Service): void {
  const routes = [
    ['/imports/invoice-photo', 'bill', 'ocr'],
    ['/purchasing/invoice-photo/understand', 'billPhoto', 'ai'],
  ] as const;
  for (const [path, kind, readBy] of routes) {
    post(path, 'purchases.create', ({ user, branch, body }): BillReading => {
      const { content } = (body ?? {}) as { content?: unknown };
      imageOf({ image: content }, 'label.image_invalid');
      // The call is counted before the words are parsed, so a photo without a table counts too.
      if (readBy === 'ai') countAiCall(service, user.organizationId, 'purchasing.invoice_photo');
      // shift removes the oldest reading, so each one answers a single request.
      const reading = parseBill(service.readings[kind].shift() ?? '', branch);
      return { ...(reading ?? refuse('import.photo_no_table')), readBy };
    });
  }
}
