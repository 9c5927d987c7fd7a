/** A number, or the text in which the server wrote one. */
export type Figure = number | string;

/** The number that is drawn for a value; 0 for what is no finite number. */
export function toFigure(value: unknown): number {
  const figure = Number(value);
  return Number.isFinite(figure) ? figure : 0;
}

/** A share of a whole, kept between 0 and 1. */
export function toFraction(value: unknown): number {
  return Math.min(1, Math.max(0, toFigure(value)));
}
