import { assistantRoutes } from './assistant/assistant';
import { barcodeRoutes } from './catalog/barcodes';
import { catalogImportRoutes } from './catalog/imports';
import { labelSheetRoutes } from './catalog/labelSheets';
import { manufacturerRoutes } from './catalog/manufacturers';
import { packRoutes } from './catalog/packs';
import { productRoutes } from './catalog/products';
import { shelfMoveRoutes } from './catalog/shelfMove';
import { collectionRoutes } from './customers/collections';
import { customerAccountRoutes } from './customers/customerAccount';
import { customerRoutes } from './customers/customers';
import { followUpRoutes } from './customers/followUps';
import { reminderRoutes } from './customers/reminders';
import { documentRoutes } from './documents/documents';
import { sheetRoutes } from './imports/sheets';
import { customerInsightRoutes } from './insights/customerInsights';
import { forecastRoutes } from './insights/forecasts';
import { narrativeRoutes } from './insights/narratives';
import { reorderRoutes } from './insights/reorder';
import { cashCountRoutes } from './money/cashCounts';
import { expenseRoutes } from './money/expenses';
import { inboxRoutes } from './notifications/inbox';
import { pharmacyRoutes } from './platform/pharmacies';
import { retentionRoutes } from './platform/retention/retentionRoutes';
import { orderRoutes } from './purchasing/orders';
import { payableRoutes } from './purchasing/payables';
import { purchaseReturnRoutes } from './purchasing/purchaseReturns';
import { receiptImportRoutes } from './purchasing/receiptImports';
import { receiptRoutes } from './purchasing/receipts';
import { supplierAccountRoutes } from './purchasing/supplierAccounts';
import { supplierPaymentRoutes } from './purchasing/supplierPayments';
import { billPhotoRoutes } from './readings/billPhotos';
import { labelRoutes } from './readings/labels';
import { prescriptionRoutes } from './readings/prescriptions';
import { voiceRoutes } from './readings/voice';
import { accountBookRoutes } from './reports/accountBooks';
import { dashboardRoutes } from './reports/dashboard';
import { doctorRoutes } from './reports/doctors';
import { drugRegisterRoutes } from './reports/drugRegister';
import { gstReturnRoutes } from './reports/gst/gstReturns';
import { itemsSoldRoutes } from './reports/itemsSold';
import { registerRoutes } from './reports/registers';
import { reminderResultRoutes } from './reports/reminderResults';
import { slowStockRoutes } from './reports/slowStock';
import { topProductRoutes } from './reports/topProducts';
import { deliveryRoutes } from './sales/deliveries';
import { prescriptionPhotoRoutes } from './sales/prescriptionPhotos';
import { returnRoutes } from './sales/returns';
import { saleRoutes } from './sales/sales';
import type { Api } from './server/api';
import type { Service } from './server/service';
import { branchRoutes } from './setup/branches';
import { financialYearRoutes } from './setup/financialYears';
import { gstRegistrationRoutes } from './setup/gstRegistrations';
import { gstStateRoutes } from './setup/gstStates';
import { numberingRoutes } from './setup/numbering';
import { organizationRoutes } from './setup/organization';
import { paymentMethodRoutes } from './setup/paymentMethods';
import { printerProfileRoutes } from './setup/printerProfiles';
import { settingsRoutes } from './setup/settings';
import { accountRoutes } from './staff/account';
import { roleRoutes } from './staff/roleRoutes';
import { signupRoutes } from './staff/signup';
import { userRoutes } from './staff/userRoutes';
import { adjustmentRoutes } from './stock/adjustments';
import { countRoutes } from './stock/counts';
import { locationRoutes } from './stock/locations';
import { lowStockRoutes } from './stock/lowStock';
import { productStockRoutes } from './stock/productStock';
import { transferRoutes } from './stock/transfers';
import { candidateRoutes } from './substitutes/candidates';
import { compositionRoutes } from './substitutes/compositions';
import { substitutionGroupRoutes } from './substitutes/groups';
import { ingredientRoutes } from './substitutes/ingredients';
import { supplierRoutes } from './suppliers/suppliers';
import { rateSheetRoutes } from './tax/rateSheet';
import { taxMasterRoutes } from './tax/taxMaster';

/** Each subject's routes; a new subject joins here. */
export const subjects: ((api: Api, service: Service) => void)[] = [
  accountRoutes,
  signupRoutes,
  userRoutes,
  roleRoutes,
  gstStateRoutes,
  taxMasterRoutes,
  rateSheetRoutes,
  organizationRoutes,
  settingsRoutes,
  branchRoutes,
  gstRegistrationRoutes,
  numberingRoutes,
  financialYearRoutes,
  pharmacyRoutes,
  retentionRoutes,
  inboxRoutes,
  saleRoutes,
  prescriptionPhotoRoutes,
  deliveryRoutes,
  returnRoutes,
  paymentMethodRoutes,
  printerProfileRoutes,
  customerRoutes,
  customerAccountRoutes,
  collectionRoutes,
  reminderRoutes,
  followUpRoutes,
  supplierRoutes,
  payableRoutes,
  orderRoutes,
  receiptRoutes,
  purchaseReturnRoutes,
  receiptImportRoutes,
  supplierAccountRoutes,
  supplierPaymentRoutes,
  productRoutes,
  packRoutes,
  manufacturerRoutes,
  catalogImportRoutes,
  labelSheetRoutes,
  barcodeRoutes,
  ingredientRoutes,
  compositionRoutes,
  substitutionGroupRoutes,
  candidateRoutes,
  productStockRoutes,
  lowStockRoutes,
  adjustmentRoutes,
  locationRoutes,
  transferRoutes,
  countRoutes,
  shelfMoveRoutes,
  dashboardRoutes,
  topProductRoutes,
  registerRoutes,
  itemsSoldRoutes,
  drugRegisterRoutes,
  doctorRoutes,
  slowStockRoutes,
  reminderResultRoutes,
  expenseRoutes,
  cashCountRoutes,
  accountBookRoutes,
  gstReturnRoutes,
  voiceRoutes,
  labelRoutes,
  billPhotoRoutes,
  prescriptionRoutes,
  sheetRoutes,
  documentRoutes,
  assistantRoutes,
  forecastRoutes,
  reorderRoutes,
  narrativeRoutes,
  customerInsightRoutes,
];
