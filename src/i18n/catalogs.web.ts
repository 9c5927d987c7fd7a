import type * as all from './catalogs';
import { first } from './en/first';
import type { Language } from './languages';

/** A browser holds what the first screens say in English; the rest comes in files of its own. */
export const CATALOGS: Record<Language, Partial<(typeof all.CATALOGS)['en']>> = { en: { ...first }, hi: {} };

const FILES = {
  en: () => import('./en/later').then(({ later }) => later),
  hi: () => import('./hi').then(({ hi }) => hi),
};

const loading: Partial<Record<Language, Promise<void>>> = {};

export const loadTexts: typeof all.loadTexts = (language) => {
  loading[language] ??= FILES[language]().then(
    (texts) => void Object.assign(CATALOGS[language], texts),
    (error) => {
      delete loading[language];
      throw error;
    },
  );
  return loading[language];
};
