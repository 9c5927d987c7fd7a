import {
  DOCUMENT_CODES,
  MAX_NUMBER_LENGTH,
  prefixOf,
  type DocumentCode,
} from '@/features/setup/numbering/numbering';
import { startYearOf } from '@/features/setup/years/financialYear';
import { uncapitalized } from '@/format/words';
import { translate } from '@/i18n/translate';

import type { Branch } from './branch';
import { checkYearIsOpen, keepYear } from './financialYear';
import type { Numbering } from './numbering';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';

/** The last number that a series has given out. */
export interface NumberSeries {
  /** The organization and how its numbers begin. With the year in it, a series begins anew each April. */
  id: string;
  lastNumber: number;
}

/** Gives a document of this day its number; numbers run without a gap. */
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

/** Refuses a document of this day that could get no number, before anything else is done for it. */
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

export function upcomingNumber(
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

export function issuedIn({ issued, countedFrom }: Numbering, startYear: number): number {
  return countedFrom === startYear ? issued : 0;
}
