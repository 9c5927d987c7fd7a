import type * as all from './catalogs';
import { first } from './en/first';
import type { Language } from './languages';

/**
 * The texts that a browser has so far, by language: at first the English ones of the first screens. The rest
 * comes in files of its own.
 */
export const CATALOGS: Record<Language, object> = { en: { ...first }, hi: {} };

const FILES = {
  en: () => import('./en/later').then(({ later }) => later),
  hi: () => import('./hi').then(({ hi }) => hi),
};

const loading: Partial<Record<Language, Promise<void>>> = {};

export const loadTexts: typeof all.loadTexts = (language) => {
  loading[language] ??= fetchTexts(language).catch((error) => {
    delete loading[language];
    throw error;
  });
  return loading[language];
};

async function fetchTexts(language: Language): Promise<void> {
  // What the server says in English is recognised by the English texts.
  const [texts] = await Promise.all([FILES[language](), language !== 'en' && loadTexts('en')]);
  Object.assign(CATALOGS[language], texts);
}
