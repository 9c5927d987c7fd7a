/*
 * Pins down the column counts at the widths where they change, for plain grids and for key
 * figures.
 */
import { gridColumns } from './gridColumns';
import { kpiColumns } from './KpiGrid';

// By default 480 gives (480 + 12) / (152 + 12) = 3 exactly, and 479 drops to 2. Scale 0 counts as
// 1.
it.each([
  { width: 0, columns: 1 },
  { width: 360, columns: 2 },
  { width: 479, columns: 2 },
  { width: 480, columns: 3 },
  { width: 2000, columns: 4 },
  { width: 700, fontScale: 1.5, columns: 2 },
  { width: 700, fontScale: 3, columns: 2 },
  { width: 700, fontScale: 0, columns: 4 },
  { width: 500, allowed: [4, 2, 1], columns: 2 },
  { width: 500, allowed: [4], columns: 1 },
])('fits $columns columns: %o', ({ columns, ...room }) => {
  expect(gridColumns(room)).toBe(columns);
});

it.each([
  [636, 1, 4],
  [635, 1, 2],
  [635, 0.85, 2],
  [311, 1, 1],
  [816, 1.3, 4],
  [1235, 2.5, 2],
])('gives key figures in a width of %s at text size %s a row of %s', (width, fontScale, columns) => {
  expect(kpiColumns(width, fontScale)).toBe(columns);
});
