import { randomUUID } from 'node:crypto';

import {
  DOCUMENT_CODES,
  DOCUMENT_TYPE_ICONS,
  DOCUMENT_TYPES,
  isPrefix,
  MAX_NUMBER_LENGTH,
  MAX_WIDTH,
  prefixOf,
  previewNumber,
  STANDARD_WIDTH,
  standardTemplate,
  typedPrefix,
  type DocumentType,
} from '@/features/setup/numbering/numbering';
import { currentStartYear } from '@/features/setup/years/financialYear';

import type { Branch } from './branch';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** How a branch numbers one kind of document, until it is retired. */
export interface Numbering {
  id: string;
  organizationId: string;
  branchId: string;
  documentType: DocumentType;
  prefixTemplate: string;
  padWidth: number;
  isActive: boolean;
  /** How many numbers it gave out in the financial year that began in `countedFrom`. */
  issued: number;
  countedFrom: number;
}

export type NumberingFormat = Pick<Numbering, 'documentType' | 'prefixTemplate' | 'padWidth'>;

/**
 * Numbers every usual document that the branch doesn't number yet. A standard series that was retired goes on where
 * it stopped.
 */
export function addStandardNumbering(state: State, branch: Branch, now: number): Numbering[] {
  const ofBranch = state.numberings.where({ branchId: branch.id });
  return Object.entries(DOCUMENT_CODES).flatMap(([code, documentType]) => {
    const ofType = ofBranch.filter((numbering) => numbering.documentType === documentType);
    if (ofType.some(({ isActive }) => isActive)) return [];
    const prefixTemplate = standardTemplate(code, branch.code, STANDARD_WIDTH);
    const retired = ofType.find((numbering) => numbering.prefixTemplate === prefixTemplate);
    if (retired) return [state.numberings.put({ ...retired, isActive: true })];
    if (findClash(state, branch, prefixTemplate, currentStartYear(now))) {
      refuse('document_numbering.branch_code_too_long', { values: { branchCode: branch.code } });
    }
    const format = { documentType, prefixTemplate, padWidth: STANDARD_WIDTH };
    return [state.numberings.put(newNumbering(branch, format))];
  });
}

/** Numbers one kind of document as the business wants it: neither twice, nor like another one. */
export function addNumbering(state: State, branch: Branch, given: NumberingFormat, now: number): Numbering {
  const startYear = currentStartYear(now);
  const format = checkNumberingFormat(given, branch, startYear);
  const { documentType, prefixTemplate } = format;
  if (state.numberings.where({ branchId: branch.id, documentType, isActive: true }).length > 0) {
    refuse('document_numbering.already_active');
  }
  const clash = findClash(state, branch, prefixTemplate, startYear);
  if (clash) {
    const use = `Prefix ${prefixTemplate} is already used for ${DOCUMENT_TYPES[clash.documentType]} this year.`;
    const detail = `${use} Include {BRANCH} or choose another prefix.`;
    refuse('document_numbering.prefix_clash', { field: 'prefixTemplate', detail });
  }
  return state.numberings.put(newNumbering(branch, format));
}

/** Its numbers stay taken, but it gives out no more. */
export function retireNumbering({ numberings }: State, numbering: Numbering): Numbering {
  if (!numbering.isActive) refuse('document_numbering.already_retired');
  return numberings.put({ ...numbering, isActive: false });
}

function newNumbering({ id: branchId, organizationId }: Branch, format: NumberingFormat): Numbering {
  const id = randomUUID();
  return { id, organizationId, branchId, isActive: true, issued: 0, countedFrom: 0, ...format };
}

/**
 * Other numbers of the business that begin alike, also those of a numbering that is retired. Older ones may have small
 * letters.
 */
function findClash(state: State, branch: Branch, template: string, startYear: number): Numbering | undefined {
  const prefix = prefixOf(template, branch.code, startYear);
  return ownRecords(state.numberings, branch).find(({ branchId, prefixTemplate }) => {
    const { code = '' } = state.branches.get(branchId) ?? {};
    return prefixOf(prefixTemplate, code, startYear).toUpperCase() === prefix.toUpperCase();
  });
}

function checkNumberingFormat(given: NumberingFormat, { code }: Branch, startYear: number): NumberingFormat {
  const { documentType, padWidth } = given;
  if (!Object.hasOwn(DOCUMENT_TYPE_ICONS, documentType)) {
    refuse('document_numbering.type_invalid', { field: 'documentType', detail: 'Choose a document type.' });
  }
  const prefixTemplate = typedPrefix(given.prefixTemplate ?? '');
  if (!isPrefix(prefixTemplate)) refuse('document_numbering.prefix_invalid', { field: 'prefixTemplate' });
  if (!Number.isInteger(padWidth) || padWidth < 1 || padWidth > MAX_WIDTH) {
    refuse('document_numbering.pad_width_invalid', { field: 'padWidth' });
  }
  const sample = previewNumber(prefixTemplate, code, padWidth, startYear);
  if (sample.length > MAX_NUMBER_LENGTH) {
    const values = { sample, sampleLength: sample.length, maxNumberLength: MAX_NUMBER_LENGTH };
    refuse('document_numbering.too_long', { field: 'prefixTemplate', values });
  }
  return { documentType, prefixTemplate, padWidth };
}
