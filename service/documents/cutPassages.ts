import type { DocumentChunk, DocumentFormat } from '@/features/documents/document';

type Passage = Omit<DocumentChunk, 'id'>;
type Section = Pick<Passage, 'headingPath' | 'text'>;

/** Long enough to hold a rule with its exceptions, short enough to be read at the counter. */
export const LONGEST_PASSAGE = 1200;

const HEADING = /^(#{1,2})\s+(.*?)[\s#]*$/;
const BLANK_LINES = /\n\s*\n/;
const WORDS = /[\p{L}\p{N}]/u;

/** Cuts a document into what the assistant finds and cites: at headings, then at blank lines. */
export function cutPassages(content: string, format: DocumentFormat): Passage[] {
  const text = content.replace(/\r\n?/g, '\n');
  const sections = format === 'Markdown' ? sectionsOf(text) : [{ headingPath: null, text }];
  return sections
    .flatMap(({ headingPath, text }) => joined(paragraphsOf(text)).map((text) => ({ headingPath, text })))
    .map((passage, ordinal) => ({ ordinal, ...passage }));
}

function sectionsOf(markdown: string): Section[] {
  const sections: { headings: string[]; lines: string[] }[] = [{ headings: [], lines: [] }];
  for (const line of markdown.split('\n')) {
    const [, marks, name] = HEADING.exec(line) ?? [];
    const current = sections[sections.length - 1] as (typeof sections)[number];
    if (marks === undefined || name === undefined) current.lines.push(line);
    else sections.push({ headings: marks === '#' ? [name] : [current.headings[0] ?? '', name], lines: [] });
  }
  return sections.map(({ headings, lines }) => ({
    headingPath: headings.filter(Boolean).join(' › ') || null,
    text: lines.join('\n'),
  }));
}

/** Without rules and blank lines, in which there is nothing to find. */
function paragraphsOf(text: string): string[] {
  return text
    .split(BLANK_LINES)
    .map((paragraph) => paragraph.trim())
    .filter((paragraph) => WORDS.test(paragraph))
    .flatMap(piecesOf);
}

/** Cuts what is too long for one passage between two words. */
function piecesOf(paragraph: string): string[] {
  const pieces: string[] = [];
  let rest = paragraph;
  while (rest.length > LONGEST_PASSAGE) {
    const blank = rest.slice(0, LONGEST_PASSAGE + 1).search(/\s\S*$/);
    const end = blank > 0 ? blank : LONGEST_PASSAGE;
    pieces.push(rest.slice(0, end));
    rest = rest.slice(end).trim();
  }
  return [...pieces, rest];
}

/** Puts short paragraphs together for as long as they fit into one passage. */
function joined(paragraphs: string[]): string[] {
  const passages: string[] = [];
  for (const paragraph of paragraphs) {
    const longer = [passages.at(-1), paragraph].filter(Boolean).join('\n\n');
    if (passages.length > 0 && longer.length <= LONGEST_PASSAGE) passages[passages.length - 1] = longer;
    else passages.push(paragraph);
  }
  return passages;
}
