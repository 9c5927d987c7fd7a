import { CHAT_URL } from '@/api/config';
import type { ApiClient } from '@/api/createApiClient';
import { openLink } from '@/platform/openLink';

interface InvoiceReference {
  id: string;
  /** The present one, also for an old bill. */
  customerMobile: string | null;
}

/** The link that opens a chat with a text ready to send; without a usable phone the user picks the chat. */
export function whatsAppTo(phone: string | null | undefined, text: string): string {
  return `${CHAT_URL}/${internationalNumber(phone ?? '')}?text=${encodeURIComponent(text)}`;
}

/** Opens a chat with a text ready to send. */
export function openWhatsApp(phone: string | null | undefined, text: string): Promise<void> {
  return openLink(Promise.resolve(whatsAppTo(phone, text)));
}

/** The link that opens a chat with a text whose columns must stay under each other. */
export function whatsAppLink(text: string, phone: string | null | undefined): string {
  return whatsAppTo(phone, `\`\`\`\n${text}\n\`\`\``);
}

/** Opens a chat with the customer of an invoice, with the receipt as text. */
export function whatsAppInvoice(api: ApiClient, { id, customerMobile }: InvoiceReference): Promise<void> {
  const receipt = api.get<string>(`/api/v1/sales/invoices/${id}/print/text?width=32`, { raw: true });
  return openLink(receipt.then((text) => whatsAppLink(text, customerMobile)));
}

/** Only Indian mobile numbers; anything else gives an empty text. */
function internationalNumber(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  if (digits.length === 10) return `91${digits}`;
  return /^91\d{10}$/.test(digits) ? digits : '';
}
