/*
 * Builds the holds that the law requires, one for each retention class except 'operational', with
 * the reason in the reader's language. They are made anew on each call and marked isSystem, which
 * tells them apart from holds that somebody placed.
 */
import type { LegalHold, RetentionClass } from '@/features/platform/retention/holds/legalHold';
import { DEFAULT_LANGUAGE, type Language } from '@/i18n/languages';

type KeptClass = Exclude<RetentionClass, 'operational'>;

/**
 * The type demands a text for each class in each language, so a new class or language won't
 * compile until its reasons are written.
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
export function permanentHolds(language: Language = DEFAULT_LANGUAGE): LegalHold[] {
  const reasons = REASONS[language];
  // Only the reason depends on the language; the id is the class name.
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
