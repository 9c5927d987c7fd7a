import { openCounter } from '../openCounter';
import { devTools } from '../openPhone';
import type { Scene } from '../scene';

const MANY = 100;
const FEW = 3;

export const selling: Scene = async ({ app, products, times }) => {
  await openCounter(app);
  const session = await devTools(app);
  const heap = async () => {
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
  };
  const sell = async (sale: number) => {
    await app.getByTestId('billing-add').click();
    const field = app.getByTestId('product-picker-search');
    await field.fill(products[sale]?.barcodes[0]?.code ?? '');
    await field.press('Enter');
    await app.getByTestId('billing-pay').click();
    await app.getByRole('button', { name: 'Save invoice' }).click();
    await app.getByTestId('cart-0').waitFor({ state: 'detached' });
  };

  await sell(0);
  const yardstick = await heap();
  for (let sale = 1; sale < (times > 1 ? MANY : FEW); sale += 1) await sell(sale);
  return [
    { feeling: 'Memory after 100 sales', unit: 'MB', app: await heap(), yardstick, goal: { times: 1.1 } },
  ];
};
