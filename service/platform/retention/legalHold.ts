/*
 * Works out which records must be kept, from two sources: holds that somebody placed, stored in
 * state.legalHolds, and built-in ones made afresh on each call. To judge a table, a caller narrows
 * the joined list to one pharmacy with holdsOn and hands the result to isHeld. Placing and
 * releasing make all their checks first and end in a single put, so a refused request leaves the
 * stored holds as they were.
 */
import { randomUUID } from 'node:crypto';

import {
  MAX_REASON_LENGTH,
  type LegalHold,
  type RetentionClass,
} from '@/features/platform/retention/legalHold';
import { currentStartYear } from '@/features/setup/years/financialYear';
import { optional } from '@/format/typed';
import { DEFAULT_LANGUAGE, type Language } from '@/i18n/languages';

import { rowsByYear, TABLES, type Table } from './tables';
import type { State } from '../../records/state';
import { fieldMessage, refuse } from '../../server/refuse';
import type { Service } from '../../server/service';
import { pharmaciesOf } from '../../setup/organization';

/**
 * No built-in hold covers the 'operational' class; only a placed hold can keep such tables.
 */
type KeptClass = Exclude<RetentionClass, 'operational'>;

/**
 * The keys matter as much as the texts: permanentHolds makes one hold for each key, so removing a
 * class here would end its protection too.
 */
const REASONS: Record<Language, Record<KeptClass, string>> = {
  en: {
    statutory: 'Bills, purchases, returns and accounts: kept for tax and drug law',
    stock_ledger: 'Stock movements: kept for tax and drug law',
    audit_security: 'Who did what and when: kept as evidence',
    saas_billing: 'What the pharmacy paid for Tarvelo: kept for tax law',
  },
  hi: {
    statutory: 'बिल, ख़रीद, वापसी और खाते: टैक्स और दवा के कानून के लिए रखे जाते हैं',
    stock_ledger: 'स्टॉक का आना-जाना: टैक्स और दवा के कानून के लिए रखा जाता है',
    audit_security: 'किसने कब क्या किया: सबूत के लिए रखा जाता है',
    saas_billing: 'Tarvelo को किया गया पेमेंट: टैक्स के कानून के लिए रखा जाता है',
  },
};

/** What the law wants kept. These holds aren't among the records, so that nothing can ever release them. */
function permanentHolds(language: Language = DEFAULT_LANGUAGE): LegalHold[] {
  const reasons = REASONS[language];
  // The class name doubles as the id, so a built-in hold has the same id in each language. With no
  // pharmacy and no year, it applies to all of them.
  return Object.entries(reasons).map(([retentionClass, reason]) => ({
    id: retentionClass,
    tableName: null,
    retentionClass: retentionClass as KeptClass,
    organizationId: null,
    financialYear: null,
    isActive: true,
    isSystem: true,
    reason,
    releaseReason: null,
  }));
}

/** All legal holds in the reader's language: the latest first, those of the law at the end. */
export function allHolds({ legalHolds }: State, language?: Language): LegalHold[] {
  return [...legalHolds.all().reverse(), ...permanentHolds(language)];
}

/** The legal holds that keep records of one pharmacy. */
export function holdsOn(state: State, pharmacyId: string, language?: Language): LegalHold[] {
  // A hold without a pharmacy is compared as if it named this one, so null covers every pharmacy.
  // Released holds drop out here, and isHeld doesn't check for them again.
  return allHolds(state, language).filter(
    ({ isActive, organizationId }) => isActive && (organizationId ?? pharmacyId) === pharmacyId,
  );
}

/**
 * Expects holds that holdsOn has already narrowed, as it looks at neither the pharmacy nor
 * isActive. Table and class are alternatives: a hold that names both covers that table and every
 * table of the class. A null year matches any year, while a hold for 2020 leaves 2019 free.
 */
export function isHeld(holds: LegalHold[], { name, retentionClass }: Table, year: number): boolean {
  return holds.some(
    (hold) =>
      (hold.tableName === name || hold.retentionClass === retentionClass) &&
      (hold.financialYear ?? year) === year,
  );
}

/**
 * Places a legal hold. One that names an unknown table, class or pharmacy is refused: it would protect
 * nothing, and nobody would notice.
 */
export function placeHold({ state, now }: Service, body: unknown): LegalHold {
  const given = body as Partial<LegalHold>;
  const reason = checkReason(given.reason);
  const tableName = optional(given.tableName);
  const retentionClass = given.retentionClass ?? null;
  // With both left null, neither comparison in isHeld could ever match.
  if (!tableName && !retentionClass) refuse('retention.hold_scope', { field: 'tableName' });
  if (tableName && !TABLES.some(({ name }) => name === tableName)) {
    refuse('retention.unknown_table', { field: 'tableName' });
  }
  if (retentionClass && !TABLES.some((table) => table.retentionClass === retentionClass)) {
    refuse('retention.unknown_class', { field: 'retentionClass' });
  }
  // The id is stored even if a name was given, because holdsOn compares ids.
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
  const { financialYear } = hold;
  // The running year may have no rows yet.
  if (financialYear !== null && financialYear !== currentStartYear(now())) {
    checkYear(state, hold, financialYear);
  }
  return state.legalHolds.put(hold);
}

export function releaseHold(state: State, id: string | undefined, body: unknown): LegalHold {
  // Searches the built-in holds as well, so that releasing 'statutory' is answered with
  // hold_system and not with hold_not_found.
  const hold = allHolds(state).find((other) => other.id === id) ?? refuse('retention.hold_not_found');
  if (hold.isSystem) refuse('retention.hold_system');
  // A second release would overwrite the reason given for the first.
  if (!hold.isActive) refuse('retention.hold_released');
  const releaseReason = checkReason((body as { reason?: string }).reason);
  // The hold stays under its id, merely inactive, so both its reasons can still be read.
  return state.legalHolds.put({ ...hold, isActive: false, releaseReason });
}

/**
 * Shared by placing and releasing. A reason of exactly MAX_REASON_LENGTH characters still passes.
 */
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
  // A name that two pharmacies share is refused, since the hold could end up on the wrong one; the
  // id still tells them apart.
  return pharmacy && found.length === 1
    ? pharmacy.id
    : refuse('organization.not_found', { field: 'organizationId' });
}

/**
 * One pharmacy within the hold's scope is enough, if it has rows of that year in a table that the
 * hold covers. A hold on stock_count for 2091 finds none and is refused.
 */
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
