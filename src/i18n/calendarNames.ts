/** The full names of the months; `format/dates` has the short ones. */
export const MONTH_NAMES = {
  en: {
    m1: 'January',
    m2: 'February',
    m3: 'March',
    m4: 'April',
    m5: 'May',
    m6: 'June',
    m7: 'July',
    m8: 'August',
    m9: 'September',
    m10: 'October',
    m11: 'November',
    m12: 'December',
  },
  hi: {
    m1: 'जनवरी',
    m2: 'फ़रवरी',
    m3: 'मार्च',
    m4: 'अप्रैल',
    m5: 'मई',
    m6: 'जून',
    m7: 'जुलाई',
    m8: 'अगस्त',
    m9: 'सितंबर',
    m10: 'अक्टूबर',
    m11: 'नवंबर',
    m12: 'दिसंबर',
  },
};

/**
 * Index 0 is Sunday, as in Date.getDay(), so the order must stay the same in both languages. The
 * months above count from 1 instead: January is m1, though Date.getMonth() gives 0.
 */
export const WEEKDAY_NAMES = {
  en: ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'],
  hi: ['रविवार', 'सोमवार', 'मंगलवार', 'बुधवार', 'गुरुवार', 'शुक्रवार', 'शनिवार'],
};
