/*
 * Picks the advice on HSN digits and e-invoicing that a business sees, by its turnover band and
 * the reader's language. The texts sit in one table by language, and gstGuidance reduces the bands
 * to three cases: undeclared, up to ₹5 crore and above it.
 */
import type { TurnoverBand } from '@/features/setup/organization/organizationProfile';
import type { OrganizationSettings } from '@/features/setup/settings/organizationSettings';
import type { Language } from '@/i18n/languages';

type Guidance = Pick<OrganizationSettings, 'hsnDigitsGuidance' | 'eInvoicingGuidance'>;

interface GuidanceTexts {
  /**
   * One text for both fields, as neither can be answered without the turnover.
   */
  undeclared: string;
  upTo5Crore: Guidance;
  above5Crore: Guidance;
}

/**
 * The Record type makes a language without texts a type error. The figures are written into each
 * sentence, so a change of a limit or a digit count has to be made in every language.
 */
const TEXTS: Record<Language, GuidanceTexts> = {
  en: {
    undeclared:
      'Declare your turnover in the business profile to see how many HSN digits your bills need and whether e-invoicing applies. Confirm it with your GST professional.',
    upTo5Crore: {
      hsnDigitsGuidance:
        'Up to ₹5 crore turnover: bills to businesses need 4 HSN digits. Confirm it with your GST professional.',
      eInvoicingGuidance:
        'Up to ₹5 crore turnover e-invoicing is not required. Confirm it with your GST professional.',
    },
    above5Crore: {
      hsnDigitsGuidance:
        'Above ₹5 crore turnover: bills need 6 HSN digits. Confirm it with your GST professional.',
      eInvoicingGuidance:
        'Above ₹5 crore turnover: bills to businesses need e-invoicing. Confirm it with your GST professional.',
    },
  },
  hi: {
    undeclared:
      'बिज़नेस प्रोफ़ाइल में टर्नओवर बताएँ, तब दिखेगा कि बिल पर HSN के कितने अंक चाहिए और ई-इनवॉइस लागू है या नहीं। अपने GST सलाहकार से पक्का कर लें।',
    upTo5Crore: {
      hsnDigitsGuidance:
        '₹5 करोड़ तक के टर्नओवर पर बिज़नेस ग्राहकों के बिल में HSN के 4 अंक चाहिए। अपने GST सलाहकार से पक्का कर लें।',
      eInvoicingGuidance: '₹5 करोड़ तक के टर्नओवर पर ई-इनवॉइस ज़रूरी नहीं है। अपने GST सलाहकार से पक्का कर लें।',
    },
    above5Crore: {
      hsnDigitsGuidance: '₹5 करोड़ से ज़्यादा के टर्नओवर पर बिल में HSN के 6 अंक चाहिए। अपने GST सलाहकार से पक्का कर लें।',
      eInvoicingGuidance:
        '₹5 करोड़ से ज़्यादा के टर्नओवर पर बिज़नेस ग्राहकों के बिल के लिए ई-इनवॉइस ज़रूरी है। अपने GST सलाहकार से पक्का कर लें।',
    },
  },
};

/** What GST asks of a business of this size, in the reader's language. */
export function gstGuidance(band: TurnoverBand | undefined, language: Language): Guidance {
  const { undeclared, upTo5Crore, above5Crore } = TEXTS[language];
  // A missing band is treated like one that was expressly not declared.
  if (!band || band === 'NotDeclared')
    return { hsnDigitsGuidance: undeclared, eInvoicingGuidance: undeclared };
  // The two bands up to ₹5 crore share their texts. Whatever other band comes in gets the advice
  // for above ₹5 crore, so a new smaller band has to be named here.
  return band === 'UpTo150Lakh' || band === 'Above150LakhUpTo5Crore' ? upTo5Crore : above5Crore;
}
