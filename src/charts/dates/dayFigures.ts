/** What the server's sales summary tells of a day. */
export interface DayFigures {
  invoices: number;
  sales: number;
  refunds: number;
  netSales: number;
}

export const NO_SALES: DayFigures = { invoices: 0, sales: 0, refunds: 0, netSales: 0 };
