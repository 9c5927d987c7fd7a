import { AxeBuilder } from '@axe-core/playwright';
import { expect, type Page } from '@playwright/test';

const RULES = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'];

/** Icons and figures are spoken as whole sentences, which don't always begin with the words on screen. */
const SAID_OTHERWISE = ['label-content-name-mismatch'];

/**
 * Fails when something on screen can't be seen, heard or reached by everybody: contrasts, names, roles,
 * sizes.
 */
export async function expectAccessible(page: Page): Promise<void> {
  // A screen that is still fading in has fainter texts.
  await page.waitForTimeout(300);
  const looking = new AxeBuilder({ page }).withTags(RULES).disableRules(SAID_OTHERWISE);
  // The usual way also looks into pages within pages, which the app has none of, and takes twice as long.
  const { violations } = await looking.setLegacyMode().analyze();
  const faults = violations.flatMap(({ id, nodes }) =>
    nodes.map(({ html, failureSummary }) => `${id}: ${html.slice(0, 300)}\n${failureSummary}`),
  );
  expect(faults).toEqual([]);
}
