import type { Demo } from './demoPharmacy';
import type { Delivery } from '../sales/deliveries';

const ON_THE_WAY: Pick<Delivery, 'deliveredBy' | 'status'>[] = [
  { deliveredBy: null, status: 'Pending' },
  { deliveredBy: 'Ganesh', status: 'OutForDelivery' },
  { deliveredBy: null, status: 'Pending' },
];

/** The latest bills of customers with an address go to their doors. */
export function demoDeliveries({ state }: Demo): void {
  const withAddress = state.invoices.filter(({ customerAddress }) => customerAddress !== null);
  ON_THE_WAY.forEach((delivery, index) => {
    const invoice = withAddress.at(index - ON_THE_WAY.length);
    if (!invoice) return;
    state.deliveries.put({
      id: `d-${index + 1}`,
      version: 1,
      branchId: invoice.branchId,
      invoiceId: invoice.id,
      address: invoice.customerAddress ?? '',
      phone: invoice.customerMobile,
      ...delivery,
      collectAmount: index === 0 ? invoice.payable : 0,
    });
  });
}
