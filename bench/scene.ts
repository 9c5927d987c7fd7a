import type { Page } from '@playwright/test';

import type { Product } from '../src/features/catalog/products/product';

/** Two phones of the same kind: one runs the app, signed in, the other what it is measured against. */
export interface Stage {
  /** The address of the service that both phones talk to. */
  url: string;
  app: Page;
  bare: Page;
  /** In stock and sold without a prescription. */
  products: Product[];
  /** How often to measure. */
  times: number;
}

/** One row of the table. */
export interface Result {
  feeling: string;
  unit: 'ms' | 'frames' | 'MB' | 'kB';
  app: number;
  yardstick: number;
  /**
   * The app's limit: so many times the yardstick, so much more than it, or a fixed figure. A row without a goal only
   * informs.
   */
  goal?: { times: number } | { more: number } | { most: number };
}

export type Scene = (stage: Stage) => Promise<Result[]>;

/** Browsers draw sixty pictures a second. */
export const FRAME_MS = 1000 / 60;

export const byId = (testID: string) => `[data-testid="${testID}"]`;

/** Measures both by turns, so that a busy moment of the machine meets both, and gives their middle figures. */
export async function inTurn(times: number, app: () => Promise<number>, yardstick: () => Promise<number>) {
  const figures = { app: [] as number[], yardstick: [] as number[] };
  for (let time = 0; time < times; time += 1) {
    figures.app.push(await app());
    figures.yardstick.push(await yardstick());
  }
  return { app: median(figures.app), yardstick: median(figures.yardstick) };
}

export function median(figures: number[]): number {
  return figures.sort((one, other) => one - other)[Math.floor(figures.length / 2)] ?? NaN;
}
