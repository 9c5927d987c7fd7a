/** How many customers stand in one group, and what they bought. */
export interface CustomerSegmentSummary {
  segment: string;
  customers: number;
  value: number;
  highChurnRisk: number;
}

/** The customers of a branch by how lately, how often and for how much they buy. */
export interface CustomerInsightsSummary {
  /** Only with "Ready" there are enough customers for segments. */
  status: string;
  from: string;
  asOf: string;
  /** Those with purchases. */
  customers: number;
  /** Their purchases less refunds. */
  value: number;
  /** Bills without a customer. */
  walkInInvoices: number;
  requiredCustomers?: number;
  segments?: CustomerSegmentSummary[];
  churn?: { high: number; medium: number; low: number; insufficientHistory: number };
  modelVersion: string;
}

export interface CustomerChurn {
  /** "High", "Medium" or "Low"; nothing when there were too few visits. */
  risk?: string | null;
  /** "Scored" when there is an estimate. */
  status: string;
  /** The chance, from 0 to 1, that the customer would have come back by now. */
  overdueProbability?: number | null;
  explanation?: string | null;
}

export interface CustomerInsight {
  customerId: string;
  /** Only for who may see customers, like the number. */
  name?: string | null;
  mobile?: string | null;
  segment?: string | null;
  visits: number;
  lastPurchase: string;
  value: number;
  churn?: CustomerChurn | null;
}

export interface CustomerInsightPage {
  items: CustomerInsight[];
  page: number;
  totalPages: number;
  totalCount: number;
  asOf: string;
  customerDetailsShown: boolean;
}

/** Which customers a list is of: those of a segment or of a churn risk. */
export interface CustomerFilter {
  segment?: string;
  churnRisk?: string;
}
