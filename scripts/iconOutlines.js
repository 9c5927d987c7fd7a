const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const LIBRARY = '@react-native-vector-icons/material-design-icons';
const CODES = require(`${LIBRARY}/glyphmaps/MaterialDesignIcons.json`);

/** "blank" has an older code, and no picture. */
const FIRST_CODE = 0xf0001;

/** The icons that are named anywhere in a folder's code, each as the path of an SVG picture 512 wide and high. */
module.exports = function iconOutlines(folder) {
  const font = readFileSync(require.resolve(`${LIBRARY}/fonts/MaterialDesignIcons.ttf`));
  const outlineOf = outlineReader(font);
  const icons = wordsIn(folder).filter((word) => CODES[word] >= FIRST_CODE);
  return Object.fromEntries(icons.map((name) => [name, outlineOf(CODES[name])]));
};

function wordsIn(folder) {
  const files = readdirSync(folder, { recursive: true }).filter((file) => /\.tsx?$/.test(file));
  const words = files.flatMap(
    (file) => readFileSync(join(folder, file), 'utf8').match(/['"][a-z][a-z0-9-]*['"]/g) ?? [],
  );
  return [...new Set(words)].map((word) => word.slice(1, -1)).sort();
}

/** Knows as much of TrueType as this font needs: every icon is one simple glyph with a code of its own. */
function outlineReader(font) {
  const tables = {};
  for (let entry = 12; entry < 12 + 16 * font.readUInt16BE(4); entry += 16) {
    tables[font.toString('latin1', entry, entry + 4)] = font.readUInt32BE(entry + 8);
  }
  const { cmap, loca, glyf, hhea } = tables;
  const ascent = font.readInt16BE(hhea + 4);
  const encodings = font.readUInt16BE(cmap + 2);
  const groups = cmap + font.readUInt32BE(cmap + 8 * encodings) + 16;

  function glyphOf(code) {
    for (let group = groups; ; group += 12) {
      const first = font.readUInt32BE(group);
      if (code <= font.readUInt32BE(group + 4)) return font.readUInt32BE(group + 8) + code - first;
    }
  }

  return (code) => {
    const start = glyf + font.readUInt32BE(loca + 4 * glyphOf(code));
    return contoursAt(font, start)
      .map((points) => pathOf(points.map(({ x, y, isOn }) => ({ x, y: ascent - y, isOn }))))
      .join('');
  };
}

/** The points of each closed line of a glyph, those on the line and those that only bend it. */
function contoursAt(font, start) {
  const count = font.readInt16BE(start);
  const ends = Array.from({ length: count }, (_, index) => font.readUInt16BE(start + 10 + 2 * index));
  const total = ends.at(-1) + 1;
  let at = start + 10 + 2 * count;
  at += 2 + font.readUInt16BE(at);

  const flags = [];
  while (flags.length < total) {
    const flag = font[at++];
    const repeats = flag & 8 ? font[at++] : 0;
    for (let time = 0; time <= repeats; time += 1) flags.push(flag);
  }
  const coordinates = (isShort, isSameOrPositive) => {
    let value = 0;
    return flags.map((flag) => {
      if (flag & isShort) value += flag & isSameOrPositive ? font[at++] : -font[at++];
      else if (!(flag & isSameOrPositive)) {
        value += font.readInt16BE(at);
        at += 2;
      }
      return value;
    });
  };
  const xs = coordinates(2, 16);
  const ys = coordinates(4, 32);
  const points = flags.map((flag, index) => ({ x: xs[index], y: ys[index], isOn: Boolean(flag & 1) }));
  return ends.map((end, index) => points.slice(index === 0 ? 0 : ends[index - 1] + 1, end + 1));
}

/** Between two bending points the line passes through their middle. */
function pathOf(points) {
  const middle = (one, other) => ({ x: (one.x + other.x) / 2, y: (one.y + other.y) / 2, isOn: true });
  const whole = points.flatMap((point, index) => {
    const before = points.at(index - 1);
    return point.isOn || before.isOn ? [point] : [middle(before, point), point];
  });
  const first = whole.findIndex(({ isOn }) => isOn);
  const line = [...whole.slice(first), ...whole.slice(0, first + 1)];
  const steps = line.slice(1).map(({ x, y, isOn }, index) => {
    if (!isOn) return `Q${x} ${y}`;
    return line[index].isOn ? `L${x} ${y}` : ` ${x} ${y}`;
  });
  return `M${line[0].x} ${line[0].y}${steps.join('')}Z`;
}
