import { ApiError } from '@/api/ApiError';
import type { ApiClient } from '@/api/createApiClient';
import { newId } from '@/api/newId';
import type { KeyHolder } from '@/api/savedOnce';
import type { SalesInvoice } from '@/features/sales/invoices/salesInvoice';
import { t } from '@/i18n/translate';

import type { SalePayment } from './tenders';
import type { SaleRequest } from '../bill/saleRequest';

interface PaidSale extends SaleRequest {
  payments: SalePayment[];
  /** What the cashier saw; at any other price the server refuses. */
  expectedPayable: number;
}

/** Sells. Under one key a bill is saved once, however often it is posted. */
export async function postSale(api: ApiClient, sale: PaidSale, key: KeyHolder): Promise<SalesInvoice> {
  try {
    return await api.post('/api/v1/sales/invoices', sale, { idempotencyKey: key.current });
  } catch (error) {
    if (!(error instanceof ApiError)) throw error;
    const { status, code, correlationId } = error;
    const reworded = (text: string) => new ApiError({ status, code, correlationId, message: text });
    if (code === 'idempotency.key_reused') {
      key.current = newId();
      throw reworded(t('billing.payment.maybeSaved'));
    }
    if (code === 'sales.pharmacist_confirmation_required') {
      throw reworded(t('billing.payment.askPharmacist', { message: error.message }));
    }
    throw error;
  }
}
