import type { Page } from '@playwright/test';

import { withoutNulls } from '../src/api/withoutNulls';

/** Writes of which the app only has to know that they are done. */
const ONLY_DONE =
  /^(POST|PUT) .+\/(accounts\/expenses|payment-methods|printer-profiles|branches|financial-years|document-numbering(?!\/standard)|hsn-codes\/.+\/rules|gst-rates\/rules)\b/;

/** Lets the server say no more than it must: nothing of what there is none of, and nothing to these writes. */
export async function letServerSayLittle(page: Page): Promise<void> {
  await page.route('**/api/v1/**', async (route) => {
    const request = route.request();
    const response = await route.fetch();
    if (!response.headers()['content-type']?.includes('json')) return route.fulfill({ response });
    if (response.ok() && ONLY_DONE.test(`${request.method()} ${request.url()}`))
      return route.fulfill({ status: 204 });
    return route.fulfill({ response, json: withoutNulls(await response.json()) });
  });
}
