import { assistantRoutes } from './assistant/assistantRoutes';
import { barcodeRoutes } from './catalog/barcodeRoutes';
import { catalogImportRoutes } from './catalog/catalogImportRoutes';
import { manufacturerRoutes } from './catalog/manufacturerRoutes';
import { productRoutes } from './catalog/productRoutes';
import { customerAccountRoutes } from './customers/customerAccountRoutes';
import { customerRoutes } from './customers/customerRoutes';
import { refillRoutes } from './customers/refillRoutes';
import { documentRoutes } from './documents/documentRoutes';
import { excelSheetRoutes } from './imports/excelSheetRoutes';
import { customerInsightRoutes } from './insights/customerInsightRoutes';
import { forecastRoutes } from './insights/forecastRoutes';
import { narrativeRoutes } from './insights/narrativeRoutes';
import { reorderRoutes } from './insights/reorderRoutes';
import { cashCountRoutes } from './money/cashCountRoutes';
import { expenseRoutes } from './money/expenseRoutes';
import { inboxRoutes } from './notifications/inboxRoutes';
import { pharmacyRoutes } from './platform/pharmacyRoutes';
import { retentionRoutes } from './platform/retention/retentionRoutes';
import { goodsReceiptRoutes } from './purchasing/goodsReceiptRoutes';
import { purchaseOrderRoutes } from './purchasing/purchaseOrderRoutes';
import { purchaseReturnRoutes } from './purchasing/purchaseReturnRoutes';
import { supplierAccountRoutes } from './purchasing/supplierAccountRoutes';
import { readingsRoutes } from './readings/readingsRoutes';
import { gstReturnRoutes } from './reports/gstReturns/gstReturnRoutes';
import { reportRoutes } from './reports/reportRoutes';
import { homeDeliveryRoutes } from './sales/homeDeliveryRoutes';
import { prescriptionPageRoutes } from './sales/prescriptionPageRoutes';
import { salesInvoiceRoutes } from './sales/salesInvoiceRoutes';
import { salesReturnRoutes } from './sales/salesReturnRoutes';
import type { Api } from './server/api';
import type { Service } from './server/service';
import { branchRoutes } from './setup/branchRoutes';
import { financialYearRoutes } from './setup/financialYearRoutes';
import { gstRegistrationRoutes } from './setup/gstRegistrationRoutes';
import { numberingRoutes } from './setup/numberingRoutes';
import { organizationRoutes } from './setup/organizationRoutes';
import { paymentMethodRoutes } from './setup/paymentMethodRoutes';
import { printerProfileRoutes } from './setup/printerProfileRoutes';
import { settingsRoutes } from './setup/settingsRoutes';
import { roleRoutes } from './staff/roleRoutes';
import { signInRoutes } from './staff/signInRoutes';
import { signupRoutes } from './staff/signupRoutes';
import { userRoutes } from './staff/userRoutes';
import { adjustmentRoutes } from './stock/adjustmentRoutes';
import { countRoutes } from './stock/countRoutes';
import { locationRoutes } from './stock/locationRoutes';
import { stockRoutes } from './stock/stockRoutes';
import { transferRoutes } from './stock/transferRoutes';
import { compositionRoutes } from './substitutes/compositionRoutes';
import { ingredientRoutes } from './substitutes/ingredientRoutes';
import { substituteRoutes } from './substitutes/substituteRoutes';
import { substitutionGroupRoutes } from './substitutes/substitutionGroupRoutes';
import { supplierRoutes } from './suppliers/supplierRoutes';
import { taxMasterRoutes } from './tax/taxMasterRoutes';

/** Each subject's routes; a new subject joins here. */
export const subjects: ((api: Api, service: Service) => void)[] = [
  signInRoutes,
  signupRoutes,
  userRoutes,
  roleRoutes,
  taxMasterRoutes,
  organizationRoutes,
  settingsRoutes,
  branchRoutes,
  gstRegistrationRoutes,
  numberingRoutes,
  financialYearRoutes,
  pharmacyRoutes,
  retentionRoutes,
  inboxRoutes,
  salesInvoiceRoutes,
  prescriptionPageRoutes,
  homeDeliveryRoutes,
  salesReturnRoutes,
  paymentMethodRoutes,
  printerProfileRoutes,
  customerRoutes,
  customerAccountRoutes,
  refillRoutes,
  supplierRoutes,
  purchaseOrderRoutes,
  goodsReceiptRoutes,
  purchaseReturnRoutes,
  supplierAccountRoutes,
  productRoutes,
  manufacturerRoutes,
  catalogImportRoutes,
  barcodeRoutes,
  ingredientRoutes,
  compositionRoutes,
  substitutionGroupRoutes,
  substituteRoutes,
  stockRoutes,
  adjustmentRoutes,
  locationRoutes,
  transferRoutes,
  countRoutes,
  reportRoutes,
  expenseRoutes,
  cashCountRoutes,
  gstReturnRoutes,
  readingsRoutes,
  excelSheetRoutes,
  documentRoutes,
  assistantRoutes,
  forecastRoutes,
  reorderRoutes,
  narrativeRoutes,
  customerInsightRoutes,
];
