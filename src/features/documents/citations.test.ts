/*
 * Pins down how source markers are read from an answer, how citations are ordered by them, and
 * when an answer is flagged.
 */
import { citationFlagged, citationRefs, orderedCitations, type Citation } from './citations';

// Spaces and line breaks are accepted around commas but not next to the brackets, and one bad
// entry voids its whole bracket. S1 and S01 count as different sources, since refs are compared as
// text.
it.each<[text: string | null, refs: string[]]>([
  ['See [S2]. Also [S1, S2].', ['S2', 'S1']],
  ['[S1][S2]', ['S1', 'S2']],
  ['[S1 ,S3] and [S4,\nS10]', ['S1', 'S3', 'S4', 'S10']],
  ['[[S1]] [S01]', ['S1', 'S01']],
  ['[ S1] [S2 ] [s3] [S4;S5] [S6,,S7] [S8, S9, x] (S10) S11 [Source 1]', []],
  [null, []],
])('reads the sources that %j names', (text, refs) => {
  expect(citationRefs(text)).toEqual(refs);
});

it('puts citations in the order of the text, each once, and the others after them', () => {
  const cite = (ref: string, documentTitle = ref) => ({ ref, documentTitle }) as Citation;
  const order = (text: string | null, citations: Citation[] | null) =>
    orderedCitations(text, citations).map(({ documentTitle }) => documentTitle);
  // The second S1 has its own title, which would give it away if it replaced the first. S9 has no
  // citation and drops out; S2 isn't named and goes last.
  const three = [cite('S1'), cite('S2'), cite('S3'), cite('S1', 'again')];
  expect(order('First [S3], then [S1] and [S9].', three)).toEqual(['S3', 'S1', 'S2']);
  expect(order(null, three)).toEqual(['S1', 'S2', 'S3']);
  expect(order('[S1]', null)).toEqual([]);
});

it('flags only a failed check that the server has words for', () => {
  const warning = 'Check this.';
  const flagged = [
    { citationCheck: 'Invalid', citationWarning: warning },
    { citationCheck: 'Missing', citationWarning: '' },
    { citationCheck: 'Valid', citationWarning: warning },
    undefined,
  ].map(citationFlagged);
  expect(flagged).toEqual([true, false, false, false]);
});
