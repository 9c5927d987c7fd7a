import type { ViewProps } from 'react-native';

import { createPressMemory, type Sight, type Thing } from './createPressMemory';
import { REACHED_BY_TAB } from './dialog.web';

/** Empty in a browser, where `takeStrayPresses` does the work for the whole window. */
export const TAKES_STRAY_PRESSES: ViewProps = {};

/** What a browser makes of one press. */
const PARTS = ['pointerdown', 'touchstart', 'touchend', 'mousedown', 'mouseup', 'click'];

const presses = createPressMemory(({ x, y }) => sightOf(document.elementFromPoint(x, y)));

/**
 * Call after a press on a button such as plus, which is pressed as fast as the finger can: the next tap there
 * counts, too.
 */
export const awaitNextPress = presses.forget;

/** Call before things move or go: a press that was aimed at one of them then presses nothing else. */
export const leavePlaces = (things: Iterable<Thing>) => presses.leave(things, performance.now());

/** Takes the presses that were meant for what lay under the finger before, and those of a key that is held. */
export function takeStrayPresses(): void {
  let isStray = false;

  const onPart = (event: Event) => {
    if (event instanceof PointerEvent && event.type === 'pointerdown') {
      const { target, clientX: x, clientY: y, timeStamp: time } = event;
      const sight = sightOf(target as Element);
      isStray = sight.control !== null && !presses.take({ ...sight, x, y, time });
    }
    // Keys and screen readers click without a finger.
    if (!isStray || (event instanceof MouseEvent && event.type === 'click' && event.detail === 0)) return;
    event.stopImmediatePropagation();
    // Else the focus would move there.
    if (event instanceof MouseEvent) event.preventDefault();
  };
  for (const part of PARTS)
    window.addEventListener(part, onPart, { capture: true, passive: part.startsWith('touch') });
  // Whoever scrolls or types has looked at the screen since.
  for (const sign of ['pointercancel', 'wheel', 'input'])
    window.addEventListener(sign, presses.forget, { capture: true });
  window.addEventListener('keydown', takeHeldKey, { capture: true });
}

/**
 * A browser would press the button again and again, or leave one dialog after the other; only a long text gets its
 * empty lines.
 */
function takeHeldKey(event: KeyboardEvent): void {
  const isPress = event.key === 'Escape' || (event.key === 'Enter' && !isLongText(event.target));
  if (!isPress || !event.repeat) return;
  event.stopImmediatePropagation();
  event.preventDefault();
}

const isLongText = (target: EventTarget | null) => target instanceof HTMLTextAreaElement;

function sightOf(touched: Element | null): Sight {
  const control = touched?.closest(REACHED_BY_TAB) ?? null;
  // Android's icons are letters, which a browser draws.
  const icons = [...(control?.querySelectorAll('path') ?? [])].map((path) => path.getAttribute('d'));
  return { control, words: [control?.textContent, ...icons].join() };
}
