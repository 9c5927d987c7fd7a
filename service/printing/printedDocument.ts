import type { Rupees } from '@/format/money';

/** What a document says, whatever paper it is printed on. */
export interface PrintedDocument {
  /** Who made it, then legal name, address, registrations and the like. */
  from: string;
  fromDetails: string[];
  title: string;
  /** For whom this copy is, where the law wants to know. */
  copy?: string | null;
  number: string;
  date: string;
  /** The lines that name the receiver. */
  to: string[];
  /** What has to be said about the receiver but isn't known: each of these gets a line to write on. */
  toFill?: string[];
  /** Whether the receiver can claim the GST: such a document needs a signature, on a receipt printer too. */
  isForBusiness: boolean;
  /** Whether medicines were given out on prescription: the pharmacist who did it then signs. */
  isOnPrescription?: boolean;
  /** Whether the prices and amounts of the items contain the GST. */
  gst: 'incl. GST' | 'before GST';
  items: PrintedItem[];
  sums: PrintedSum[];
  total: PrintedSum;
  notes: string[];
}

export interface PrintedItem {
  name: string;
  maker?: string | null;
  hsnCode: string;
  batch: string;
  expiry: string;
  quantity: string;
  /** The price of one unit of the quantity. */
  price: Rupees;
  discount: Rupees;
  ratePercent: number;
  amount: Rupees;
}

export interface PrintedSum {
  label: string;
  amount: Rupees;
}
