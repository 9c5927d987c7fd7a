/**
 * What the next recordings and photos say. The service has no model that could hear or read them: a person
 * or a test puts the words here, and all that follows from them is real.
 */
export interface Readings {
  speech: string[];
  label: string[];
  /** A prescription, line by line. */
  prescription: string[];
  /** A prescription, as an AI provider reads it from the photo itself. */
  prescriptionPhoto: string[];
  /** A supplier's bill, line by line; the cells of its table are parted by "|". */
  bill: string[];
  /** A supplier's bill, as an AI provider reads it from the photo itself. */
  billPhoto: string[];
}

export function noReadings(): Readings {
  return { speech: [], label: [], prescription: [], prescriptionPhoto: [], bill: [], billPhoto: [] };
}
