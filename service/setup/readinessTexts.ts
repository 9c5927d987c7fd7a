/*
 * Holds the words of the readiness checklist in English and Hindi. The English tables also define
 * which headings and checks exist: `CheckArea` and `CheckKey` are read off their keys, and the
 * Hindi tables must match them. `READINESS_TEXTS` puts both together, so that a reader's language
 * picks headings and checks in one step.
 */
import type { Language } from '@/i18n/languages';

/** What is checked, and what is said when it is done and when it isn't. */
type CheckTexts = [title: string, done: string, open: string];

/**
 * A heading added here must get its Hindi name too before the types fit.
 */
const EN_AREAS = {
  branch: 'Branch',
  billing: 'Billing',
  medicines: 'Medicines',
  stock: 'Stock',
  people: 'People',
};

export type CheckArea = keyof typeof EN_AREAS;

/**
 * Typed by the English keys, so a heading that is missing or unknown here fails the type check.
 */
const HI_AREAS: Record<CheckArea, string> = {
  branch: 'ब्रांच',
  billing: 'बिलिंग',
  medicines: 'दवाएँ',
  stock: 'स्टॉक',
  people: 'स्टाफ़',
};

/**
 * `satisfies` checks that each entry has its three texts, yet keeps the exact keys. With a plain
 * `Record<string, CheckTexts>` as its type, `CheckKey` would be any string, and a forgotten check
 * would go unnoticed.
 */
const EN = {
  gst_registration: [
    'GST registration',
    'The branch bills under its GSTIN.',
    "Link the branch to the GSTIN of its state. Without it, it can't bill.",
  ],
  branch_address: [
    'Address',
    'The address stands on every bill.',
    'A tax invoice must show the address of the branch.',
  ],
  drug_licence: [
    'Drug licence',
    'The licence numbers stand on every bill.',
    'Enter the licence numbers, so that they stand on the bills.',
  ],
  'numbering.SalesInvoice': [
    'Bill numbers',
    'Sales invoices have their numbers.',
    "Sales invoices have no numbers yet, so the branch can't bill.",
  ],
  'numbering.Other': [
    'Numbers of other documents',
    'Returns, receipts, orders and stock documents have their numbers.',
    'Some returns, receipts, orders or stock documents have no numbers yet.',
  ],
  financial_year: [
    'Financial year',
    'The present financial year is open.',
    'The present financial year is closed, so nothing can be billed.',
  ],
  payment_methods: ['Payment methods', 'Customers can pay.', 'Turn on at least one way to pay.'],
  printer: ['Printer', 'Bills fit the paper of a printer.', 'Add a printer, so that bills fit its paper.'],
  catalog: ['Products', 'There are products to sell.', 'Add or import the products that you sell.'],
  hsn_codes: [
    'HSN codes',
    'Every product has its HSN code.',
    'Some products have no HSN code, or one with too few digits for your bills.',
  ],
  gst_rates: [
    'GST rates',
    'Every HSN code in use has a verified rate for today.',
    "Some HSN codes in use have no rate for today; their products can't be billed.",
  ],
  locations: [
    'Stock locations',
    'Stock has a place to lie.',
    'Add a location, so that stock can be received and sold.',
  ],
  opening_stock: [
    'Opening stock',
    'The branch has stock.',
    'Enter what lies on the shelves, so that it can be sold.',
  ],
  staff: [
    'Staff',
    'Your colleagues can sign in by themselves.',
    'Give each colleague an account, so that bills show who made them.',
  ],
} satisfies Record<string, CheckTexts>;

/**
 * A new check starts with its English texts. The types then ask for its Hindi texts, its heading
 * in `AREAS` and its yes or no in `readinessOf`.
 */
export type CheckKey = keyof typeof EN;

/**
 * The three texts are all strings, so the types don't notice when done and open change places. A
 * finished check would then tell its reader what is still to do.
 */
const HI: Record<CheckKey, CheckTexts> = {
  gst_registration: [
    'GST रजिस्ट्रेशन',
    'ब्रांच के बिल उसके GSTIN पर बनते हैं।',
    'ब्रांच को उसके राज्य के GSTIN से जोड़ें। इसके बिना बिल नहीं बनेगा।',
  ],
  branch_address: ['पता', 'पता हर बिल पर छपता है।', 'टैक्स बिल पर ब्रांच का पता होना ज़रूरी है।'],
  drug_licence: ['ड्रग लाइसेंस', 'लाइसेंस नंबर हर बिल पर छपते हैं।', 'लाइसेंस नंबर डालें, ताकि वे बिल पर छपें।'],
  'numbering.SalesInvoice': [
    'बिल नंबर',
    'बिलों के नंबर तय हैं।',
    'बिलों के नंबर अभी तय नहीं हैं, इसलिए बिल नहीं बन सकता।',
  ],
  'numbering.Other': [
    'दूसरे डॉक्यूमेंट के नंबर',
    'वापसी, रसीद, ऑर्डर और स्टॉक के डॉक्यूमेंट के नंबर तय हैं।',
    'वापसी, रसीद, ऑर्डर या स्टॉक के कुछ डॉक्यूमेंट के नंबर अभी तय नहीं हैं।',
  ],
  financial_year: ['वित्त वर्ष', 'मौजूदा वित्त वर्ष खुला है।', 'मौजूदा वित्त वर्ष बंद है, इसलिए बिल नहीं बन सकता।'],
  payment_methods: ['पेमेंट के तरीके', 'ग्राहक पेमेंट कर सकते हैं।', 'पेमेंट का कम से कम एक तरीका चालू करें।'],
  printer: ['प्रिंटर', 'बिल प्रिंटर के काग़ज़ पर ठीक बैठते हैं।', 'प्रिंटर जोड़ें, ताकि बिल उसके काग़ज़ पर ठीक बैठें।'],
  catalog: ['प्रोडक्ट', 'बेचने के लिए प्रोडक्ट हैं।', 'जो प्रोडक्ट आप बेचते हैं, उन्हें जोड़ें या इंपोर्ट करें।'],
  hsn_codes: ['HSN कोड', 'हर प्रोडक्ट का HSN कोड है।', 'कुछ प्रोडक्ट का HSN कोड नहीं है, या उसमें बिल के लिए कम अंक हैं।'],
  gst_rates: [
    'GST रेट',
    'इस्तेमाल में आने वाले हर HSN कोड का आज का जाँचा हुआ रेट है।',
    'कुछ HSN कोड का आज का रेट नहीं है, उनके प्रोडक्ट का बिल नहीं बन सकता।',
  ],
  locations: ['स्टॉक की लोकेशन', 'स्टॉक रखने की जगह तय है।', 'लोकेशन जोड़ें, ताकि माल लिया और बेचा जा सके।'],
  opening_stock: ['शुरुआती स्टॉक', 'ब्रांच में स्टॉक है।', 'शेल्फ़ पर जो रखा है, उसे दर्ज करें, ताकि वह बेचा जा सके।'],
  staff: [
    'स्टाफ़',
    'आपके साथी ख़ुद साइन इन कर सकते हैं।',
    'हर साथी का अकाउंट बनाएँ, ताकि बिल पर दिखे कि उसे किसने बनाया।',
  ],
};

interface ReadinessTexts {
  /** The headings of the checklist. */
  areas: Record<CheckArea, string>;
  /**
   * The title stands in both cases, and one of the other two becomes the detail. For
   * `payment_methods` without an active method, an English reader sees 'Payment methods' with
   * 'Turn on at least one way to pay.'; with one, 'Customers can pay.'
   */
  checks: Record<CheckKey, CheckTexts>;
}

/**
 * Has an entry for each `Language`, so that looking up a reader's language can't come back empty.
 * A further language needs both tables, headings and checks, before the types fit.
 */
export const READINESS_TEXTS: Record<Language, ReadinessTexts> = {
  en: { areas: EN_AREAS, checks: EN },
  hi: { areas: HI_AREAS, checks: HI },
};
