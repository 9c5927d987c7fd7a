/*
 * Hindi labels for organization fields and alerts about data retention, shaped by the English
 * namespace.
 */
import type { platform as english } from '../en/platform';

/**
 * The four retention alerts that name a financial year carry {{year}}, so 2024 would read as "FY
 * 2024". The type checks keys but not placeholders inside strings, so a misspelt {{year}} would
 * still compile. Keep its spelling when rewording.
 */
export const platform: typeof english = {
  organizations: {
    fields: {
      legalName: 'कानूनी नाम (Legal name)',
      tradeName: 'दुकान का नाम (ज़रूरी नहीं)',
      pan: 'PAN',
      branchCode: 'ब्रांच कोड',
      branchName: 'ब्रांच का नाम',
      stateCode: 'राज्य का कोड (जैसे 27)',
    },
  },
  retention: {
    alert: {
      archive_failed: 'डेटा: आर्काइव नहीं बना (FY {{year}}); कुछ नहीं हटाया गया',
      verification_failed: 'डेटा: एक आर्काइव जाँच में सही नहीं निकला (FY {{year}}); कुछ नहीं हटाया गया',
      storage_unavailable: 'डेटा: आर्काइव का स्टोरेज नहीं मिल रहा',
      storage_low: 'डेटा: आर्काइव का स्टोरेज लगभग भर गया है',
      deletion_failed: 'डेटा: पुराना डेटा नहीं हटा (FY {{year}}); रन देखें',
      restore_failed: 'डेटा: आर्काइव से डेटा वापस नहीं आया (FY {{year}})',
      records_beyond_window: 'डेटा: समय पूरा होने पर भी हटाने लायक रिकॉर्ड बाकी हैं; ड्राई रन देखें',
      other: 'डेटा रखने के काम पर ध्यान दें',
    },
  },
};
