/*
 * Checks who holds the registry's single slot by writing each `onSlot` call into one list, so the
 * order between loops is tested too.
 */
import { createLoopRegistry, type LoopPriority } from './LoopRegistry';

function screenWithLoops() {
  const registry = createLoopRegistry();
  const calls: string[] = [];
  const ask = (name: string, priority: LoopPriority) =>
    registry.request(priority, (isMine) => calls.push(`${name} ${isMine ? 'runs' : 'stops'}`));
  return { ask, calls };
}

it('gives the slot to the most important loop, among equals to the earliest', () => {
  const { ask, calls } = screenWithLoops();
  ask('pulse', 'ambient');
  const endFirst = ask('first skeleton', 'skeleton');
  const endSecond = ask('second skeleton', 'skeleton');
  endFirst();
  // Giving back twice is harmless: the request is already gone, so no second election runs.
  endFirst();
  endSecond();
  expect(calls).toEqual([
    'pulse runs',
    'pulse stops',
    'first skeleton runs',
    'second skeleton runs',
    'pulse runs',
  ]);
});

it('tells nobody when a loop gives up waiting', () => {
  const { ask, calls } = screenWithLoops();
  ask('important', 5);
  ask('skeleton', 'skeleton')();
  // An unknown name counts as ambient, 0, and so can't take the slot from priority 5.
  ask('misspelt', 'skelleton' as LoopPriority)();
  expect(calls).toEqual(['important runs']);
});
