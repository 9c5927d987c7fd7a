/*
 * Checks when a write keeps its idempotency key and when it gets a new one. `keysOf` plays a list
 * of writes against one fresh store and turns the keys into letters by first appearance, so "aba"
 * means that the third write reused the first key.
 */
import { createWriteKeys } from './createWriteKeys';

/** Sends writes one after another, each "METHOD /path body" and "lost" or answered; names the keys a, b, c… */
function keysOf(...writes: string[]): string {
  const keys = createWriteKeys();
  const seen: string[] = [];
  return writes
    .map((write) => {
      // Split at spaces, so a body must be a single word; "-" stands in where the body doesn't
      // matter.
      const [method = '', path = '', said = '', lost] = write.split(' ');
      const key = keys.begin({ method, path: `/api/v1${path}`, said });
      if (!lost) keys.answered(key);
      if (!seen.includes(key)) seen.push(key);
      return 'abcdef'.charAt(seen.indexOf(key));
    })
    .join('');
}

// "/sales/deliveries" has no id, so a POST there is about its whole sentence and a lost one
// survives other writes. "/users/cashier/activate" is about "/users/cashier", so it drops the lost
// deactivate. A PUT without an id is about its path, so "off" drops the lost "on".
it.each([
  ['the same write after a lost answer', 'aa', ['POST /sales/deliveries 1 lost', 'POST /sales/deliveries 1']],
  ['the same write after an answer', 'ab', ['POST /sales/deliveries 1', 'POST /sales/deliveries 1']],
  ['a corrected write', 'ab', ['POST /sales/deliveries 1 lost', 'POST /sales/deliveries 2']],
  [
    'a write after others were saved in between',
    'abca',
    [
      'POST /sales/deliveries 1 lost',
      'POST /sales/deliveries 2',
      'PUT /customers/7 x',
      'POST /sales/deliveries 1',
    ],
  ],
  [
    'closed, opened and closed again',
    'abc',
    [
      'POST /users/cashier/deactivate - lost',
      'POST /users/cashier/activate -',
      'POST /users/cashier/deactivate -',
    ],
  ],
  [
    'one pack, another and the first again',
    'abc',
    [
      'POST /catalog/products/7f3e/packs/1/default - lost',
      'POST /catalog/products/7f3e/packs/2/default -',
      'POST /catalog/products/7f3e/packs/1/default -',
    ],
  ],
  [
    'a setting switched there and back',
    'abc',
    ['PUT /organization/settings on lost', 'PUT /organization/settings off', 'PUT /organization/settings on'],
  ],
])('gives %s the keys %s', (_case, keys, writes) => {
  expect(keysOf(...writes)).toBe(keys);
});
