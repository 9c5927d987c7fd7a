/** What a document says, whatever paper it is printed on. Amounts are in rupees. */
export interface PrintedDocument {
  /** Who made it, then address, registrations and the like. */
  from: string;
  fromDetails: string[];
  title: string;
  number: string;
  date: string;
  /** For whom it is. */
  to: string[];
  /** The other side claims the GST: on a receipt too it needs the codes of the goods and a signature. */
  isForBusiness: boolean;
  items: PrintedItem[];
  sums: PrintedSum[];
  total: PrintedSum;
  notes: string[];
}

export interface PrintedItem {
  name: string;
  hsnCode: string;
  batch: string;
  expiry: string;
  quantity: string;
  price: number;
  discount: number;
  ratePercent: number;
  amount: number;
}

export interface PrintedSum {
  label: string;
  amount: number;
}
