/*
 * Finds which modules of the index bundle ran on the way to the Billing tab. Coverage has to start
 * before the page loads, or what runs at the start would be missed. Each script is paired with its
 * built file by name and read line by line, and the source map names the modules.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';
import { basename } from 'node:path';

import { scriptsOf } from './build';
import { byId } from './scene';

interface Module {
  file: string;
  kB: number;
}

/** The modules that have run when the counter shows, the largest first. */
export async function startedModules(app: Page): Promise<Module[]> {
  await app.coverage.startJSCoverage();
  await app.goto('/');
  await app.getByTestId('tab-Billing').tap();
  await app.locator(byId('billing-add')).waitFor();
  const started = await app.coverage.stopJSCoverage();
  return scriptsOf('index')
    .flatMap((file) => {
      const script = started.find(({ url }) => url.endsWith(basename(file)));
      return script ? modulesThatRan(script, file) : [];
    })
    .sort((one, other) => other.kB - one.kB);
}

type Coverage = Awaited<ReturnType<Page['coverage']['stopJSCoverage']>>[number];

function modulesThatRan({ source = '', functions }: Coverage, file: string): Module[] {
  const map = new SourceMap(JSON.parse(readFileSync(`${file}.map`, 'utf8')));
  // The first range spans the whole function. One that never ran becomes -1, which no line's
  // offset can match.
  const ran = new Set(functions.map(({ ranges: [whole] }) => (whole?.count ? whole.startOffset : -1)));
  const modules: Module[] = [];
  let offset = 0;
  // The bundler writes one module a line: "__d(function…".
  for (const [line, text] of source.split('\n').entries()) {
    if (ran.has(offset + '__d('.length))
      modules.push({ file: fileOf(map, line, text), kB: text.length / 1000 });
    // The 1 is for the line break that split took away; without it later offsets would fall short.
    offset += text.length + 1;
  }
  return modules;
}

function fileOf(map: SourceMap, line: number, text: string): string {
  // Looks at the middle of the line, past the wrapper. Without a mapping, the first 60 characters
  // serve as the name.
  const entry = map.findEntry(line, Math.floor(text.length / 2));
  const file = 'originalSource' in entry && (entry.originalSource as string | undefined);
  return file ? file.replace(/^.*node_modules\//, '') : `${text.slice(0, 60)}…`;
}
