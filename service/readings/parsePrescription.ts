import { FORM_IN_FRONT } from '@/features/catalog/products/confidentPick';

/** A medicine as a doctor writes it: "Tab. Paracetamol 650 mg 1-0-1 x 5 days". */
export interface WrittenMedicine {
  text: string;
  /**
   * Whether the line is written as a medicine, be it in the catalog or not; of any other line only the catalog can
   * tell.
   */
  isSurelyOne: boolean;
  nameAsWritten: string;
  strength: { text: string } | null;
  dose: { pattern: string | null; text: string } | null;
  duration: { text: string; value: number; unit: string } | null;
  quantity: { value: number; unit: string; source: 'Written' | 'Calculated' } | null;
}

interface ReadField {
  value: string;
  confidence: 'High' | 'Medium' | 'Low';
  text?: string;
}

interface WrittenPrescription {
  doctorName: ReadField | null;
  doctorRegistrationNumber: ReadField | null;
  patientName: ReadField | null;
  date: ReadField | null;
  medicines: WrittenMedicine[];
}

const NUMBERING = /^\s*\d+[.)]\s*/;
const STRENGTH = /\b(\d+(?:\.\d+)?\s*(?:mg|mcg|g|iu|%)(?:\s*\/\s*\d*\s*ml)?)(?=\s|,|$)/i;
/** "1-0-1"; half a tablet is "1/2", "0.5" or "½". */
const PATTERN = /(?<![./\d])(?:½|\d(?:[./]\d)?)(?:-(?:½|\d(?:[./]\d)?)){2,3}(?!\d)/;
const FREQUENCY = /\b(OD|BD|TDS|QID|HS|SOS)\b/;
/** What isn't taken each day: nobody may get a week's dose for every day of it. */
const NOT_DAILY = /\b(weekly|monthly|(a|every|per) (week|month)|alternate|alt)\b/i;
const DURATION = /(?:\bx|\bfor|×)\s*((\d+)\s*(day|week|month)s?)\b/i;
const QUANTITY = /\b(\d+(?:\.\d+)?)\s*(tablet|tab|capsule|cap|strip|bottle|tube|vial|sachet|ml)s?(?=\s|,|$)/i;

const DOCTOR = /^\s*dr\.?\s+(.+?)(?=[\s,(-]*(?:\breg(?:istration|n)?\b|$))/im;
/** The doctor's. In a patient's line stands their own number at the hospital. */
const REGISTRATION =
  /^(?!\s*(?:patient|pt|name)\b).*?\breg(?:istration|n)?\.?\s*(?:no\.?|number)?\s*:?\s*([\w/-]*\d[\w/-]*)/im;
const PATIENT =
  /^\s*(?:(?:patient|pt)\b(?:'s)?\.?(?:\s+name\b)?|name\b)\s*:?\s*([^\d\n]+?)(?=[\s,(-]*(?:\d|\b(?:age|sex|date|reg(?:istration|n)?)\b|$))/im;
const DATE = /\b(\d{1,2})[/.-](\d{1,2})[/.-](?:20)?(\d{2})\b/;

const DOSES_A_DAY: Record<string, number> = { OD: 1, BD: 2, TDS: 3, QID: 4, HS: 1 };
const DAYS: Record<string, number> = { day: 1, week: 7, month: 30 };
const UNITS: Record<string, string> = { tab: 'tablet', cap: 'capsule' };

/** Finds the details and the medicines in the text of a prescription. */
export function parsePrescription(text: string): WrittenPrescription {
  const field = (pattern: RegExp): ReadField | null => {
    const value = pattern.exec(text)?.[1]?.trim();
    return value ? { value, confidence: 'High' } : null;
  };
  const [date, day = '', month = '', year] = DATE.exec(text) ?? [];
  const isoDate = `20${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
  return {
    doctorName: field(DOCTOR),
    doctorRegistrationNumber: field(REGISTRATION),
    patientName: field(PATIENT),
    date: date ? { value: isoDate, confidence: 'High', text: date } : null,
    medicines: text
      .split('\n')
      .filter((line) => /\p{L}/u.test(line))
      .map(parseMedicine),
  };
}

function parseMedicine(line: string): WrittenMedicine {
  const text = line.replace(NUMBERING, '').trim();
  const [form = ''] = FORM_IN_FRONT.exec(text) ?? [];
  const rest = text.slice(form.length);
  const strength = STRENGTH.exec(rest)?.[1];
  const pattern = PATTERN.exec(rest)?.[0];
  const frequency = FREQUENCY.exec(rest)?.[0];
  const [, duration, length, unit = ''] = DURATION.exec(rest) ?? [];
  const [written, amount, amountUnit = ''] = QUANTITY.exec(rest.replace(STRENGTH, '')) ?? [];

  const details = [STRENGTH, PATTERN, FREQUENCY, DURATION, QUANTITY].map((detail) => rest.search(detail));
  const nameEnd = Math.min(...details.filter((position) => position >= 0), rest.length);
  const dose = pattern ?? frequency;
  const days = duration ? Number(length) * (DAYS[unit.toLowerCase()] ?? 1) : 0;
  const isCounted = /^(tab|cap)/i.test(form) && !NOT_DAILY.test(rest);
  const needed = isCounted ? Math.ceil(dosesADay(pattern, frequency) * days) : 0;
  const writtenUnit = (written ? amountUnit : form.slice(0, 3)).toLowerCase();
  return {
    text,
    isSurelyOne: Boolean(form || strength || pattern || frequency) || NUMBERING.test(line),
    nameAsWritten: rest
      .slice(0, nameEnd)
      .trim()
      .replace(/[,.-]$/, ''),
    strength: strength ? { text: strength } : null,
    dose: dose ? { pattern: pattern ?? null, text: dose } : null,
    duration: duration ? { text: duration, value: Number(length), unit: unit.toLowerCase() } : null,
    quantity:
      written || needed > 0
        ? {
            value: written ? Number(amount) : needed,
            unit: UNITS[writtenUnit] ?? writtenUnit,
            source: written ? 'Written' : 'Calculated',
          }
        : null,
  };
}

/** "1-0-1" is two a day. */
function dosesADay(pattern: string | undefined, frequency: string | undefined): number {
  if (!pattern) return DOSES_A_DAY[frequency ?? ''] ?? 0;
  return pattern
    .replaceAll('½', '1/2')
    .split('-')
    .map((dose) => dose.split('/').map(Number))
    .reduce((sum, [count = 0, parts = 1]) => sum + count / parts, 0);
}
