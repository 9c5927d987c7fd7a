/*
 * Hindi wording for invoice notifications, payment status and return reasons, nested under the
 * same keys as the English texts. Only the values are translated; a renamed key such as NotNeeded
 * would no longer match the English type.
 */
import type { invoices as english } from '../en/invoices';

export const invoices: typeof english = {
  notifications: {
    adjustmentWaiting: 'एक स्टॉक एडजस्टमेंट को मंज़ूरी चाहिए',
    review: 'देखें',
  },
  status: {
    paid: 'पेमेंट हो गया',
    partCredit: 'कुछ उधार',
    cancelled: 'रद्द',
  },
  returnReason: {
    NotNeeded: 'ज़रूरत नहीं रही',
    WrongItem: 'गलत सामान',
    Damaged: 'ख़राब निकला',
    PrescriptionChanged: 'पर्ची बदल गई',
    Other: 'अन्य',
  },
};
