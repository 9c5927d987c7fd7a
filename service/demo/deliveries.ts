import type { Demo } from './demo';
import { BRANCHES } from './organizations';
import type { Delivery } from '../sales/homeDelivery';

/** How the latest deliveries went, the last one at the end. */
const SENT: Pick<Delivery, 'deliveredBy' | 'status'>[] = [
  { deliveredBy: 'Ganesh', status: 'Delivered' },
  { deliveredBy: null, status: 'Cancelled' },
  { deliveredBy: 'Ganesh', status: 'Delivered' },
  { deliveredBy: null, status: 'Pending' },
  { deliveredBy: 'Ganesh', status: 'OutForDelivery' },
  { deliveredBy: null, status: 'Pending' },
];

/** The latest bills of customers with an address go to their doors. */
export function demoDeliveries({ state }: Demo): void {
  const withAddress = state.invoices
    .where({ branchId: BRANCHES[0].id, status: 'Posted' })
    .filter(({ customerAddress }) => customerAddress !== null);
  SENT.forEach((delivery, index) => {
    const invoice = withAddress.at(index - SENT.length);
    if (!invoice) return;
    state.deliveries.put({
      id: `d-${index + 1}`,
      version: 1,
      branchId: invoice.branchId,
      invoiceId: invoice.id,
      address: invoice.customerAddress ?? '',
      phone: invoice.customerMobile,
      ...delivery,
      collectAmount: index % 3 === 0 ? invoice.payable : 0,
    });
  });
}
