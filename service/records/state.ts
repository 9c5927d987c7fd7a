import type { Records } from './records';
import type { Product } from '../catalog/product';
import type { Customer } from '../customers/customer';
import type { LedgerEntry } from '../money/ledger';
import type { InboxItem } from '../notifications/inbox';
import type { Supplier } from '../purchasing/payables';
import type { Delivery } from '../sales/deliveries';
import type { Invoice } from '../sales/invoice';
import type { SavedAnswer } from '../server/answerOnce';
import type { Branch } from '../setup/branch';
import type { NumberSeries } from '../setup/documentNumbers';
import type { Organization } from '../setup/organization';
import type { PaymentMethod } from '../setup/paymentMethods';
import type { PrinterProfile } from '../setup/printerProfiles';
import type { Settings } from '../setup/settings';
import type { TaxCode } from '../setup/taxCodes';
import type { Role } from '../staff/roles';
import type { Secret, Session } from '../staff/sessions';
import type { Signup } from '../staff/signup';
import type { User } from '../staff/user';
import type { Batch, Location, ReorderLevel, StockRow } from '../stock/batch';

/** All that the service knows, one list of plain records a kind. The data file holds exactly this. */
export interface Rows {
  secrets: Secret[];
  organizations: Organization[];
  branches: Branch[];
  roles: Role[];
  users: User[];
  sessions: Session[];
  signups: Signup[];
  savedAnswers: SavedAnswer[];
  inbox: InboxItem[];

  settings: Settings[];
  taxCodes: TaxCode[];
  paymentMethods: PaymentMethod[];
  printerProfiles: PrinterProfile[];
  numberSeries: NumberSeries[];

  products: Product[];
  batches: Batch[];
  locations: Location[];
  stock: StockRow[];
  reorderLevels: ReorderLevel[];

  customers: Customer[];
  customerLedger: LedgerEntry[];
  suppliers: Supplier[];
  supplierLedger: LedgerEntry[];
  invoices: Invoice[];
  deliveries: Delivery[];
}

export type State = { [Kind in keyof Rows]: Records<Rows[Kind][number]> };
