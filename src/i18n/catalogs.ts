import { en } from './en';
import { hi } from './hi';
import type { Language } from './languages';

type Texts = typeof en;

type WithoutPlural<Name extends string> = Name extends `${infer Word}_one`
  ? Word
  : Name extends `${infer Word}_other`
    ? Word
    : Name;

type KeysOf<Node> = {
  [Name in keyof Node & string]: Node[Name] extends string
    ? WithoutPlural<Name>
    : `${Name}.${KeysOf<Node[Name]>}`;
}[keyof Node & string];

/** Every text of the app by its dotted key; plural texts without their "_one" and "_other". */
export type TextKey = KeysOf<Texts>;

/** All texts by language. Hindi is read only when somebody needs it. */
export const CATALOGS: Record<Language, Texts> = {
  en,
  get hi() {
    return hi;
  },
};

/**
 * Resolves when all texts of a language are there; undefined when nothing has to be loaded, as on Android.
 */
export function loadTexts(_language: Language): Promise<void> | undefined {
  return undefined;
}
