const outlines = require('@mdi/js');
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

/** The icons that are named anywhere in a folder's code, each as the path of an SVG picture 24 wide and high. */
module.exports = function iconOutlines(folder) {
  const files = readdirSync(folder, { recursive: true }).filter((file) => /\.tsx?$/.test(file));
  const words = files.flatMap(
    (file) => readFileSync(join(folder, file), 'utf8').match(/(?<=['"])[a-z][a-z0-9-]*(?=['"])/g) ?? [],
  );
  const icons = [...new Set(words)].sort().map((name) => [name, outlines[constantOf(name)]]);
  return Object.fromEntries(icons.filter(([, outline]) => outline));
};

/** "chevron-down" is `mdiChevronDown`. */
function constantOf(name) {
  return `mdi-${name}`.replace(/-([a-z0-9])/g, (_, letter) => letter.toUpperCase());
}
