import { statSync } from 'node:fs';

import { buildBytecode, scriptOf } from '../build';
import type { Scene } from '../scene';

export const size: Scene = async () => {
  const kB = (file: string) => statSync(file).size / 1000;
  return [
    {
      feeling: "The browser's script",
      unit: 'kB',
      app: kB(scriptOf('index')),
      yardstick: kB(scriptOf('emptyApp')),
    },
    {
      feeling: "Android's bytecode",
      unit: 'kB',
      app: kB(buildBytecode('index.ts')),
      yardstick: kB(buildBytecode('bench/emptyApp.tsx')),
    },
  ];
};
