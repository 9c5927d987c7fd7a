import { decimalText, optional, parseDecimal } from '@/format/typed';
import { message, type Message } from '@/i18n/message';

import type { Paper, PrinterInput, PrinterKind, PrinterPreset, PrinterProfile } from './printerProfile';

const PAPER_FIELDS = [
  'widthMm',
  'lengthMm',
  'marginTopMm',
  'marginBottomMm',
  'marginLeftMm',
  'marginRightMm',
] as const satisfies (keyof Paper)[];

export type PaperField = (typeof PAPER_FIELDS)[number];

/** The text fields of the printer form from top to bottom, by the server's names. */
export const TYPED_FIELDS = [
  'name',
  'paper.widthMm',
  'paper.lengthMm',
  'paper.marginTopMm',
  'paper.marginLeftMm',
  'paper.marginRightMm',
  'paper.marginBottomMm',
  'charactersPerLine',
] as const;

export type TypedField = (typeof TYPED_FIELDS)[number];

/** A printer as it is typed. */
export interface PrinterFields extends Record<PaperField, string> {
  name: string;
  kind: PrinterKind;
  /** Empty for all branches. */
  branchId: string;
  charactersPerLine: string;
  /** Null for a new printer until somebody has chosen. */
  isDefault: boolean | null;
  /** What a new one begins with; empty until it is chosen. */
  presetKey: string;
}

export function fieldsOf(profile: PrinterProfile | null): PrinterFields {
  return {
    ...sizesOf(profile),
    name: profile?.name ?? '',
    kind: profile?.kind ?? 'ThermalReceipt',
    branchId: profile?.branchId ?? '',
    isDefault: profile?.isDefault ?? null,
    presetKey: '',
  };
}

/**
 * Takes the sizes of a preset into the form. What was chosen and typed stays, except a name that came with
 * the last preset.
 */
export function withPreset(
  { name }: PrinterFields,
  preset: PrinterPreset,
  last: PrinterPreset | undefined,
): Partial<PrinterFields> {
  const isOwnName = name.trim() !== '' && name !== last?.name;
  return {
    ...sizesOf(preset),
    name: isOwnName ? name : preset.name,
    kind: preset.kind,
    presetKey: preset.key,
  };
}

function sizesOf(source: Pick<PrinterProfile, 'paper' | 'charactersPerLine'> | null) {
  const paper = PAPER_FIELDS.map((field) => [field, decimalText(source?.paper[field])]);
  return {
    ...(Object.fromEntries(paper) as Record<PaperField, string>),
    charactersPerLine: decimalText(source?.charactersPerLine),
  };
}

/** The measures of the paper, as far as they are typed. */
export function paperOf(fields: PrinterFields): Paper {
  const paper = PAPER_FIELDS.map((field) => [field, parseDecimal(fields[field]) || 0]);
  return Object.fromEntries(paper) as Record<PaperField, number>;
}

/** Whether a printer has a fixed number of characters in a line, as receipt printers do. */
export function hasCharacters({ kind }: Pick<PrinterFields, 'kind'>): boolean {
  return kind === 'ThermalReceipt';
}

export function charactersOf(fields: PrinterFields): number | null {
  return hasCharacters(fields) ? parseDecimal(fields.charactersPerLine) : null;
}

/** What is wrong with the typed measures of a printer's paper, by field. */
export function faultsOf(fields: PrinterFields): Partial<Record<TypedField, Message>> {
  const isNumber = (typed: string) => Number.isFinite(parseDecimal(typed) ?? NaN);
  const faults: Partial<Record<TypedField, Message>> = {};
  for (const field of PAPER_FIELDS) {
    if (!isNumber(fields[field])) faults[`paper.${field}`] = message('setup.printerForm.enterMm');
  }
  if (hasCharacters(fields) && !Number.isInteger(charactersOf(fields))) {
    faults.charactersPerLine = message('setup.printerForm.enterWhole');
  }
  return faults;
}

/** Whether a printer is its place's default. A new one is only where the place has no such printer yet. */
export function isDefaultAmong(
  profiles: readonly PrinterProfile[],
  { isDefault, ...fields }: PrinterFields,
): boolean {
  const { kind, branchId } = placeOf(fields);
  const isInUse = (other: PrinterProfile) =>
    other.isDefault && other.kind === kind && (other.branchId ?? null) === branchId;
  return isDefault ?? !profiles.some(isInUse);
}

export function inputOf(fields: PrinterFields): Omit<PrinterInput, 'isDefault'> {
  return {
    name: fields.name.trim(),
    paper: paperOf(fields),
    charactersPerLine: charactersOf(fields),
  };
}

/** The kind and branch of a printer, which can't be changed later. */
export function placeOf({
  kind,
  branchId,
}: Pick<PrinterFields, 'kind' | 'branchId'>): Pick<PrinterProfile, 'kind' | 'branchId'> {
  return { kind, branchId: optional(branchId) };
}
