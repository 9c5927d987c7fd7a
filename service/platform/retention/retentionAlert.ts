import type { platform } from '@/i18n/en/platform';

import { announce } from '../../notifications/announce';
import type { Service } from '../../server/service';

export type RetentionAlert = keyof typeof platform.retention.alert;

/** Tells those who run retention that it needs them; `year` is the financial year that it is about. */
export function alertOperators(service: Service, alert: RetentionAlert, year?: string): void {
  announce(service, {
    type: 'platform.retention_alert',
    payload: { alert, ...(year && { financialYear: year }) },
  });
}
