import { lookAround } from '../../e2e/calmHands';
import { openApp } from '../openApp';
import { openCounter } from '../openCounter';
import { devTools } from '../openPhone';
import type { Scene } from '../scene';

const MANY = 100;
const FEW = 3;

/**
 * A browser goes on compiling what runs often and keeps megabytes of that, which would hide what the app keeps.
 * So this one compiles nothing, as an Android app doesn't on the phone either.
 */
const NO_COMPILER = ['--js-flags=--jitless'];

export const selling: Scene = async ({ url, products, times }) => {
  const app = await openApp(url, { browserFlags: NO_COMPILER });
  await openCounter(app);
  const session = await devTools(app);
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
  };
  const sell = async (sale: number) => {
    await app.getByTestId('billing-add').tap();
    const field = app.getByTestId('product-picker-search');
    await field.fill(products[sale]?.barcodes[0]?.code ?? '');
    await field.press('Enter');
    await app.getByTestId('billing-pay').tap();
    // The app takes no press on what nobody can have seen.
    await lookAround(app);
    await app.getByRole('button', { name: 'Save invoice' }).tap();
    await app.getByTestId('cart-0').waitFor({ state: 'detached' });
  };

  await sell(0);
  const yardstick = await heap();
  for (let sale = 1; sale < (times > 1 ? MANY : FEW); sale += 1) await sell(sale);
  const figures = { app: await heap(), yardstick };
  await app.context().close();
  return [{ feeling: 'Memory after 100 sales', unit: 'MB', ...figures, goal: { times: 1.1 } }];
};
