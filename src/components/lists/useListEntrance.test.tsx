/*
 * Draws lists through `useListEntrance` and checks which rows enter, with what delay, and that a
 * position keeps its entrance object. `List` asks for an entrance per row, and `Row` hands a copy
 * to the mock while it renders.
 */
import { render, renderHook } from '@testing-library/react-native';

import { useListEntrance } from './useListEntrance';

/** Notes how a row would enter if it were drawn for the first time now. */
function Row({ entrance, onDraw }: { entrance: object; onDraw: (entrance: object) => void }) {
  // The copy freezes the answer of the `enabled` getter at this moment; the object itself would
  // give a later answer when the test reads it.
  onDraw({ ...entrance });
  return null;
}

function List({
  ready,
  rows,
  onDraw,
}: {
  ready: boolean;
  rows: string[];
  onDraw: (entrance: object) => void;
}) {
  const entranceAt = useListEntrance(ready);
  return rows.map((row, position) => <Row key={row} entrance={entranceAt(position)} onDraw={onDraw} />);
}

it('lets the first eight rows enter one after another, once', () => {
  const drawn = jest.fn();
  const names = (letter: string) => Array.from({ length: 10 }, (_, index) => `${letter}${index}`);
  const { rerender } = render(<List ready={false} rows={[]} onDraw={drawn} />);

  rerender(<List ready rows={names('a')} onDraw={drawn} />);
  // A row that doesn't enter is noted as false, any other by its delay, 40 ms apart.
  const entrances = drawn.mock.calls.map(([entrance]) => entrance.enabled && entrance.delay);
  expect(entrances).toEqual([0, 40, 80, 120, 160, 200, 240, 280, false, false]);

  drawn.mockClear();
  // New keys mount ten new rows, yet none may enter, as the list's first drawing is over.
  rerender(<List ready rows={names('b')} onDraw={drawn} />);
  expect(drawn.mock.calls.map(([entrance]) => entrance.enabled)).toEqual(Array(10).fill(false));
});

it('gives rows the same inputs before and after, so that none is drawn again', () => {
  const { result, rerender } = renderHook((isReady: boolean) => useListEntrance(isReady), {
    initialProps: false,
  });
  const before = result.current;
  const third = before(2);
  rerender(true);
  rerender(true);
  expect(result.current).toBe(before);
  expect(result.current(2)).toBe(third);
});
