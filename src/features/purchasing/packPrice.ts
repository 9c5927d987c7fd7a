/** What a pack costs, in rupees: with up to four decimals. */
export function isPackPrice(value: unknown): value is number {
  return typeof value === 'number' && value >= 0 && Number(value.toFixed(4)) === value;
}

/** In paise. A price has up to four decimals and a quantity three, so that they multiply exactly as whole numbers. */
export function priceOfPacks(quantity: number, ratePerPack: number): number {
  return Math.round((Math.round(quantity * 1000) * Math.round(ratePerPack * 10_000)) / 100_000);
}

interface BilledPacks {
  /** Before GST, in rupees. */
  taxable: number;
  quantity: number;
  freeQuantity: number;
}

/** What one pack has really cost: free packs and the discount make all of them cheaper. */
export function costOfPack({ taxable, quantity, freeQuantity }: BilledPacks): number {
  return taxable / (quantity + freeQuantity);
}
