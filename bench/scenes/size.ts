/*
 * Weighs what the browser and Android load at the start, beside the same for an empty app.
 */
import { statSync } from 'node:fs';

import { buildBytecode, scriptsOf } from '../build';
import type { Scene } from '../scene';

export const size: Scene = async () => {
  // Bytecode builds all write to the same file, so the app's must be weighed before the empty
  // app's replaces it.
  const kB = (...files: string[]) => files.reduce((sum, file) => sum + statSync(file).size / 1000, 0);
  return [
    {
      feeling: "The browser's scripts at the start",
      unit: 'kB',
      app: kB(...scriptsOf('index')),
      yardstick: kB(...scriptsOf('emptyApp')),
    },
    {
      feeling: "Android's bytecode",
      unit: 'kB',
      app: kB(buildBytecode('index.ts')),
      yardstick: kB(buildBytecode('bench/emptyApp.tsx')),
    },
  ];
};
