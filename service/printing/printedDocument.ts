/** What a document says, whatever paper it is printed on. Amounts are in rupees. */
export interface PrintedDocument {
  /** Who made it, then legal name, address, registrations and the like. */
  from: string;
  fromDetails: string[];
  title: string;
  /** For whom this copy is, where the law wants to know. */
  copy?: string | null;
  number: string;
  date: string;
  /** For whom it is. */
  to: string[];
  /** What has to be said of them and nobody knows: it gets a line to write on. */
  toFill?: string[];
  /** The other side claims the GST: on a receipt too it needs a signature. */
  isForBusiness: boolean;
  /** Then the pharmacist signs who gave out the medicines. */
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
  /** Of one of the quantity. */
  price: number;
  discount: number;
  ratePercent: number;
  amount: number;
}

export interface PrintedSum {
  label: string;
  amount: number;
}
