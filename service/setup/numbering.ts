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
  type DocumentCode,
  type DocumentType,
  type NumberingSeries,
} from '@/features/setup/numbering/numberingSeries';
import { currentStartYear, startYearOf } from '@/features/setup/years/financialYear';
import { todayIst } from '@/format/dates';
import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import type { Branch } from './branch';
import { checkYearIsOpen, keepYear } from './financialYear';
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

/** A numbering as the list shows it; an empty list when its branch is gone. */
export function listedNumbering(state: State, numbering: Numbering, now: number): NumberingSeries[] {
  const branch = state.branches.get(numbering.branchId);
  if (!branch) return [];
  const { id, branchId, documentType, prefixTemplate, padWidth, isActive } = numbering;
  return [
    {
      id,
      branchId,
      branchCode: branch.code,
      documentType,
      prefixTemplate,
      padWidth,
      isActive,
      nextNumberThisYear: upcomingNumber(state, numbering, branch, todayIst(now)).number,
      issuedThisYear: issuedIn(numbering, currentStartYear(now)),
    },
  ];
}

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

/**
 * Makes a numbering for one kind of document; one that was retired goes on where it stopped. Refused when the branch has
 * another, or when its numbers could be those of another one.
 */
export function addNumbering(state: State, branch: Branch, given: NumberingFormat, now: number): Numbering {
  const startYear = currentStartYear(now);
  const format = checkNumberingFormat(given, branch, startYear);
  const { documentType } = format;
  if (state.numberings.where({ branchId: branch.id, documentType, isActive: true }).length > 0) {
    refuse('document_numbering.already_active');
  }
  const { prefixTemplate } = format;
  const [retired] = state.numberings.where({ branchId: branch.id, documentType, prefixTemplate });
  if (retired) return state.numberings.put({ ...retired, ...format, isActive: true });
  const clash = findClash(state, branch, prefixTemplate, startYear);
  if (clash) {
    const use = `Prefix ${clash.prefix} is already used for ${DOCUMENT_TYPES[clash.documentType]} this year.`;
    const detail = `${use} Include {BRANCH} or choose another prefix.`;
    refuse('document_numbering.prefix_clash', { field: 'prefixTemplate', detail });
  }
  return state.numberings.put(newNumbering(branch, format));
}

/** Takes a numbering out of use: it gives out no more numbers, and those that it gave out stay taken. */
export function retireNumbering({ numberings }: State, numbering: Numbering): Numbering {
  if (!numbering.isActive) refuse('document_numbering.already_retired');
  return numberings.put({ ...numbering, isActive: false });
}

function newNumbering({ id: branchId, organizationId }: Branch, format: NumberingFormat): Numbering {
  const id = randomUUID();
  return { id, organizationId, branchId, isActive: true, issued: 0, countedFrom: 0, ...format };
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

/** Other numbers of the business that could read the same, also those of a numbering that is retired. */
function findClash(state: State, branch: Branch, template: string, startYear: number) {
  const prefix = prefixOf(template, branch.code, startYear);
  return ownRecords(state.numberings, branch)
    .map(({ branchId, documentType, prefixTemplate }) => {
      const { code = '' } = state.branches.get(branchId) ?? {};
      return { documentType, prefix: prefixOf(prefixTemplate, code, startYear) };
    })
    .find((taken) => continues(prefix, taken.prefix) || continues(taken.prefix, prefix));
}

/** Whether a prefix is another one with digits behind it, or none: X0 and 001 read like X and 0001. */
function continues(longer: string, shorter: string): boolean {
  // Older ones may have small letters.
  const [whole, start] = [longer.toUpperCase(), shorter.toUpperCase()];
  return whole.startsWith(start) && /^\d*$/.test(whole.slice(start.length));
}

/** The last number that a series has given out. */
export interface NumberSeries {
  /** The organization and how its numbers begin. With the year in it, a series begins anew each April. */
  id: string;
  lastNumber: number;
}

/** The next number for a document of this day. Numbers have no gaps, so it has to be used. */
export function nextDocumentNumber(
  state: State,
  document: DocumentCode,
  branch: Branch,
  date: string,
): string {
  const numbering = checkNumbering(state, document, branch, date);
  const { seriesId, count, number } = upcomingNumber(state, numbering, branch, date);
  const year = startYearOf(date);
  state.numberSeries.put({ id: seriesId, lastNumber: count });
  state.numberings.change(numbering.id, {
    issued: issuedIn(numbering, year) + 1,
    countedFrom: year,
  });
  keepYear(state, branch.organizationId, year);
  return number;
}

/** Refuses a document of this day that could get no number. Asked before anything else is done for it. */
export function checkNumbering(
  state: State,
  document: DocumentCode,
  branch: Branch,
  date: string,
): Numbering {
  checkYearIsOpen(state, branch.organizationId, date);
  const [numbering] = state.numberings.where({
    branchId: branch.id,
    documentType: DOCUMENT_CODES[document],
    isActive: true,
  });
  if (!numbering) {
    const type = translate('en', `setup.documentType.${uncapitalized(DOCUMENT_CODES[document])}`);
    const values = { describe: `${type.toLowerCase()}s`, branchCode: branch.code };
    return refuse('document_numbering.not_configured', { values });
  }
  const { number } = upcomingNumber(state, numbering, branch, date);
  if (number.length > MAX_NUMBER_LENGTH) {
    const { prefixTemplate } = numbering;
    refuse('document_numbering.exhausted', {
      values: { prefixTemplate, maxNumberLength: MAX_NUMBER_LENGTH },
    });
  }
  return numbering;
}

function upcomingNumber(
  { numberSeries }: State,
  { prefixTemplate, padWidth }: Numbering,
  { code, organizationId }: Branch,
  date: string,
) {
  const prefix = prefixOf(prefixTemplate, code, startYearOf(date));
  const seriesId = `${organizationId} ${prefix}`;
  const count = (numberSeries.get(seriesId)?.lastNumber ?? 0) + 1;
  return { seriesId, count, number: prefix + String(count).padStart(padWidth, '0') };
}

function issuedIn({ issued, countedFrom }: Numbering, startYear: number): number {
  return countedFrom === startYear ? issued : 0;
}
