/*
 * Checks the chat links: which phones end up in the address, how the message is encoded, and that
 * a receipt from a fake server arrives fenced as a block.
 */
import { Linking } from 'react-native';

import { CHAT_URL } from '@/api/config';
import { clientOf } from '@/testing/clientOf';
import { fakeServer } from '@/testing/fakeServer';

import { whatsAppInvoice, whatsAppTo } from './whatsApp';

// Ten digits get 91 in front, and twelve that begin with 91 stay; eleven digits or another prefix
// leave the number empty.
test.each([
  ['98200 12345', '919820012345'],
  ['+91 98200-12345', '919820012345'],
  ['098200 12345', ''],
  ['449820012345', ''],
  [null, ''],
])('a chat with %p is opened for the number %p', (phone, number) => {
  expect(whatsAppTo(phone, 'Bill 7 & 8')).toBe(`${CHAT_URL}/${number}?text=Bill%207%20%26%208`);
});

test('a receipt keeps its columns in the chat', async () => {
  const openURL = jest.spyOn(Linking, 'openURL').mockResolvedValue(undefined);
  const server = fakeServer({ 'GET /api/v1/sales/invoices/i1/print/text?width=32': () => 12.5 });
  await whatsAppInvoice(clientOf(server), { id: 'i1', customerMobile: '9820012345' });
  const [address = ''] = openURL.mock.calls[0] ?? [];
  expect(new URL(address).searchParams.get('text')).toBe('```\n12.5\n```');
});
