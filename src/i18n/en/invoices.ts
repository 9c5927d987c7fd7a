export const invoices = {
  notifications: {
    adjustmentWaiting: 'A stock adjustment is waiting for approval',
    review: 'Review',
  },
};
