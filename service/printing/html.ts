/** A piece of a page. Only `html` makes one, so nothing comes onto a page unescaped. */
export class Html {
  constructor(readonly markup: string) {}
}

type Part = Html | string | number | null | undefined;

const ESCAPED: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/**
 * Writes a piece of a page: html`<b>${name}</b>`. What is put in is escaped, so it shows as it is written.
 */
export function html(texts: TemplateStringsArray, ...parts: (Part | Part[])[]): Html {
  const written = parts.map((part) => (Array.isArray(part) ? part.map(markupOf).join('') : markupOf(part)));
  return new Html(String.raw({ raw: texts }, ...written));
}

function markupOf(part: Part): string {
  if (part instanceof Html) return part.markup;
  return String(part ?? '').replace(/[&<>"']/g, (sign) => ESCAPED[sign] ?? sign);
}
