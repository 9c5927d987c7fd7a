type ByLine<Said> = Record<string, Record<string, Said>>;

/**
 * What the server says of "lines[1].quantity" or "lines[1].newBatch.mrp", by the key of the line and the form's own
 * name of the field. It counts the lines as they were sent, so `sent` must be those, whatever has become of the form
 * since.
 */
export function errorsByLine<Said>(
  errors: Readonly<Record<string, Said>>,
  sent: readonly { readonly key: string }[],
  fieldOf: (name: string) => string = nameAlone,
): ByLine<Said> {
  const byLine: ByLine<Said> = {};
  for (const [path, said] of Object.entries(errors)) {
    const [, at, name = ''] = /\[(\d+)\]\.(.+)$/.exec(path) ?? [];
    const line = sent[Number(at)];
    if (line) byLine[line.key] = { ...byLine[line.key], [fieldOf(name)]: said };
  }
  return byLine;
}

function nameAlone(path: string): string {
  const name = path.slice(path.lastIndexOf('.') + 1);
  return name.charAt(0).toLowerCase() + name.slice(1);
}
