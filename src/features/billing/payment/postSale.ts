import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { t } from '@/i18n/translate';

import type { PaidSale } from '../bill/saleRequest';

/** Sells. Under one key a bill is saved once, however often it is posted. */
export async function postSale(api: ApiClient, sale: PaidSale, key: string): Promise<SalesInvoice> {
  try {
    return await api.post('/api/v1/sales/invoices', sale, { idempotencyKey: key });
  } catch (error) {
    throw error instanceof ApiError ? explained(error) : error;
  }
}

/** What the cashier can do about it, where the server's own words don't say so. */
function explained(error: ApiError): ApiError {
  const { status, code, correlationId } = error;
  const inOtherWords = (message: string) => new ApiError({ status, code, correlationId, message });
  switch (code) {
    case 'idempotency.key_reused':
      return inOtherWords(t('billing.payment.maybeSaved'));
    case 'sales.pharmacist_confirmation_required':
      return inOtherWords(t('billing.payment.askPharmacist', { message: error.message }));
    default:
      return error;
  }
}

/** Whether the server has said that nothing was saved; otherwise it may have been, and only the answer got lost. */
export function isRefusal(error: unknown): error is ApiError {
  if (!(error instanceof ApiError)) return false;
  return error.status >= 400 && error.status < 500 && error.code !== 'idempotency.in_progress';
}
