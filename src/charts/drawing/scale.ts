/** A scale ends on one of these, times a power of ten. */
const NICE_STEPS = [1, 1.2, 1.5, 2, 2.5, 3, 4, 5, 6, 8, 10];

/** Lets a figure that arithmetic has put a hair above a step keep that step. */
const TOLERANCE = 1 + 1e-9;

/** The tidy figure at which a scale ends so that the value fits; 1 when there is nothing above zero. */
export function niceMax(value: number): number {
  if (!Number.isFinite(value) || value <= 0) return 1;
  const power = 10 ** Math.floor(Math.log10(value));
  const step = NICE_STEPS.find((nice) => value / power <= nice * TOLERANCE) ?? 10;
  return tidy(step * power);
}

/** Evenly spaced figures from 0 to the end of the value's scale. */
export function niceTicks(value: number, steps = 2): number[] {
  const top = niceMax(value);
  const count = Math.max(1, Math.floor(steps));
  return Array.from({ length: count + 1 }, (_, index) => tidy((top * index) / count));
}

/** 0.12 instead of 0.12000000000000001. */
function tidy(value: number): number {
  return Number(value.toPrecision(12));
}
