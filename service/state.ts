import type { Permission } from './permissions';

/** All that the service knows: plain records, one list a kind. The data file holds exactly this. */
export interface State {
  /** Signs the access and refresh tokens; made at random when the pharmacy is. */
  tokenKey: string;
  organizations: Organization[];
  branches: Branch[];
  roles: Role[];
  users: User[];
  sessions: Session[];
  signups: Signup[];
  savedAnswers: Record<string, SavedAnswer>;
  inbox: InboxItem[];
  products: Product[];
  refills: Refill[];
  receivables: Receivable[];
  deliveries: Delivery[];
  payables: Payable[];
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
  email: string;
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

export interface Product {
  id: string;
  organizationId: string;
  name: string;
  barcodes: string[];
}

/** A customer whose regular medicine is due ("Refill") or long overdue ("Stopped"). */
export interface Refill {
  organizationId: string;
  kind: 'Refill' | 'Stopped';
  customerId: string;
  customerName: string;
  mobile: string | null;
  dueOn: string;
  items: { productId: string; productName: string }[];
}

export interface Receivable {
  organizationId: string;
  customerId: string;
  customerName: string;
  mobile: string | null;
  balance: number;
  overdue: number;
  dueWithin7Days: number;
  oldestUnpaidDueDate: string | null;
}

export interface Delivery {
  id: string;
  branchId: string;
  invoiceNumber: string;
  customerName: string | null;
  address: string;
  phone: string | null;
  deliveredBy: string | null;
  collectAmount: number;
  status: 'Pending' | 'OutForDelivery' | 'Delivered' | 'Cancelled';
}

export interface Payable {
  organizationId: string;
  supplierId: string;
  supplierName: string;
  balance: number;
  overdue: number;
  dueWithin7Days: number;
  oldestUnpaidDueDate: string | null;
}
