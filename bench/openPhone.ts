import { chromium, type CDPSession, type Page } from '@playwright/test';

import { setClock } from '../e2e/clock';
import { findBrowser } from '../e2e/findBrowser';

declare global {
  interface Window {
    /** Resolves once an element has been painted, with the milliseconds since the page was asked for. */
    painted: (selector: string) => Promise<number>;
    /**
     * Resolves once an element is what a finger meets in the middle of the screen, with the milliseconds since the
     * page was asked for: sections lie behind each other.
     */
    inFront: (selector: string) => Promise<number>;
    /** The longest wait between two frames from now on, in milliseconds. */
    longestFrame: (duringMs: number) => Promise<number>;
  }
}

/** A phone's screen in a browser that has a profile, and so remembers scripts that it has run, as everybody's does. */
export async function openPhone(baseURL: string, browserFlags?: string[]): Promise<Page> {
  const browser = await chromium.launchPersistentContext('', {
    executablePath: await findBrowser(),
    viewport: { width: 360, height: 800 },
    hasTouch: true,
    baseURL,
    args: browserFlags,
  });
  await setClock(browser);
  await browser.addInitScript(() => {
    // The browser's tools note by what way the app came to each request, which takes them as long as the request
    // itself. Asked from here the way is short, and nobody waits for them.
    const { fetch } = window;
    window.fetch = async (...request) => {
      await null;
      return fetch(...request);
    };

    window.painted = async (selector) => {
      while (!document.querySelector(selector)?.checkVisibility()) await new Promise(requestAnimationFrame);
      await new Promise((afterFrame) => setTimeout(afterFrame));
      return performance.now();
    };
    window.inFront = async (selector) => {
      while (!document.elementFromPoint(innerWidth / 2, innerHeight / 2)?.closest(selector)) {
        await new Promise(requestAnimationFrame);
      }
      await new Promise((afterFrame) => setTimeout(afterFrame));
      return performance.now();
    };
    window.longestFrame = async (duringMs) => {
      let longest = 0;
      let last = performance.now();
      const end = last + duringMs;
      while (last < end) {
        await new Promise(requestAnimationFrame);
        longest = Math.max(longest, performance.now() - last);
        last = performance.now();
      }
      return longest;
    };
  });
  const [page = await browser.newPage()] = browser.pages();
  return page;
}

const sessions = new WeakMap<Page, Promise<CDPSession>>();

/**
 * The page's connection to the browser's tools. A page must have only one: with a second one it would run at
 * full speed again.
 */
export function devTools(page: Page): Promise<CDPSession> {
  const session = sessions.get(page) ?? page.context().newCDPSession(page);
  sessions.set(page, session);
  return session;
}

/**
 * Slows a page down to the speed of a cheap phone, which is about six times slower than a developer's
 * machine.
 */
export async function slowDown(page: Page, times = 6): Promise<void> {
  await (await devTools(page)).send('Emulation.setCPUThrottlingRate', { rate: times });
}
