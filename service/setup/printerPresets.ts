/*
 * Offers ready-made printer settings, with name and note in the reader's language. `PRESETS` is
 * built once as the module loads, with `paperOf` filling in the sizes, and `printerPresets` turns
 * it into answers on each call.
 */
import type { Paper, PrinterPreset } from '@/features/setup/printers/printerProfile';
import type { Language } from '@/i18n/languages';

/**
 * `name` and `note` are left out because they depend on the language; `printerPresets` adds them
 * back.
 */
interface Preset extends Omit<PrinterPreset, 'name' | 'note'> {
  /** Name and note in each language. */
  en: [name: string, note: string];
  hi: [name: string, note: string];
}

/** The printers that stand in most shops. */
const PRESETS: readonly Preset[] = [
  {
    key: 'receipt80',
    en: ['80 mm thermal printer', '3 inch roll, 48 characters a line'],
    hi: ['80 mm थर्मल प्रिंटर', '3 इंच रोल, एक लाइन में 48 अक्षर'],
    kind: 'ThermalReceipt',
    paper: paperOf({ widthMm: 80, atSides: 4 }),
    charactersPerLine: 48,
  },
  {
    key: 'receipt58',
    en: ['58 mm thermal printer', '2 inch roll, 32 characters a line'],
    hi: ['58 mm थर्मल प्रिंटर', '2 इंच रोल, एक लाइन में 32 अक्षर'],
    kind: 'ThermalReceipt',
    paper: paperOf({ widthMm: 58, atSides: 5 }),
    charactersPerLine: 32,
  },
  {
    key: 'a4',
    en: ['A4 printer', 'Full page'],
    hi: ['A4 प्रिंटर', 'पूरा पेज'],
    kind: 'PageDocument',
    paper: paperOf({ widthMm: 210, lengthMm: 297, atSides: 10, atEnds: 10 }),
    charactersPerLine: null,
  },
  {
    key: 'a5',
    en: ['A5 printer', 'Half page'],
    hi: ['A5 प्रिंटर', 'आधा पेज'],
    kind: 'PageDocument',
    paper: paperOf({ widthMm: 148, lengthMm: 210, atSides: 8, atEnds: 8 }),
    charactersPerLine: null,
  },
];

export function printerPresets(language: Language): PrinterPreset[] {
  // Taking `en` and `hi` out keeps the texts of both languages out of the answer. The copy is
  // shallow: `paper` is the same object on every call, so callers must not change it.
  return PRESETS.map(({ en, hi, ...preset }) => {
    const [name, note] = { en, hi }[language];
    return { ...preset, name, note };
  });
}

/** The paper of a printer; without a length it is a roll. */
function paperOf({ widthMm = 0, lengthMm = 0, atSides = 0, atEnds = 0 }): Paper {
  // Sizes left out are 0. The 80 mm roll has 4 mm at each side, which leaves 72 mm to print on,
  // and no length or end margins.
  return {
    widthMm,
    lengthMm,
    marginTopMm: atEnds,
    marginBottomMm: atEnds,
    marginLeftMm: atSides,
    marginRightMm: atSides,
  };
}
