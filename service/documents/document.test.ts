/*
 * Checks how cutPassages splits text: by headings in Markdown, by blank lines and length in both
 * formats.
 */
import { cutPassages, LONGEST_PASSAGE } from './document';

const parts = (content: string, format: 'Text' | 'Markdown' = 'Markdown') =>
  cutPassages(content, format).map(({ headingPath, text }) => [headingPath, text]);

it('names a passage by the headings above it', () => {
  // Covers mixed line ends, closing marks, a third-level heading that stays text, and "#1", which
  // lacks the space a heading needs.
  const text =
    'Before\r\n# Cold chain\r\n## Fridge ##\nCold\n### Shelves\nTop\n## Power cut\nWait\n# Cash\n#1 rule';
  expect(parts(text)).toEqual([
    [null, 'Before'],
    ['Cold chain › Fridge', 'Cold\n### Shelves\nTop'],
    ['Cold chain › Power cut', 'Wait'],
    ['Cash', '#1 rule'],
  ]);
  expect(parts('# Not a heading\n\n---\n\nText', 'Text')).toEqual([[null, '# Not a heading\n\nText']]);
});

it('joins short paragraphs and cuts long ones between words, and loses none', () => {
  // Each short text has 499 letters: two make 1000 with the blank line between, a third would pass
  // 1200. The run of x has no blank, so it's cut at the limit.
  const short = 'word '.repeat(100).trim();
  const long = 'नियम '.repeat(600).trim();
  const passages = parts([short, short, short, long, 'x'.repeat(2500)].join('\n\n'), 'Text').map(
    ([, text]) => text,
  );
  expect(passages[0]).toBe(`${short}\n\n${short}`);
  expect(passages.every((text) => text && text.length <= LONGEST_PASSAGE)).toBe(true);
  // Cutting drops blanks between pieces, so the comparison ignores them.
  const letters = (text: string) => text.replace(/\s/g, '');
  expect(letters(passages.join(''))).toBe(letters(`${short}${short}${short}${long}${'x'.repeat(2500)}`));
});
