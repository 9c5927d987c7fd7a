import { randomUUID } from 'node:crypto';

import type { LegalHold } from '@/features/platform/retention/holds/legalHold';
import { optional } from '@/format/typed';
import type { Language } from '@/i18n/languages';

import { permanentHolds } from './permanentHolds';
import { rowsByYear, TABLES, type Table } from './tables';
import type { State } from '../../records/state';
import { fieldMessage, refuse } from '../../server/refuse';
import { pharmaciesOf } from '../../setup/organization';

const MAX_REASON_LENGTH = 500;

/** The latest first, those of the law at the end, in the reader's language. */
export function allHolds({ legalHolds }: State, language?: Language): LegalHold[] {
  return [...legalHolds.all().reverse(), ...permanentHolds(language)];
}

/** Those that keep anything of this pharmacy. */
export function holdsOn(state: State, pharmacyId: string, language?: Language): LegalHold[] {
  return allHolds(state, language).filter(
    ({ isActive, organizationId }) => isActive && (organizationId ?? pharmacyId) === pharmacyId,
  );
}

export function isHeld(holds: LegalHold[], { name, retentionClass }: Table, year: number): boolean {
  return holds.some(
    (hold) =>
      (hold.tableName === name || hold.retentionClass === retentionClass) &&
      (hold.financialYear ?? year) === year,
  );
}

/** Refuses a hold with a slip of the pen: it would protect nothing, and nobody would know. */
export function placeHold(state: State, body: unknown): LegalHold {
  const given = body as Partial<LegalHold>;
  const reason = checkReason(given.reason);
  const tableName = optional(given.tableName);
  const retentionClass = given.retentionClass ?? null;
  if (!tableName && !retentionClass) refuse('retention.hold_scope', { field: 'tableName' });
  if (tableName && !TABLES.some(({ name }) => name === tableName)) {
    refuse('retention.unknown_table', { field: 'tableName' });
  }
  if (retentionClass && !TABLES.some((table) => table.retentionClass === retentionClass)) {
    refuse('retention.unknown_class', { field: 'retentionClass' });
  }
  const organizationId = given.organizationId ? findPharmacy(state, given.organizationId) : null;
  const hold: LegalHold = {
    id: randomUUID(),
    tableName,
    retentionClass,
    organizationId,
    financialYear: given.financialYear ?? null,
    isActive: true,
    isSystem: false,
    reason,
    releaseReason: null,
  };
  if (hold.financialYear !== null) checkYear(state, hold, hold.financialYear);
  return state.legalHolds.put(hold);
}

export function releaseHold(state: State, id: string | undefined, body: unknown): LegalHold {
  const hold = allHolds(state).find((other) => other.id === id) ?? refuse('retention.hold_not_found');
  if (hold.isSystem) refuse('retention.hold_system');
  if (!hold.isActive) refuse('retention.hold_released');
  const releaseReason = checkReason((body as { reason?: string }).reason);
  return state.legalHolds.put({ ...hold, isActive: false, releaseReason });
}

function checkReason(given: string | undefined): string {
  const reason = optional(given);
  if (reason && reason.length <= MAX_REASON_LENGTH) return reason;
  return refuse('retention.hold_reason', {
    field: 'reason',
    values: { reasonMaxLength: MAX_REASON_LENGTH },
  });
}

/** By its id or, as no screen shows that, by its name. */
function findPharmacy(state: State, named: string): string {
  const wanted = named.trim().toLowerCase();
  const found = pharmaciesOf(state).filter(({ id, legalName, tradeName }) =>
    [id, legalName, tradeName].some((name) => name?.toLowerCase() === wanted),
  );
  const [pharmacy] = found;
  return pharmacy && found.length === 1
    ? pharmacy.id
    : refuse('organization.not_found', { field: 'organizationId' });
}

function checkYear(state: State, hold: LegalHold, year: number): void {
  const pharmacies = pharmaciesOf(state).filter(({ id }) => (hold.organizationId ?? id) === id);
  const isKnown = pharmacies.some(({ id }) =>
    rowsByYear(state, id)
      .get(year)
      ?.some(({ table }) => isHeld([hold], table, year)),
  );
  if (isKnown) return;
  const financialYear = [fieldMessage('predicate', { propertyName: 'Financial year' })];
  refuse('validation_failed', { errors: { financialYear } });
}
