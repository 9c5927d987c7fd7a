/*
 * Checks how typed aliases are split and then shown.
 */
import { parseAliases } from './ingredient';
import { aliasesText } from './ingredientTexts';

test('other names are kept once, as they were written first', () => {
  // The comma and line break leave empty parts, which are dropped.
  const aliases = parseAliases('PCM, pcm,\r\n Acetaminophen,');
  expect(aliases).toEqual(['PCM', 'Acetaminophen']);
  expect(aliasesText({ aliases })).toBe('Also: PCM, Acetaminophen');
  expect(aliasesText({ aliases: parseAliases(null) })).toBeNull();
});
