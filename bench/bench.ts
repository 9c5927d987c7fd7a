/*
 * Builds the web pages, starts a local service on them and opens two phones against it, one signed
 * in to the app and one bare for the yardsticks. The scenes then run one after another on this
 * same pair, and their rows are gathered into a single table. Last comes a list of the heaviest
 * modules that run at start-up. A scene finds the phones at the page and speed where the one
 * before left them, so it has to set both itself.
 */
import { buildPages, WEB_FOLDER } from './build';
import { findProducts } from './findProducts';
import { openApp } from './openApp';
import { openPhone } from './openPhone';
import { printTable } from './printTable';
import type { Result } from './scene';
import { now } from '../e2e/clock';
import { startService } from '../service/startService';
import { csv } from './scenes/csv';
import { longForms } from './scenes/longForms';
import { picker } from './scenes/picker';
import { records } from './scenes/records';
import { scanning } from './scenes/scanning';
import { scrolling } from './scenes/scrolling';
import { selling } from './scenes/selling';
import { size } from './scenes/size';
import { start } from './scenes/start';
import { typing } from './scenes/typing';
import { years } from './scenes/years';
import { startedModules } from './startedModules';

const SCENES = { start, typing, scanning, picker, scrolling, csv, records, longForms, selling, size, years };
const TIMES = 9;

/** Measures what a cashier feels, and prints it beside its yardstick from the same run. */
async function bench(): Promise<void> {
  const args = process.argv.slice(2);
  // Scenes run in the order of `SCENES`, whatever the order of the arguments; without a known name
  // all of them run.
  const chosen = Object.entries(SCENES).filter(([name]) => args.includes(name));
  // With `--built` the pages of an earlier run are measured again, so changes to the app since
  // then don't show.
  if (!args.includes('--built')) buildPages();
  const { url, close } = await startService({ port: 0, webFolder: WEB_FOLDER, now });
  const products = await findProducts(url);
  const [app, bare] = await Promise.all([openApp(url), openPhone(url)]);

  const results: Result[] = [];
  for (const [name, scene] of chosen.length > 0 ? chosen : Object.entries(SCENES)) {
    console.log(`Measuring: ${name}`);
    results.push(...(await scene({ url, app, bare, products, times: args.includes('--quick') ? 1 : TIMES })));
  }
  printTable(results);
  const modules = await startedModules(app);
  console.log(`${modules.length} modules run before the counter shows, the largest being`);
  for (const { file, kB } of modules.slice(0, 10)) console.log(`${kB.toFixed(0).padStart(6)} kB  ${file}`);

  await Promise.all([app.context().close(), bare.context().close()]);
  await close();
}

bench().catch((error: Error) => {
  console.error(error);
  process.exit(1);
});
