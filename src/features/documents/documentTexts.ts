/*
 * Turns the raw values of documents into translated text for rows, pickers and detail lines. Kinds
 * and formats go through label tables built from the lists in the document module, which serve
 * both single labels and the options of a picker.
 */
import type { ChoiceOption } from '@/components/fields/choiceOption';
import { formatInr } from '@/format/money';
import { plural } from '@/format/words';
import { labelTable } from '@/i18n/labelTable';
import { t } from '@/i18n/translate';

import {
  DOCUMENT_FORMATS,
  DOCUMENT_KINDS,
  type Document,
  type DocumentFormat,
  type DocumentKind,
  type DocumentSummary,
} from './document';

const KIND_LABELS = labelTable(DOCUMENT_KINDS, (kind) => `documents.kinds.${kind}`);
const FORMAT_LABELS = labelTable(DOCUMENT_FORMATS, (format) => `documents.formats.${format}`);

/** The name of a kind of document; one that isn't known yet is shown as it came. */
export function kindLabel(kind: string | null | undefined): string {
  // "Memo", which isn't in the table, comes back as "Memo"; null and undefined give an empty
  // string.
  return KIND_LABELS[kind as DocumentKind] ?? kind ?? '';
}

export function formatLabel(format: string): string {
  return FORMAT_LABELS[format as DocumentFormat] ?? format;
}

export function kindOptions(): ChoiceOption<DocumentKind>[] {
  return optionsOf(KIND_LABELS);
}

export function formatOptions(): ChoiceOption<DocumentFormat>[] {
  return optionsOf(FORMAT_LABELS);
}

/**
 * Options follow the key order of the table.
 */
function optionsOf<Value extends string>(labels: Readonly<Record<Value, string>>): ChoiceOption<Value>[] {
  return (Object.keys(labels) as Value[]).map((value) => ({ value, label: labels[value] }));
}

/** The branch that a document applies to, or all of them. */
export function scopeText({ branchId, branchName }: Pick<Document, 'branchId' | 'branchName'>): string {
  // The missing id decides, not the missing name: a document with a branch but no name gets a
  // general wording, so it isn't mistaken for one that applies everywhere.
  if (!branchId) return t('documents.scope.allBranches');
  return branchName || t('documents.scope.oneBranch');
}

export function passagesText({
  chunkCount,
  revision,
}: Partial<Pick<DocumentSummary, 'chunkCount' | 'revision'>>): string {
  // A missing revision is shown as 1.
  return t('documents.passagesLine', {
    passages: plural(chunkCount, 'documents.units.passage'),
    revision: revision ?? 1,
  });
}

/**
 * The translation gets the count twice: as a plain number and as text formatted without currency
 * sign or decimals.
 */
export function charactersText(count = 0): string {
  return t('documents.units.character', {
    count,
    number: formatInr(count, { symbol: false, decimals: 0 }),
  });
}
