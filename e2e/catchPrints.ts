import type { Page } from '@playwright/test';

/** Leaves what is printed on the page, in a frame that is marked. */
export async function catchPrints(page: Page): Promise<void> {
  await page.addInitScript(() => {
    const frame = HTMLIFrameElement.prototype;
    const { get } = Object.getOwnPropertyDescriptor(frame, 'contentWindow') ?? {};
    Object.defineProperty(frame, 'contentWindow', {
      get(this: HTMLIFrameElement) {
        const view: Window = get?.call(this);
        view.print = () => this.setAttribute('data-testid', 'printed');
        return view;
      },
    });
  });
}
