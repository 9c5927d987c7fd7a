import type { ApiClient } from '@/api/createApiClient';
import type { CapturedImage } from '@/platform/nativeModules';

interface NamedProduct {
  productId: string;
  name: string;
}

/** What the server reads off a label, and which product it takes it for. */
export interface LabelReading {
  status: string;
  match?: (NamedProduct & { confidence: string }) | null;
  choices?: NamedProduct[] | null;
  readName?: string | null;
}

const TIMEOUT_MS = 15_000;

export function readPackLabel(api: ApiClient, { base64, mediaType }: CapturedImage): Promise<LabelReading> {
  const photo = { image: base64, mediaType };
  return api.post('/api/v1/catalog/labels/read', photo, { asks: true, timeoutMs: TIMEOUT_MS });
}

/** The one product that the label names for certain; otherwise the user is offered the `choices`. */
export function certainMatch({ status, match }: LabelReading): NamedProduct | null {
  return status === 'Matched' && match?.confidence === 'High' ? match : null;
}
