/*
 * Creates the empty in-memory tables that hold the service's records, and derives from them the
 * types of the running state and of plain lists of rows. openStore calls createState, sets a
 * watcher on each table and only then loads it, from the data file or, for a kind that the file
 * lacks, from what `begin` gives. From then on the watcher notes each put and removal for the next
 * save. The property names are also the kinds in the data file: after a rename, openStore would
 * take the new kind from `begin` and leave the old rows unused.
 */
import type { LegalHold } from '@/features/platform/retention/legalHold';

import { createRecords } from './records';
import type { CatalogImport } from '../catalog/catalogImport';
import type { Manufacturer } from '../catalog/manufacturer';
import type { Product } from '../catalog/product';
import type { Customer } from '../customers/customer';
import type { Collection } from '../customers/customerAccount';
import type { Reminder } from '../customers/refill';
import type { LibraryDocument } from '../documents/document';
import type { LedgerEntry } from '../ledger/ledgerEntry';
import type { CashCount } from '../money/cashCount';
import type { Expense } from '../money/expense';
import type { KeptItem } from '../notifications/announce';
import type { AiCalls, Block } from '../platform/pharmacy';
import type { Policy } from '../platform/retention/retentionPolicy';
import type { Run } from '../platform/retention/retentionRun';
import type { GoodsReceipt } from '../purchasing/goodsReceipt';
import type { PurchaseOrder } from '../purchasing/purchaseOrder';
import type { PurchaseReturn } from '../purchasing/purchaseReturn';
import type { SupplierPayment } from '../purchasing/supplierAccount';
import type { SalesSummary } from '../reports/salesDay';
import type { Delivery } from '../sales/homeDelivery';
import type { PrescriptionPhoto } from '../sales/prescriptionPage';
import type { Invoice } from '../sales/salesInvoice';
import type { SalesReturn } from '../sales/salesReturn';
import type { SavedAnswer } from '../server/answerOnce';
import type { Branch } from '../setup/branch';
import type { FinancialYear } from '../setup/financialYear';
import type { GstRegistration } from '../setup/gstRegistration';
import type { Numbering, NumberSeries } from '../setup/numbering';
import { UNKNOWN_YET, type Organization } from '../setup/organization';
import type { PaymentMethod } from '../setup/paymentMethod';
import type { PrescriptionRule } from '../setup/prescriptionSettings';
import type { PrinterProfile } from '../setup/printerProfile';
import { OLDER_SETTINGS, type Settings } from '../setup/settings';
import type { Role } from '../staff/role';
import type { Secret, Session } from '../staff/sessions';
import type { Signup } from '../staff/signup';
import type { User } from '../staff/user';
import type { Adjustment } from '../stock/adjustment';
import type { Batch, StockRow } from '../stock/batch';
import type { Count } from '../stock/count';
import type { Location } from '../stock/location';
import type { ReorderLevel } from '../stock/reorderLevel';
import type { Transfer } from '../stock/transfer';
import type { CountMove } from '../stock/whileCounting';
import type { Composition } from '../substitutes/composition';
import type { Ingredient } from '../substitutes/ingredient';
import type { SubstitutionGroup } from '../substitutes/substitutionGroup';
import { OLDER_SUPPLIER, type Supplier } from '../suppliers/supplier';
import type { RateRule } from '../tax/gstRateRule';
import type { HsnCode } from '../tax/hsnCode';

/**
 * Both ledgers, of customers and of suppliers, fill missing fields from this object. It is spread
 * into a new record, and what the entry has wins: one that lacks only `branchId` gets null there
 * and keeps its own `sourceId`. Without that, `where({ branchId: null })` would miss the entry,
 * because a missing field is indexed as "undefined" and null as "null".
 */
const UNNAMED_SOURCE = { sourceId: '', branchId: null, paymentMethodId: null };

/**
 * All records of the service, a table for each kind. The values given here fill fields that an older data
 * file lacks.
 */
export function createState() {
  // Only `load` and `putBack` fill in these values; `put` stores a record as given, so a new one
  // must bring all its fields. An invoice kept without `loyaltyPoints` loads with 0, one with 12
  // keeps 12. Loading notes no change, so a filled value reaches the file only when its record is
  // next put: keep a default for as long as records without the field may exist. Products filled
  // here share one `formerSchedules` array, which the shallow freeze of the record doesn't
  // protect: replace the list, don't push to it.
  return {
    secrets: createRecords<Secret>(),
    organizations: createRecords<Organization>({ version: 1, createdAt: null, ...UNKNOWN_YET }),
    branches: createRecords<Branch>({ version: 1, isActive: true }),
    roles: createRecords<Role>({ version: 1 }),
    users: createRecords<User>({ version: 1, isActive: true, lastLoginAt: null }),
    sessions: createRecords<Session>({ hasLatest: false }),
    signups: createRecords<Signup>(),
    blocks: createRecords<Block>(),
    retentionPolicy: createRecords<Policy>(),
    retentionRuns: createRecords<Run>(),
    legalHolds: createRecords<LegalHold>(),
    aiCalls: createRecords<AiCalls>(),
    savedAnswers: createRecords<SavedAnswer>(),
    inbox: createRecords<KeptItem>(),

    settings: createRecords<Settings>(OLDER_SETTINGS),
    prescriptionRules: createRecords<PrescriptionRule>({ providerConfigured: true }),
    hsnCodes: createRecords<HsnCode>(),
    gstRateRules: createRecords<RateRule>(),
    paymentMethods: createRecords<PaymentMethod>(),
    printerProfiles: createRecords<PrinterProfile>(),
    numberSeries: createRecords<NumberSeries>(),
    numberings: createRecords<Numbering>(),
    financialYears: createRecords<FinancialYear>(),
    gstRegistrations: createRecords<GstRegistration>(),

    manufacturers: createRecords<Manufacturer>(),
    catalogImports: createRecords<CatalogImport>(),
    products: createRecords<Product>({ formerSchedules: [] }),
    ingredients: createRecords<Ingredient>(),
    compositions: createRecords<Composition>({ productName: null }),
    substitutionGroups: createRecords<SubstitutionGroup>(),
    batches: createRecords<Batch>({ cost: null }),
    locations: createRecords<Location>(),
    stock: createRecords<StockRow>(),
    reorderLevels: createRecords<ReorderLevel>(),
    adjustments: createRecords<Adjustment>(),
    transfers: createRecords<Transfer>(),
    counts: createRecords<Count>(),
    countMoves: createRecords<CountMove>({ isReported: false }),

    customers: createRecords<Customer>(),
    customerLedger: createRecords<LedgerEntry>(UNNAMED_SOURCE),
    collections: createRecords<Collection>(),
    reminders: createRecords<Reminder>(),
    suppliers: createRecords<Supplier>(OLDER_SUPPLIER),
    supplierLedger: createRecords<LedgerEntry>(UNNAMED_SOURCE),
    purchaseOrders: createRecords<PurchaseOrder>(),
    receipts: createRecords<GoodsReceipt>({ branchGstin: null, roundOff: 0, postedAt: null }),
    purchaseReturns: createRecords<PurchaseReturn>({ roundOff: 0 }),
    supplierPayments: createRecords<SupplierPayment>(),
    invoices: createRecords<Invoice>({
      branchGstin: null,
      customerStateCode: null,
      loyaltyPoints: 0,
      pointsSpent: 0,
      deliverySac: null,
      deliveryRatePercent: 0,
    }),
    prescriptionPhotos: createRecords<PrescriptionPhoto>(),
    salesReturns: createRecords<SalesReturn>(),
    deliveries: createRecords<Delivery>(),
    salesSummaries: createRecords<SalesSummary>(),

    documents: createRecords<LibraryDocument>(),
    expenses: createRecords<Expense>(),
    cashCounts: createRecords<CashCount>({ outBefore: 0 }),
  };
}

/**
 * Taken from what createState returns, so a table added there belongs to this type and to Rows
 * without a second list to keep in step. In Rows each table becomes what its `all` gives:
 * `customers` is a Customer[]. A `begin` function that lacks the new kind then no longer
 * type-checks, unless it casts its result as the tests of openStore do; at run time a kind that is
 * missing there begins empty.
 */
export type State = ReturnType<typeof createState>;

/** All records of the service as plain lists, one for each kind. */
export type Rows = { [Kind in keyof State]: ReturnType<State[Kind]['all']> };
