import { ABBREVIATING_DOTS, FORM_IN_FRONT } from '@/features/catalog/products/nameWords';

import { readDosing, type Dosing } from './dosing';

/** A medicine as a doctor writes it: "Tab. Paracetamol 650 mg 1-0-1 x 5 days". */
export interface WrittenMedicine extends Dosing {
  text: string;
  /**
   * Whether the line is written as a medicine, be it in the catalog or not; of any other line only the catalog can
   * tell.
   */
  isSurelyOne: boolean;
  nameAsWritten: string;
  strength: { text: string } | null;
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
const STRENGTH =
  /(?<![\d.])(?:\d+(?:\.\d+)?|\.\d+)\s*(?:mg|mcg|gm?|iu|%)(?:\s*\/\s*\d*\s*ml)?(?=[\s,()+]|$)/i;
/** "1-0-1" and "TDS"; "daily" is said of walks, too. */
const DOSE_OF_MEDICINE = /\d ?[-+] ?\d|\b(?:OD|BDS?|BID|TDS|TID|QID|HS|SOS)\b/i;

const DOCTOR = /^\s*dr\.?\s+(.+?)(?=[\s,(-]*(?:\breg(?:istration|n)?\b|$))/im;
/** The doctor's. In a patient's line stands their own number at the hospital. */
const REGISTRATION =
  /^(?!\s*(?:patient|pt|name)\b).*?\breg(?:istration|n)?\.?\s*(?:no\.?|number)?\s*:?\s*([\w/-]*\d[\w/-]*)/im;
const PATIENT =
  /^\s*(?:(?:patient|pt)\b(?:'s)?\.?(?:\s+name\b)?|name\b)\s*:?\s*([^\d\n]+?)(?=[\s,(-]*(?:\d|\b(?:age|sex|date|reg(?:istration|n)?)\b|$))/im;
const DATE = /\b(\d{1,2})[/.-](\d{1,2})[/.-](?:20)?(\d{2})\b/;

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
  const text = line.replace(NUMBERING, '').replace(/\s+/g, ' ').trim();
  const [form = ''] = FORM_IN_FRONT.exec(text) ?? [];
  const { name, ...dosing } = readDosing(text.slice(form.length).replace(ABBREVIATING_DOTS, ''), form);
  const [strength] = STRENGTH.exec(text) ?? [];
  const isDosed = DOSE_OF_MEDICINE.test(dosing.dose?.text ?? '');
  return {
    text,
    isSurelyOne: Boolean(form || strength) || isDosed || NUMBERING.test(line),
    nameAsWritten: name
      .replace(STRENGTH, '')
      .replace('  ', ' ')
      .replace(/[\s,.(#-]+$/, ''),
    strength: strength ? { text: strength } : null,
    ...dosing,
  };
}
