import { demoAdjustments } from './adjustments';
import { demoCashAndExpenses } from './cashAndExpenses';
import { demoCatalogImports } from './catalogImports';
import { demoCounts } from './counts';
import { demoCustomerAccounts } from './customerAccounts';
import { demoCustomers } from './customers';
import { demoDeliveries } from './deliveries';
import type { Demo } from './demo';
import { demoDocuments } from './documents';
import { demoInbox } from './inbox';
import { demoOldYear } from './oldYear';
import { demoOrders } from './orders';
import { demoOrganizations } from './organizations';
import { demoOtherPharmacies } from './otherPharmacies';
import { demoPeople } from './people';
import { demoPrescriptionPhotos } from './prescriptionPhotos';
import { demoPrinters } from './printers';
import { demoProducts } from './products';
import { demoPurchaseReturns } from './purchaseReturns';
import { demoPurchases } from './purchases';
import { demoReminders } from './reminders';
import { demoSales } from './sales';
import { demoSalesReturns } from './salesReturns';
import { demoSettings } from './settings';
import { demoSetup } from './setup';
import { demoStock } from './stock';
import { demoSubstitutes } from './substitutes';
import { demoSupplierPayments } from './supplierPayments';
import { demoSuppliers } from './suppliers';
import { demoTransfers } from './transfers';

/** What each subject adds to the demo pharmacy, one after the other; a new subject joins at the end. */
export const demoSubjects: ((demo: Demo) => void)[] = [
  demoOrganizations,
  demoSetup,
  demoPeople,
  demoSettings,
  demoPrinters,
  demoProducts,
  demoCatalogImports,
  demoStock,
  demoCustomers,
  demoSuppliers,
  demoSales,
  demoOldYear,
  demoCustomerAccounts,
  demoPurchases,
  demoSupplierPayments,
  demoAdjustments,
  demoInbox,
  demoReminders,
  demoSalesReturns,
  demoPrescriptionPhotos,
  demoDeliveries,
  demoTransfers,
  demoCounts,
  demoDocuments,
  demoSubstitutes,
  demoCashAndExpenses,
  demoOtherPharmacies,
  demoOrders,
  demoPurchaseReturns,
];
