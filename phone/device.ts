import type { Window } from './layout';

/** What a phone and its native side know of each other. */
export interface Device {
  window: Window;
  isDark: boolean;
  /** What the system's bars take from the window's edges. */
  insets: { top: number; right: number; bottom: number; left: number };
  /** What the phone keeps for the app under lock, by service name. */
  secrets: Map<string, string>;
  /** What went wrong in the app. */
  errors: string[];
  requests: Request[];
  /** What left the app or lies over it: dialogs, links, shared files. */
  shown: unknown[];
  /** The address at hand for one that the app asks. */
  atHand: (url: string) => string;
  emit: (event: string, payload?: object) => void;
  after: (ms: number, run: () => void) => number;
}

export interface Request {
  method: string;
  path: string;
  answer?: string;
  isDone: boolean;
}

/** The functions of a native module by name. */
export type NativeModule = Record<string, (...args: never[]) => unknown>;
