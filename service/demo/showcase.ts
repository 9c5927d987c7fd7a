/**
 * Products of the Kothrud branch that show what can happen at a counter. Journeys and tests look for them by
 * these names; all other products are ordinary.
 */
export const SHOWCASE = {
  /** Plenty in stock, sold to anybody, by the strip or by the tablet. */
  everyday: 'Paracetamol 650 mg Tablets',
  /** Schedule H: needs doctor and patient. Its strips of 15 are no longer sold. */
  prescription: 'Amoxicillin 500 mg Capsules',
  /** Schedule H1: also needs the doctor's registration number. */
  registered: 'Alprazolam 0.5 mg Tablets',
  /** Schedule X and a narcotic. */
  narcotic: 'Morphine 10 mg Tablets',
  /** Anybody may buy it, but what a machine heard or read of it a pharmacist has to confirm. */
  confirmed: 'Dextromethorphan 10 mg/5 ml Syrup',
  /** One strip left, which two counters may want at once. */
  lastStrip: 'Levocetirizine 5 mg Tablets',
  /** Four tablets left; others of the same composition are in stock. */
  short: 'Cetirizine 10 mg Tablets',
  soldOut: 'Loratadine 10 mg Tablets',
  /** In stock, but nothing of it may be sold any more. */
  expired: 'Vitamin C 500 mg Tablets',
  /** The batch that is sold first expires within a month. */
  nearExpiry: 'Folic Acid 5 mg Tablets',
  /**
   * Ten tablets of one batch and plenty of another, at different prices. Its boxes have a label that the shop
   * printed itself.
   */
  twoBatches: 'Ibuprofen 400 mg Tablets',
  /** In one batch, which lies on the shop floor and on a shelf of the rack. */
  twoPlaces: 'Metformin 500 mg Tablets',
  inactive: 'Aspirin 150 mg Tablets',
  /** Has no HSN code, so it can't be billed. */
  incomplete: 'Zinc Sulphate 20 mg Tablets',
  wholePacksOnly: 'Cholecalciferol 60000 IU Capsules',
  /** The business takes 5% off. */
  discounted: 'Calcium Carbonate + Vitamin D3 500 mg Tablets',
  /** Has a sell price below MRP. */
  belowMrp: 'Fexofenadine 120 mg Tablets',
  /** Lies in the fridge, not on the counter's shelves. */
  refrigerated: 'Insulin Human 40 IU/ml Injection',
} as const;
