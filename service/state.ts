import type { Product } from './catalog/product';
import type { Address, Customer } from './customers/customer';
import type { LedgerEntry } from './ledger';
import type { Permission } from './permissions';
import type { Supplier } from './purchasing/payables';
import type { Records } from './records';
import type { Delivery } from './sales/deliveries';
import type { Invoice } from './sales/invoice';
import type { NumberSeries } from './setup/documentNumbers';
import type { PaymentMethod } from './setup/paymentMethods';
import type { PrinterProfile } from './setup/printerProfiles';
import type { Settings } from './setup/settings';
import type { TaxCode } from './setup/taxCodes';
import type { Batch, Location, ReorderLevel, StockRow } from './stock/batch';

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

/** Signs the access and refresh tokens; made at random when the pharmacy is. */
export interface Secret {
  id: 'tokens';
  key: string;
}

export interface Organization {
  id: string;
  legalName: string;
  tradeName: string | null;
  pan: string;
}

export interface Branch {
  id: string;
  organizationId: string;
  code: string;
  name: string;
  stateCode: string;
  address: Address | null;
  phone: string | null;
  gstin: string | null;
  drugLicenceNumbers: string | null;
}

export interface Role {
  id: string;
  organizationId: string;
  /** None for a role that the pharmacy made itself. */
  systemKey: string | null;
  name: string;
  description: string | null;
  permissions: Permission[];
  maxDiscountPercent: number;
  orgWideOnly: boolean;
}

export interface User {
  id: string;
  organizationId: string;
  /** Lower case, unique among all pharmacies. */
  username: string;
  displayName: string;
  email: string | null;
  password: PasswordHash;
  mustChangePassword: boolean;
  /** Without a branch the role holds in all of them. */
  roles: { roleId: string; branchId: string | null }[];
  failedSignIns: number;
  lockedUntil: number;
}

export interface PasswordHash {
  salt: string;
  key: string;
}

/** One device on which a user is signed in. */
export interface Session {
  id: string;
  userId: string;
  deviceName: string;
  /** How often the refresh token was replaced; only the latest one is good. */
  turn: number;
  renewedAt: number;
  /** An old refresh token came back: somebody may have copied it, so nobody may go on with this session. */
  endedForSafety: boolean;
}

export interface Signup {
  /** The e-mail address: each has one sign-up at a time. */
  id: string;
  username: string;
  fullName: string;
  password: PasswordHash;
  key: string;
  code: PasswordHash;
  codeSentAt: number;
  codeTries: number;
  /** Given out once the e-mailed code was right. */
  token: string | null;
}

/** The answer of a write that carried an idempotency key. */
export interface SavedAnswer {
  /** The user's id and the key. */
  id: string;
  request: string;
  answer: unknown;
  savedAt: number;
}

export interface LiveEvent {
  type: string;
  branchId?: string;
  payload: Record<string, unknown>;
}

export interface InboxItem extends LiveEvent {
  id: string;
  userId: string;
  read: boolean;
  occurredAt: string;
}
