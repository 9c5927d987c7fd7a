/*
 * Measures the wait between pressing the add button and seeing the first products, beside the time
 * that the service took to answer the search. Both figures come from the same opening of the
 * picker: the app's turn leaves the answer's time in `answered`, and the yardstick's turn hands it
 * out.
 */
import { openCounter } from '../openCounter';
import { slowDown } from '../openPhone';
import { inTurn, type Scene } from '../scene';

const RESULT = '[data-testid^="product-picker-p-"]';

export const picker: Scene = async ({ app, times }) => {
  let answered = 0;
  const openPicker = async () => {
    await openCounter(app);
    await slowDown(app);
    const { shown, answer } = await app.evaluate(async (result) => {
      // Forgets earlier requests, so that the search found below is the one that this press
      // caused.
      performance.clearResourceTimings();
      const from = performance.now();
      document.querySelector<HTMLElement>('[data-testid="billing-add"]')?.click();
      const to = await window.painted(result);
      let search: PerformanceResourceTiming | undefined;
      // The first products can be there before the answer.
      while (!search) {
        await new Promise(requestAnimationFrame);
        const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
        search = answers.find(({ name }) => name.includes('/catalog/products'));
      }
      return { shown: to - from, answer: search.responseEnd - search.requestStart };
    }, RESULT);
    answered = answer;
    return shown;
  };
  // Depends on `inTurn` calling the app first; the other way round, each answer would belong to
  // the opening before.
  const figures = await inTurn(times, openPicker, async () => answered);
  return [
    { feeling: 'From the search field to the first products', unit: 'ms', ...figures, goal: { more: 250 } },
  ];
};
