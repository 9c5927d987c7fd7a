/**
 * Labels for invoice states and return reasons, plus the notice for a waiting stock adjustment,
 * all loaded with the `later` group.
 */
export const invoices = {
  notifications: {
    adjustmentWaiting: 'A stock adjustment is waiting for approval',
    review: 'Review',
  },
  status: {
    paid: 'Paid',
    partCredit: 'Part on credit',
    cancelled: 'Cancelled',
  },
  returnReason: {
    NotNeeded: 'Not needed',
    WrongItem: 'Wrong item',
    Damaged: 'Damaged',
    PrescriptionChanged: 'Prescription changed',
    Other: 'Other',
  },
};
