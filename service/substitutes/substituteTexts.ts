/*
 * Holds the sentences that the service itself writes about compositions, in English and Hindi, and
 * picks the set for a language. `proposalOf` looks up problems by their code, so `oneStrength`,
 * `noStrength` and `notInUse` must keep the names used there.
 */
import type { Language } from '@/i18n/languages';

/**
 * The 10 in `tooMany` is plain text, while `proposalOf` cuts the list at `MAX_INGREDIENTS`, so the
 * two must agree.
 */
const EN = {
  notConfirmed: 'No pharmacist has confirmed what this product contains, so nothing can be compared with it.',
  labelChanged: 'Not compared: the label has changed',
  nameChanged: 'Not compared: the name has changed',
  otherRelease: 'Not compared: release type “Other”',
  noDosageForm: 'Not compared: no dosage form',
  check: 'Compare every line with the pack.',
  oneStrength: 'One strength for several ingredients',
  noStrength: 'No strength on the label',
  notInUse: 'Not in use any more',
  tooMany: 'The label names more than 10 ingredients; only the first 10 are here.',
};

/**
 * Typed as `EN`, so a sentence missing here doesn't compile.
 */
const HI: typeof EN = {
  notConfirmed: 'इस प्रोडक्ट की कंपोज़िशन की पुष्टि किसी फ़ार्मासिस्ट ने नहीं की है, इसलिए इसका मिलान नहीं हो सकता।',
  labelChanged: 'मिलान नहीं होगा: लेबल बदल गया है',
  nameChanged: 'मिलान नहीं होगा: नाम बदल गया है',
  otherRelease: 'मिलान नहीं होगा: रिलीज़ टाइप “अन्य” है',
  noDosageForm: 'मिलान नहीं होगा: दवा का रूप नहीं भरा है',
  check: 'हर लाइन पैक से मिलाएँ।',
  oneStrength: 'कई साल्टों की एक ही स्ट्रेंथ लिखी है',
  noStrength: 'लेबल पर स्ट्रेंथ नहीं लिखी',
  notInUse: 'अब इस्तेमाल में नहीं',
  tooMany: 'लेबल पर 10 से ज़्यादा साल्ट हैं; यहाँ सिर्फ़ पहले 10 हैं।',
};

/**
 * A new `Language` needs an entry here before this compiles.
 */
const TEXTS: Record<Language, typeof EN> = { en: EN, hi: HI };

/** What the service says of compositions, in the reader's language. */
export function substituteTexts(language: Language): typeof EN {
  return TEXTS[language];
}
