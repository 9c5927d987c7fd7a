/*
 * Turns the last seven complete days of a branch into a headline, short paragraphs and labelled
 * figures, in English or Hindi. `lastWeek` reads the service's state and reduces it to a
 * `WeekFacts`; `writeWeek` works from those facts alone, so it can be tried without any state. The
 * wording lives in one table by language, while the figures are worked out once for both, so a
 * language changes only the text. Amounts are totalled first and turned into rupees afterwards.
 */
import type { BusinessNarrative, NarrativeFigure } from '@/features/insights/narrative/narrative';
import { addDays, todayIst } from '@/format/dates';
import { formatInr, type Rupees } from '@/format/money';
import { isLanguage, type Language } from '@/i18n/languages';

import { demandHistory } from './forecastHistory';
import { toRupees } from '../money/amounts';
import { salesByDay, type DaySales } from '../reports/salesDay';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import { lowStockAt } from '../stock/reorderLevel';

/** What is told of a week. */
export interface WeekFacts {
  branch: string;
  bills: number;
  netSales: Rupees;
  /** The net sales of the week before. */
  netSalesBefore: Rupees;
  refunds: Rupees;
  bestDay: { date: string; netSales: number };
  /** The product on most bills. */
  mostSold: { name: string; bills: number } | null;
  lowStock: number;
}

/**
 * The part that follows from the facts; `lastWeek` adds the source, the date and the period.
 */
type Written = Pick<BusinessNarrative, 'headline' | 'paragraphs' | 'figures'>;

/** The same sentences in each language. `change` is a whole percentage without its sign. */
interface Words {
  quiet: (branch: string) => string;
  /**
   * `writeWeek` picks one of the next three and calls it with both arguments. `level` ignores the
   * percentage, and so also serves a week that has nothing to be compared with.
   */
  up: (amount: string, change: number) => string;
  down: (amount: string, change: number) => string;
  level: (amount: string) => string;
  sales: (branch: string, amount: string, bills: number, average: string) => string;
  before: (amount: string) => string;
  bestDay: (day: string, amount: string) => string;
  mostSold: (name: string, bills: number) => string;
  refunds: (amount: string) => string;
  lowStock: (products: number) => string;
  labels: Record<'netSales' | 'change' | 'bills' | 'average' | 'refunds' | 'lowStock', string>;
}

/**
 * A language added to `Language` doesn't compile until it has each of these sentences and labels.
 */
const WORDS: Record<Language, Words> = {
  en: {
    quiet: (branch) => `${branch} sold nothing in these seven days`,
    up: (amount, change) => `Net sales rose ${change}% to ${amount}`,
    down: (amount, change) => `Net sales fell ${change}% to ${amount}`,
    level: (amount) => `Net sales came to ${amount}`,
    sales: (branch, amount, bills, average) =>
      `${branch} sold ${amount} net on ${bills === 1 ? '1 bill' : `${bills} bills`}, about ${average} a bill.`,
    before: (amount) => `The seven days before brought ${amount}.`,
    bestDay: (day, amount) => `The best day was ${day} with ${amount}.`,
    mostSold: (name, bills) =>
      `What was billed most often is ${name}, on ${bills === 1 ? '1 bill' : `${bills} bills`}.`,
    refunds: (amount) => `Customers got ${amount} back for returns.`,
    lowStock: (products) =>
      products === 1
        ? 'One product has reached its reorder level.'
        : `${products} products have reached their reorder level.`,
    labels: {
      netSales: 'Net sales',
      change: 'Change from the week before',
      bills: 'Bills',
      average: 'Average bill',
      refunds: 'Refunds',
      lowStock: 'Products at their reorder level',
    },
  },
  hi: {
    quiet: (branch) => `${branch} में इन सात दिनों में कुछ नहीं बिका`,
    up: (amount, change) => `नेट बिक्री ${change}% बढ़कर ${amount} हुई`,
    down: (amount, change) => `नेट बिक्री ${change}% घटकर ${amount} रही`,
    level: (amount) => `नेट बिक्री ${amount} रही`,
    // "बिल" reads the same for one and for many, so there is no case for 1 as in English.
    sales: (branch, amount, bills, average) =>
      `${branch} में ${bills} बिल पर ${amount} की नेट बिक्री हुई, यानी औसतन ${average} प्रति बिल।`,
    before: (amount) => `उससे पहले के सात दिनों में ${amount} की बिक्री थी।`,
    bestDay: (day, amount) => `सबसे अच्छा दिन ${day} रहा: ${amount}।`,
    mostSold: (name, bills) => `सबसे ज़्यादा बिलों में ${name}: ${bills} बिल।`,
    refunds: (amount) => `वापसी पर ग्राहकों को ${amount} लौटाए गए।`,
    lowStock: (products) => `${products} प्रोडक्ट दोबारा ऑर्डर के लेवल तक आ गए हैं।`,
    labels: {
      netSales: 'नेट बिक्री',
      change: 'पिछले हफ़्ते से बदलाव',
      bills: 'बिल',
      average: 'औसत बिल',
      refunds: 'रिफ़ंड',
      lowStock: 'दोबारा ऑर्डर के लेवल तक आए प्रोडक्ट',
    },
  },
};

const WEEK = 7;

/** The last seven complete days of a branch in words. */
export function lastWeek(
  { state, now }: Service,
  branch: Branch,
  language: string | undefined,
): BusinessNarrative {
  if (!isLanguage(language)) return refuse('narrative.language_invalid');
  const today = todayIst(now());
  // Fourteen days, split by position below: this needs one entry per day, oldest first, also for
  // days without sales. On 2026-03-10 it asks for 02-24 to 03-09, and the week told starts at
  // 03-03.
  const days = salesByDay(state, branch.id, addDays(today, -2 * WEEK), addDays(today, -1));
  const week = days.slice(WEEK);
  // The earlier day wins a tie. Without a starting value, `reduce` would throw on an empty week.
  const best = week.reduce((highest, day) => (netOf(day) > netOf(highest) ? day : highest));
  // Counts bills, not units, so one large sale doesn't win. It stays null when no product has a
  // bill, and the first one found wins a tie.
  const mostSold = [...demandHistory(state, branch.id, today, WEEK)].reduce<[string, number] | null>(
    (most, [productId, { bills }]) => (bills > (most?.[1] ?? 0) ? [productId, bills] : most),
    null,
  );
  const facts: WeekFacts = {
    branch: branch.name,
    bills: sum(week.map(({ invoices }) => invoices)),
    netSales: toRupees(sum(week.map(netOf))),
    netSalesBefore: toRupees(sum(days.slice(0, WEEK).map(netOf))),
    refunds: toRupees(sum(week.map(({ refunds }) => refunds))),
    bestDay: { date: best.date, netSales: toRupees(netOf(best)) },
    mostSold: mostSold && { name: state.products.get(mostSold[0])?.name ?? '', bills: mostSold[1] },
    lowStock: lowStockAt(state, branch.id, today).length,
  };
  // The period includes both its ends: from seven days ago to yesterday.
  return {
    source: 'Summary',
    fallbackReason: 'NotRequested',
    asOf: today,
    facts: { period: { from: addDays(today, -WEEK), to: addDays(today, -1) } },
    ...writeWeek(facts, language),
  };
}

/**
 * Below zero on a day with more refunds than sales.
 */
function netOf({ sales, refunds }: DaySales): number {
  return sales - refunds;
}

function sum(figures: number[]): number {
  return figures.reduce((total, figure) => total + figure, 0);
}

/** Tells a week in a headline and a few sentences, and names the figures that they stand on. */
export function writeWeek(facts: WeekFacts, language: Language): Written {
  const words = WORDS[language];
  const { branch, bills, netSales, netSalesBefore, refunds, bestDay, mostSold, lowStock } = facts;
  // A list rather than a sentence, so that it can be all the paragraphs of a quiet week or be
  // spread into the last one, and vanishes when empty.
  const stock = lowStock > 0 ? [words.lowStock(lowStock)] : [];
  const figure = (key: keyof Words['labels'], value: number, unit: string): NarrativeFigure => ({
    key,
    label: words.labels[key],
    value,
    unit,
  });
  const lowStockFigure = figure('lowStock', lowStock, 'Count');
  // Leaving here also keeps the average below from dividing by 0.
  if (bills === 0) return { headline: words.quiet(branch), paragraphs: stock, figures: [lowStockFigure] };

  const amount = inRupees(netSales);
  // Rounded to the paisa: 1000 on 3 bills is 333.33. The figure keeps that, the sentence shows
  // whole rupees.
  const average = Math.round((100 * netSales) / bills) / 100;
  // From 1000 to 1150 is 15. Without positive sales before there is nothing to divide by, and 0
  // stands in.
  const change = netSalesBefore > 0 ? Math.round((100 * (netSales - netSalesBefore)) / netSalesBefore) : 0;
  // Goes by the rounded change, so 1004 after 1000 is told as level and not as a rise of 0%.
  const headline = change > 0 ? words.up : change < 0 ? words.down : words.level;
  // Tells a real change of 0 from the one that stands in: without a week before, both the sentence
  // and the figure are left out.
  const hasBefore = netSalesBefore > 0;
  // Sentences that don't apply are false or null and are filtered out before joining; a paragraph
  // left without any becomes an empty string and goes too.
  return {
    headline: headline(amount, Math.abs(change)),
    paragraphs: [
      [
        words.sales(branch, amount, bills, inRupees(average)),
        hasBefore && words.before(inRupees(netSalesBefore)),
      ],
      [
        words.bestDay(dayName(bestDay.date, language), inRupees(bestDay.netSales)),
        mostSold && words.mostSold(mostSold.name, mostSold.bills),
      ],
      [refunds > 0 && words.refunds(inRupees(refunds)), ...stock],
    ]
      .map((sentences) => sentences.filter(Boolean).join(' '))
      .filter(Boolean),
    figures: [
      figure('netSales', netSales, 'Rupees'),
      ...(hasBefore ? [figure('change', change, 'Percent')] : []),
      figure('bills', bills, 'Count'),
      figure('average', average, 'Rupees'),
      figure('refunds', refunds, 'Rupees'),
      lowStockFigure,
    ],
  };
}

/** "Saturday, 7 March" */
function dayName(date: string, language: Language): string {
  // A date alone is parsed as midnight UTC. Formatting it in UTC as well keeps the weekday right
  // whatever the server's time zone.
  const parts = { weekday: 'long', day: 'numeric', month: 'long', timeZone: 'UTC' } as const;
  return new Intl.DateTimeFormat(`${language}-IN`, parts).format(new Date(date));
}

/** Nobody reads or hears the paise of a week. */
function inRupees(amount: Rupees): string {
  return formatInr(amount, { decimals: 0 });
}
