import type { invoices as english } from '../en/invoices';

export const invoices: typeof english = {
  notifications: {
    adjustmentWaiting: 'एक स्टॉक एडजस्टमेंट को मंज़ूरी चाहिए',
    review: 'देखें',
  },
};
