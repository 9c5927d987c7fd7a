import { randomUUID } from 'node:crypto';

import {
  currentStartYear,
  MAX_NUMBER_LENGTH,
  prefixOf,
  previewNumber,
  STANDARD_WIDTH,
  standardTemplate,
} from '@/features/setup/numbering/documentNumber';
import { DOCUMENT_TYPE_ICONS } from '@/features/setup/numbering/documentTypes';
import type { NumberingSeries } from '@/features/setup/numbering/numberingSeries';
import { todayIst } from '@/format/dates';
import { optional } from '@/format/typed';

import type { Branch } from './branch';
import { DOCUMENT_CODES, issuedIn, upcomingNumber, type Numbering } from './documentNumbers';
import { ownRecords } from '../records/ownRecords';
import type { State } from '../records/state';
import { everywhere } from '../server/access';
import type { Api } from '../server/api';
import { byId } from '../server/byId';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

type Format = Pick<Numbering, 'documentType' | 'prefixTemplate' | 'padWidth'>;

const MAX_WIDTH = 9;
const PREFIX = /^([A-Z0-9/-]|\{(BRANCH|FY|FYSHORT)\})+$/i;

/** How each branch numbers its documents. */
export function numberingRoutes({ get, post }: Api, { state, now }: Service): void {
  const numberings = byId(state.numberings, 'document_numbering.not_found');

  const listed = (numbering: Numbering): NumberingSeries[] => {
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
        nextNumberThisYear: upcomingNumber(state, numbering, branch, todayIst(now())).number,
        issuedThisYear: issuedIn(numbering, currentStartYear(now())),
      },
    ];
  };

  get('/document-numbering', 'signedIn', ({ user }) => ownRecords(state.numberings, user).flatMap(listed));

  post('/document-numbering', everywhere('settings.manage'), ({ branch, body }) => {
    const format = checkFormat(body as Format, branch, currentStartYear(now()));
    const { documentType, prefixTemplate } = format;
    if (state.numberings.where({ branchId: branch.id, documentType, isActive: true }).length > 0) {
      refuse('document_numbering.already_active');
    }
    if (clashesWith(state, branch, prefixTemplate, currentStartYear(now()))) {
      refuse('document_numbering.prefix_clash', { field: 'prefixTemplate' });
    }
    return listed(state.numberings.put(newNumbering(branch, format)))[0];
  });

  post('/document-numbering/standard', everywhere('settings.manage'), ({ branch }) =>
    addStandardNumbering(state, branch, now()).flatMap(listed),
  );

  post('/document-numbering/:id/retire', everywhere('settings.manage'), numberings, (numbering) => {
    if (!numbering.isActive) refuse('document_numbering.already_retired');
    return listed(state.numberings.put({ ...numbering, isActive: false }))[0];
  });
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
    if (clashesWith(state, branch, prefixTemplate, currentStartYear(now))) {
      refuse('document_numbering.branch_code_too_long', { values: { branchCode: branch.code } });
    }
    const format = { documentType, prefixTemplate, padWidth: STANDARD_WIDTH };
    return [state.numberings.put(newNumbering(branch, format))];
  });
}

function newNumbering({ id: branchId, organizationId }: Branch, format: Format): Numbering {
  const id = randomUUID();
  return { id, organizationId, branchId, isActive: true, issued: 0, countedFrom: 0, ...format };
}

/** Whether other numbers of the business begin alike, also those of a numbering that is retired. */
function clashesWith(state: State, branch: Branch, template: string, startYear: number): boolean {
  const prefix = prefixOf(template, branch.code, startYear);
  return ownRecords(state.numberings, branch).some(({ branchId, prefixTemplate }) => {
    const { code = '' } = state.branches.get(branchId) ?? {};
    return prefixOf(prefixTemplate, code, startYear) === prefix;
  });
}

function checkFormat(given: Format, { code }: Branch, startYear: number): Format {
  const { documentType, padWidth } = given;
  if (!Object.hasOwn(DOCUMENT_TYPE_ICONS, documentType)) {
    refuse('document_numbering.type_invalid', { field: 'documentType' });
  }
  const prefixTemplate = optional(given.prefixTemplate) ?? '';
  if (!PREFIX.test(prefixTemplate)) refuse('document_numbering.prefix_invalid', { field: 'prefixTemplate' });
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
