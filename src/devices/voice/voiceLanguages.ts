import { t as currentT, type TextKey, type Translate } from '@/i18n/translate';

interface VoiceLanguage {
  tag: string;
  name: TextKey;
  native: string | null;
  script: string;
}

/** The languages that the app knows by name. */
const VOICE_LANGUAGES: readonly VoiceLanguage[] = [
  { tag: 'en-IN', name: 'voice.languages.en', native: null, script: 'Latin' },
  { tag: 'hi-IN', name: 'voice.languages.hi', native: 'हिन्दी', script: 'Devanagari' },
  { tag: 'mr-IN', name: 'voice.languages.mr', native: 'मराठी', script: 'Devanagari' },
  { tag: 'gu-IN', name: 'voice.languages.gu', native: 'ગુજરાતી', script: 'Gujarati' },
  { tag: 'bn-IN', name: 'voice.languages.bn', native: 'বাংলা', script: 'Bengali' },
  { tag: 'pa-IN', name: 'voice.languages.pa', native: 'ਪੰਜਾਬੀ', script: 'Gurmukhi' },
  { tag: 'pa-Guru-IN', name: 'voice.languages.pa', native: 'ਪੰਜਾਬੀ', script: 'Gurmukhi' },
  { tag: 'ta-IN', name: 'voice.languages.ta', native: 'தமிழ்', script: 'Tamil' },
  { tag: 'te-IN', name: 'voice.languages.te', native: 'తెలుగు', script: 'Telugu' },
  { tag: 'kn-IN', name: 'voice.languages.kn', native: 'ಕನ್ನಡ', script: 'Kannada' },
  { tag: 'ml-IN', name: 'voice.languages.ml', native: 'മലയാളം', script: 'Malayalam' },
  { tag: 'or-IN', name: 'voice.languages.or', native: 'ଓଡ଼ିଆ', script: 'Odia' },
  { tag: 'as-IN', name: 'voice.languages.as', native: 'অসমীয়া', script: 'Bengali' },
  { tag: 'ur-IN', name: 'voice.languages.ur', native: 'اردو', script: 'Arabic' },
  { tag: 'ne-IN', name: 'voice.languages.ne', native: 'नेपाली', script: 'Devanagari' },
  { tag: 'kok-IN', name: 'voice.languages.kok', native: 'कोंकणी', script: 'Devanagari' },
  { tag: 'sa-IN', name: 'voice.languages.sa', native: 'संस्कृतम्', script: 'Devanagari' },
];

/** Always offered, and first. */
const PINNED_LANGUAGES = ['en-IN', 'hi-IN', 'mr-IN'];

const NOT_ON_SERVER = ['or-IN', 'kok-IN', 'pa-Guru-IN'];

/** The languages that the server can turn into text. */
export const SERVER_LANGUAGES = VOICE_LANGUAGES.map(({ tag }) => tag).filter(
  (tag) => !NOT_ON_SERVER.includes(tag),
);

/** Names of medicines are written in these scripts; in any other, a name is searched as it sounds. */
const CATALOG_SCRIPTS = ['Latin', 'Devanagari'];

/**
 * The languages that a recognizer understands: without a network, on the device at all, and with a network.
 */
export interface DeviceLocales {
  installed: readonly string[];
  supported: readonly string[];
  online: readonly string[];
}

export const NO_LOCALES: DeviceLocales = { installed: [], supported: [], online: [] };

/** One choice of the language picker. */
export interface LanguageOption {
  tag: string;
  /** In the interface language of the moment. */
  readonly name: string;
  native: string | null;
  offline: boolean;
  searchable: boolean;
}

/** A language tag in its usual form: "HI_in" becomes "hi-IN". Nothing becomes the empty text. */
export function normalizeTag(tag: string | null | undefined): string {
  const [language = '', ...parts] = (tag ?? '').trim().split(/[-_]+/).filter(Boolean);
  return [language.toLowerCase(), ...parts.map(writtenPart)].join('-');
}

/** A script is written like a name ("Guru"), a region in capitals ("IN"). */
function writtenPart(part: string): string {
  if (part.length !== 4) return part.toUpperCase();
  return part.charAt(0).toUpperCase() + part.slice(1).toLowerCase();
}

function languageOf(tag: string): VoiceLanguage | undefined {
  const normalized = normalizeTag(tag);
  return VOICE_LANGUAGES.find((language) => language.tag === normalized);
}

export function languageName(tag: string, t: Translate = currentT): string {
  const language = languageOf(tag);
  return language ? t(language.name) : normalizeTag(tag);
}

/** How the language calls itself, or null. */
function nativeName(tag: string): string | null {
  return languageOf(tag)?.native ?? null;
}

/** Whether the catalog can be searched for what is said in a language, since both use the same letters. */
export function searchable(tag: string): boolean {
  return CATALOG_SCRIPTS.includes(languageOf(tag)?.script ?? '');
}

/** The language as the server takes it: "hi" for "hi-IN". */
export function serverLanguage(tag: string): string {
  return normalizeTag(tag).split('-')[0] || 'en';
}

/** The pinned languages, then every Indian one that the device or the server understands. */
export function languageOptions({
  installed,
  supported,
  online,
}: Partial<DeviceLocales> = {}): LanguageOption[] {
  const offline = (installed ?? []).map(normalizeTag);
  const reported = [...offline, ...[...(supported ?? []), ...(online ?? [])].map(normalizeTag)];
  const indian = reported.filter((tag) => tag.endsWith('-IN')).sort();
  return [...new Set([...PINNED_LANGUAGES, ...indian])].map((tag) => ({
    tag,
    get name() {
      return languageName(tag);
    },
    native: nativeName(tag),
    offline: offline.includes(tag),
    searchable: searchable(tag),
  }));
}
