import { ApiError } from '@/api/ApiError';

/** The lines of a sale, from 0, that the server refused for want of stock. It names them in English only. */
export function shortLineIndexes(error: unknown): number[] {
  if (!(error instanceof ApiError) || error.code !== 'stock.insufficient') return [];
  return [...error.detail.matchAll(/^Line (\d+):/gm)].map(([, line]) => Number(line) - 1);
}
