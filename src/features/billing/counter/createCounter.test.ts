import type { ApiClient } from '@/api/createApiClient';
import { testProduct } from '@/testing/products';

import { createCounter } from './createCounter';

const dolo = testProduct({ id: 'dolo', name: 'Dolo 650' });
const pastSale = {
  number: 'INV-1',
  customerId: null,
  lines: [
    {
      productId: 'dolo',
      productName: 'Dolo 650',
      saleUnitName: 'Strip of 10',
      unitsPerSaleUnit: 10,
      quantity: 4,
      baseUnits: 40,
    },
  ],
};

test('a past sale that arrives under a payment leaves the paid bill where it is', async () => {
  const answers: Record<string, unknown> = {
    '/api/v1/sales/invoices/old': pastSale,
    '/api/v1/catalog/products/dolo': dolo,
    '/api/v1/sales/quote': { payable: 30, warnings: [], lines: [] },
    '/api/v1/sales/invoices': { id: 'new', number: 'INV-2' },
  };
  const answer = async (path: string) => answers[path];
  const api = { get: answer, post: answer } as unknown as ApiClient;
  const { bills, paying, addProduct, repeatInvoice, sell } = createCounter({
    api,
    branchId: 'main',
    toast: () => () => {},
  });
  const paid = bills.get().shown;
  addProduct(paid.key, dolo);
  paying.set(true);
  await repeatInvoice('old');
  expect(bills.get().shown.key).toBe(paid.key);

  await sell({
    branchId: 'main',
    customerId: null,
    lines: [],
    prescription: null,
    notes: null,
    payments: [],
    expectedPayable: 30,
  });
  expect(bills.get().shown).toMatchObject({ number: 1, lines: [] });
  expect(bills.get().held).toMatchObject([{ number: 2, lines: [{ quantity: '4' }] }]);
});
