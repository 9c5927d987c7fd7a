/*
 * Keeps a count per product in step with the list element that shows it. Scans come in through the
 * returned `add`, presses of the two buttons through the line's own. Both end in `onChange`, after
 * the map is up to date, so the listener can read `units` at once.
 */
import { element } from './element';
import { screenWords } from './screenWords';
import type { ScanRow } from '../nativeModules';

const MAX_QUANTITY = 999;

interface Line {
  quantity: number;
  add: (units: number) => void;
  row: () => ScanRow;
  item: HTMLLIElement;
}

/** The packs scanned so far, the latest first, with quantities to put right. */
export function createScanCart(onChange: () => void) {
  const words = screenWords();
  const lines = new Map<string, Line>();
  const list = element('ul', { className: 'cart' });

  function createLine(productId: string, name: string): Line {
    const count = element('output');
    const step = (sign: string, label: string, units: number) =>
      element('button', { ariaLabel: `${label}: ${name}`, onclick: () => line.add(units) }, sign);
    const line: Line = {
      quantity: 0,
      add(units) {
        // At 999 one more changes nothing; at 1 one less gives 0, which drops the line below.
        line.quantity = Math.min(line.quantity + units, MAX_QUANTITY);
        count.value = String(line.quantity);
        if (line.quantity === 0) {
          lines.delete(productId);
          line.item.remove();
        }
        onChange();
      },
      row: () => ({ productId, name, quantity: line.quantity, batch: '' }),
      item: element(
        'li',
        {},
        element('span', {}, name),
        step('−', words.oneLess, -1),
        count,
        step('+', words.oneMore, 1),
      ),
    };
    lines.set(productId, line);
    return line;
  }

  return {
    list,
    add(productId: string, name: string): void {
      const line = lines.get(productId) ?? createLine(productId, name);
      // A node has only one place, so a line already listed moves to the top. The map, and with it
      // `rows`, stays in order of first scan.
      list.prepend(line.item);
      line.add(1);
    },
    units: () => [...lines.values()].reduce((sum, { quantity }) => sum + quantity, 0),
    rows: () => [...lines.values()].map((line) => line.row()),
  };
}
