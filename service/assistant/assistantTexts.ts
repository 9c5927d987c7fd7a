/*
 * Holds the assistant's sentences in English and Hindi, as plain texts or as functions that put
 * names and figures into them. The English set also defines the type that the Hindi one must
 * fulfil, so a text missing in Hindi doesn't compile. Callers pick a set by language from
 * `ANSWER_TEXTS` and join the lines themselves; amounts, counts and dates are formatted here.
 * Texts that end in a colon are headings for the lines that follow.
 */
import { formatExpiry } from '@/format/expiry';
import { formatInr, formatQuantity, type Rupees } from '@/format/money';
import { formatCount } from '@/format/words';
import type { Language } from '@/i18n/languages';
import { translate, type TextKey } from '@/i18n/translate';

/** What the assistant says. */
const EN = {
  noSales: (branch: string) => `${branch} has made no bill today yet.`,
  sales: (branch: string, sales: Rupees, bills: number) =>
    `${branch} has sold ${formatInr(sales)} today, on ${formatCount(bills, 'bill')}.`,
  // The caller works out `net`; the text only shows it, so both figures must come from the same
  // day.
  returns: (refunds: Rupees, net: Rupees) =>
    `${formatInr(refunds)} was given back for returns: net sales are ${formatInr(net)}.`,

  noProducts: (branch: string) => `${branch} has sold nothing this month yet.`,
  // `count` is the number of products listed below, which can be smaller than the number asked
  // for.
  products: (branch: string, count: number) =>
    `What ${branch} has sold most of this month by value (the first ${count}):`,
  productSales: (product: string, value: number) => `${product}: ${formatInr(value)}`,

  nothingExpires: (branch: string, days: number) => `Nothing at ${branch} expires in the next ${days} days.`,
  // The plural is given because "batch" doesn't just take an "s": 1 batch, 2 batches.
  expiring: (branch: string, days: number, count: number) =>
    `${formatCount(count, 'batch', 'batches')} at ${branch} will expire in the next ${days} days:`,
  // `amount` comes ready with its unit from `stockAmount`, while the expiry is still a raw date.
  batch: (product: string, batch: string, amount: string, expiry: string) =>
    `${product}, batch ${batch}: ${amount}, ${formatExpiry(expiry)}`,

  nothingLow: (branch: string) => `No product at ${branch} is below its minimum.`,
  low: (branch: string, count: number) => `${formatCount(count, 'product')} at ${branch} must be reordered:`,
  lowProduct: (product: string, left: number, minimum: number) =>
    `${product}: ${formatQuantity(left)} left, minimum ${formatQuantity(minimum)}`,

  nothingOwed: 'The pharmacy owes its suppliers nothing.',
  // Says "in all branches" because the balance isn't narrowed to the branch of the question,
  // unlike the other figures.
  owed: (outstanding: number) => `The pharmacy owes its suppliers ${formatInr(outstanding)} in all branches.`,
  nothingOverdue: 'Nothing of it is overdue.',
  overdue: (amount: number) => `${formatInr(amount)} of it is overdue:`,
  overdueSupplier: (supplier: string, amount: number) => `${supplier}: ${formatInr(amount)}`,

  // Stands as the last bullet of a shortened list, so it starts in lower case.
  more: (count: number) => `and ${count} more`,
  notAllowed: (branch: string) =>
    `You aren't allowed to see these figures at ${branch}. Ask the owner for the permission.`,
  unknown: 'I found nothing about that in your documents. I can answer these questions:',
  sources: {
    sales: 'Sales',
    products: 'Top products',
    expiring: 'Expiring stock',
    low: 'Low stock',
    payables: 'Supplier accounts',
  },
};

/**
 * Taken from the English texts: a new sentence there must get its Hindi counterpart before the
 * code compiles again.
 */
export type AnswerTexts = typeof EN;

/**
 * The parameters get their types from `AnswerTexts` by position, so their order must be that of
 * the English functions. Two strings or two numbers that changed places would still compile.
 */
const HI: AnswerTexts = {
  noSales: (branch) => `${branch} में आज अभी कोई बिल नहीं बना।`,
  // The bare number is enough here, as the Hindi noun is written the same for one bill and for
  // many.
  sales: (branch, sales, bills) => `${branch} में आज ${formatInr(sales)} की बिक्री हुई, ${bills} बिल पर।`,
  returns: (refunds, net) => `सामान वापस लेने पर ${formatInr(refunds)} लौटाए गए: नेट बिक्री ${formatInr(net)} है।`,

  noProducts: (branch) => `${branch} में इस महीने अभी कुछ नहीं बिका।`,
  products: (branch, count) => `${branch} में इस महीने रकम के हिसाब से सबसे ज़्यादा बिका (पहले ${count}):`,
  productSales: EN.productSales,

  nothingExpires: (branch, days) => `${branch} में अगले ${days} दिन में कुछ एक्सपायर नहीं होगा।`,
  expiring: (branch, days, count) => `${branch} में अगले ${days} दिन में ${count} बैच एक्सपायर होंगे:`,
  batch: (product, batch, amount, expiry) => `${product}, बैच ${batch}: ${amount}, ${formatExpiry(expiry)}`,

  nothingLow: (branch) => `${branch} में कोई प्रोडक्ट मिनिमम से कम नहीं है।`,
  low: (branch, count) => `${branch} में ${count} प्रोडक्ट दोबारा ऑर्डर करने हैं:`,
  lowProduct: (product, left, minimum) =>
    `${product}: ${formatQuantity(left)} बचे, मिनिमम ${formatQuantity(minimum)}`,

  nothingOwed: 'सप्लायर का कुछ बकाया नहीं है।',
  owed: (outstanding) => `सब ब्रांच मिलाकर सप्लायर का ${formatInr(outstanding)} बकाया है।`,
  nothingOverdue: 'इसमें से कुछ लेट नहीं है।',
  overdue: (amount) => `इसमें से ${formatInr(amount)} लेट है:`,
  overdueSupplier: EN.overdueSupplier,

  more: (count) => `और ${count}`,
  notAllowed: (branch) => `आपको ${branch} के ये आँकड़े देखने की परमिशन नहीं है। मालिक से परमिशन माँगें।`,
  unknown: 'आपके डॉक्यूमेंट में इसके बारे में कुछ नहीं मिला। मैं इन सवालों के जवाब दे सकता हूँ:',
  sources: {
    sales: 'बिक्री',
    products: 'सबसे ज़्यादा बिकने वाले प्रोडक्ट',
    expiring: 'एक्सपायरी वाला स्टॉक',
    low: 'कम स्टॉक',
    payables: 'सप्लायर के खाते',
  },
};

/**
 * A language added to `Language` needs an entry here, or this doesn't compile.
 */
export const ANSWER_TEXTS: Record<Language, AnswerTexts> = { en: EN, hi: HI };

/** A quantity with its unit: "12 tablets". */
export function stockAmount(language: Language, quantity: number, baseUnit: string): string {
  // The cast is needed because the key is put together at run time; TypeScript therefore can't
  // tell when a unit has no text.
  const unit = `catalog.units.${baseUnit}` as TextKey;
  // `count` only chooses between the singular and the plural, and the quantity itself is written
  // in front: 1 counts as 1, but 0, 0.5 and 12 all count as 2.
  return `${formatQuantity(quantity)} ${translate(language, unit, { count: quantity === 1 ? 1 : 2 })}`;
}
