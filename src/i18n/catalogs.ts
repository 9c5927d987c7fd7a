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

/** Hindi is read only once somebody needs it. */
export const CATALOGS: Record<Language, Texts> = {
  en,
  get hi() {
    return hi;
  },
};

/** Resolves when everything can be said in a language. Nothing has to be awaited where all texts came with the app. */
export function loadTexts(_language: Language): Promise<void> | undefined {
  return undefined;
}
