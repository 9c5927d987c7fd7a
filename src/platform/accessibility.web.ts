import type { HostInstance, ViewProps } from 'react-native';

import type { FocusTarget } from './accessibility';
import { REACHED_BY_TAB } from './dialog.web';

/** Always false: a browser doesn't tell whether a screen reader is on. */
export async function isScreenReaderEnabled(): Promise<boolean> {
  return false;
}

export function onScreenReaderChange(_onChange: (isEnabled: boolean) => void): () => void {
  return () => {};
}

export async function recommendedTimeout(duration: number): Promise<number> {
  return duration;
}

/**
 * Moves the keyboard's focus to an element, which the screen reader follows. Whoever is typing in a field of
 * the same page or dialog keeps the focus. The reference of a view around a control means the control.
 */
export function focusElement(target: FocusTarget | undefined): void {
  const element: unknown = target?.current;
  if (!(element instanceof HTMLElement) || isTypingBeside(element)) return;
  // Under a finger its keyboard would come up.
  if (isField(element) && !isByKeys) return;
  if (element.tabIndex >= 0) return element.focus();
  const control = element.querySelector<HTMLElement>(REACHED_BY_TAB);
  if (!control) element.tabIndex = -1;
  (control ?? element).focus();
}

const isField = (element: Element) => element.matches('input, textarea');

function isTypingBeside(element: HTMLElement): boolean {
  const active = document.activeElement;
  return active !== null && isField(active) && layerOf(active) === layerOf(element);
}

/** Always false: `focusElement` sees to it by itself. */
export function isTypingIn(_view: HostInstance): boolean {
  return false;
}

/** What had the keyboard's focus, the latest first. */
let focused: HostInstance[] = [];

let isByKeys = false;

/** Empty in a browser, where `notePlaces` does the work for the whole window. */
export const NOTES_PLACES: ViewProps = {};

/** Notes where the keyboard's focus goes, and whether somebody works with keys or with a finger. */
export function notePlaces(): void {
  const listen = (type: string, onEvent: (event: Event) => void) =>
    window.addEventListener(type, onEvent, { capture: true });
  listen('focusin', (event) => {
    const target = event.target as unknown as HostInstance;
    focused = [target, ...focused.filter((place) => place !== target && place.isConnected)];
  });
  listen('keydown', () => {
    isByKeys = true;
  });
  listen('pointerdown', () => {
    isByKeys = false;
  });
}

export const lastPlaces = (): readonly HostInstance[] => focused;

export const isWithoutFinger = () => isByKeys;

function layerOf(element: Element): Element | null {
  return element.closest('[aria-modal="true"]');
}

/** The same text twice is only a change, and so only said again, if the place was empty in between. */
const PAUSE_MS = 100;

let voice: HTMLElement | undefined;

export function announce(text: string): void {
  voice ??= createVoice();
  voice.textContent = '';
  setTimeout(() => voice?.replaceChildren(text), PAUSE_MS);
}

function createVoice(): HTMLElement {
  const region = document.createElement('div');
  region.ariaLive = 'polite';
  region.style.cssText = 'position:absolute;width:1px;height:1px;overflow:hidden;clip-path:inset(50%)';
  return document.body.appendChild(region);
}
