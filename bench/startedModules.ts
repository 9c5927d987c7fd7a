import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';

import { scriptOf } from './build';
import { byId } from './scene';

interface Module {
  file: string;
  kB: number;
}

/** The modules that have run when the counter shows, the largest first. */
export async function startedModules(app: Page): Promise<Module[]> {
  await app.coverage.startJSCoverage();
  await app.goto('/');
  await app.getByTestId('tab-Billing').click();
  await app.locator(byId('billing-add')).waitFor();
  const [script] = await app.coverage.stopJSCoverage();
  const map = new SourceMap(JSON.parse(readFileSync(`${scriptOf('index')}.map`, 'utf8')));
  const ran = new Set(
    script?.functions.map(({ ranges: [whole] }) => (whole?.count ? whole.startOffset : -1)),
  );

  const modules: Module[] = [];
  let offset = 0;
  // The bundler writes one module a line: "__d(function…".
  for (const [line, text] of (script?.source ?? '').split('\n').entries()) {
    if (ran.has(offset + '__d('.length))
      modules.push({ file: fileOf(map, line, text), kB: text.length / 1000 });
    offset += text.length + 1;
  }
  return modules.sort((one, other) => other.kB - one.kB);
}

function fileOf(map: SourceMap, line: number, text: string): string {
  const entry = map.findEntry(line, Math.floor(text.length / 2));
  const file = 'originalSource' in entry && (entry.originalSource as string | undefined);
  return file ? file.replace(/^.*node_modules\//, '') : `${text.slice(0, 60)}…`;
}
