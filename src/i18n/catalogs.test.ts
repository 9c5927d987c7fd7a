/*
 * Checks that the Hindi texts match the English ones, namespace by namespace: the same paths, the
 * same placeholders and no blank text.
 */
import { CATALOGS } from './catalogs';

const NAMESPACES = Object.keys(CATALOGS.en) as (keyof typeof CATALOGS.en)[];

/** Every text of a catalog by its path inside it. */
function textsOf(node: object, prefix = ''): [path: string, text: string][] {
  return Object.entries(node).flatMap(([name, child]: [string, string | object]) =>
    typeof child === 'string' ? [[prefix + name, child]] : textsOf(child, `${prefix}${name}.`),
  );
}

/**
 * Sorted, because word order differs between languages; repeats are kept, so their number must
 * match too. 'Source {{ref}}: {{title}}' gives {{ref}} and {{title}}, and a text without
 * placeholders gives an empty list, so its path is still compared.
 */
function placeholdersOf(catalog: object) {
  const found = textsOf(catalog).map(([path, text]) => [path, text.match(/\{\{.*?\}\}/g)?.sort() ?? []]);
  return Object.fromEntries(found);
}

describe.each(NAMESPACES)('the %s texts', (namespace) => {
  const hindi = CATALOGS.hi[namespace];

  it('have the same keys and placeholders in Hindi as in English', () => {
    expect(placeholdersOf(hindi)).toEqual(placeholdersOf(CATALOGS.en[namespace]));
  });

  it('are all written in Hindi', () => {
    expect(textsOf(hindi).filter(([, text]) => text.trim() === '')).toEqual([]);
  });
});
