/*
 * Times the app's CSV reader against Papa Parse on the same text, both on the bare phone at
 * reduced speed.
 */
import { slowDown } from '../openPhone';
import { inTurn, type Scene } from '../scene';

export const csv: Scene = async ({ bare, times }) => {
  await bare.goto('/yardsticks.html');
  await slowDown(bare);
  const read = (reader: 'parseCsv' | 'papaparse') => () =>
    bare.evaluate((name) => {
      // The quoted comma and the doubled quotes keep a reader from simply splitting the text.
      // Making it happens before the clock starts.
      const rows = Array.from(
        { length: 50_000 },
        (_, row) => `${row},Medicine ${row},"Strip of 10, coated",30049099,${row % 500}.50,"12"" wide"`,
      );
      const text = rows.join('\r\n');
      const from = performance.now();
      window.tools[name](text);
      return performance.now() - from;
    }, reader);
  const figures = await inTurn(times, read('parseCsv'), read('papaparse'));
  return [
    { feeling: 'A CSV of 50,000 rows with its line numbers', unit: 'ms', ...figures, goal: { times: 1 } },
  ];
};
