import type { Window } from './layout';

/** What a phone and its native side know of each other. */
export interface Device {
  window: Window;
  isDark: boolean;
  /** What the system's bars take from the window's edges. */
  insets: Insets;
  /** What the phone keeps for the app under lock, by service name. */
  secrets: Map<string, string>;
  /** What went wrong in the app. */
  errors: string[];
  requests: Request[];
  /** What left the app or lies over it: dialogs, links, shared files. */
  shown: unknown[];
  /** Gives the address at which a request of the app is answered here. */
  atHand: (url: string) => string;
  emit: (event: string, payload?: object) => void;
  after: (ms: number, run: () => void) => number;
}

export interface Insets {
  top: number;
  right: number;
  bottom: number;
  left: number;
}

const STATUS_BAR = 24;
const BUTTONS = 48;
const CAMERA = 24;
const TABLET = 600;

/**
 * The space that Android's bars and the phone's camera take from each edge of the window. The three buttons lie below
 * the app; when a phone lies on its side, they are beside it, across from the camera.
 */
export function barsOf({ width, height }: Window): Insets {
  const liesOnSide = width > height && height < TABLET;
  return {
    top: STATUS_BAR,
    right: liesOnSide ? BUTTONS : 0,
    bottom: liesOnSide ? 0 : BUTTONS,
    left: liesOnSide ? CAMERA : 0,
  };
}

export interface Request {
  method: string;
  path: string;
  answer?: string;
  isDone: boolean;
}

/** The functions of a native module by name. */
export type NativeModule = Record<string, (...args: never[]) => unknown>;
