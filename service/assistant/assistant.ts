/*
 * Answers a question in up to three steps: from the branch's records, else from the documents,
 * else with a list of what can be asked. For the records, the question is tidied and held against
 * a short table of patterns; the entry that matches names the permission it needs and the function
 * that writes the lines. Those functions get everything in one `Question` and take their words
 * from `ANSWER_TEXTS`, so the language changes the wording but not the figures. Undefined from one
 * step is what leads to the next.
 */
import { LONGEST_QUESTION, SUGGESTIONS, type AssistantReply } from '@/features/assistant/conversation';
import { groupExpiring } from '@/features/stock/expiring/expiringStock';
import { byShortfall } from '@/features/stock/lowStock/lowStock';
import { todayIst } from '@/format/dates';
import type { Language } from '@/i18n/languages';

import { answerFromDocuments } from './answerFromDocuments';
import { ANSWER_TEXTS, stockAmount, type AnswerTexts } from './assistantTexts';
import { balancesOf } from '../ledger/dues';
import { toRupees } from '../money/amounts';
import { countAiCall } from '../platform/pharmacy';
import { payablesOf } from '../purchasing/supplierAccount';
import { ownRecords } from '../records/records';
import type { State } from '../records/state';
import { topProductsAt } from '../reports/itemsSold';
import { salesByDay, type DaySales } from '../reports/salesDay';
import { checkLength } from '../server/checkTexts';
import type { Service } from '../server/service';
import type { Branch } from '../setup/branch';
import type { Permission } from '../staff/rights';
import type { User } from '../staff/user';
import { expiringAt } from '../stock/expiringStock';
import { lowStockAt } from '../stock/reorderLevel';

interface Asker {
  user: User;
  branch: Branch;
  language: Language;
  may: (permission: Permission) => boolean;
}

/** Answers from the pharmacy's records and documents, word for word: no model makes anything up. */
export function answerTo(service: Service, asker: Asker, question: string): AssistantReply {
  checkLength('question', question, LONGEST_QUESTION);
  // Counted before an answer is looked for, so questions that end in a refusal or in the list of
  // suggestions count too.
  countAiCall(service, asker.user.organizationId, 'assistant');
  return (
    answerFromRecords(service, question, asker) ??
    answerFromDocuments(service.state, question, asker.branch) ?? {
      answer: [
        ANSWER_TEXTS[asker.language].unknown,
        ...SUGGESTIONS.map(({ question: known }) => `• ${known}`),
      ].join('\n'),
    }
  );
}

/**
 * What an answer function gets: who asks, plus the day, the texts and the number worked out once
 * in `answerFromRecords`.
 */
interface Question extends Asker {
  state: State;
  today: string;
  texts: AnswerTexts;
  /** The number in the question; 0 without one. */
  number: number;
}

interface KnownQuestion {
  /** Matches the whole question, so that no other period or branch is taken for this one. */
  asked: RegExp;
  /**
   * Key of the source's name, which is shown in the language of who asks.
   */
  source: keyof AnswerTexts['sources'];
  needs: Permission;
  /** The lines of the answer. */
  answer: (question: Question) => string[];
}

const MOST_LINES = 10;

/**
 * The patterns expect lower case, single spaces and no closing punctuation, as `answerFromRecords`
 * prepares them. The first match wins. A pattern's one capturing group is the number; other groups
 * must stay non-capturing, or their words would be read as it.
 */
const KNOWN: KnownQuestion[] = [
  {
    asked: /^(?:how (?:were|are) )?(?:the )?sales today$/,
    source: 'sales',
    needs: 'reports.view',
    answer: sales,
  },
  {
    asked: /^top (\d{1,2}) products this month(?: by value)?$/,
    source: 'products',
    needs: 'reports.view',
    answer: topProducts,
  },
  {
    asked: /^what (?:expires|will expire) in the next (\d{1,3}) days$/,
    source: 'expiring',
    needs: 'inventory.view',
    answer: expiring,
  },
  {
    asked: /^(?:which products|what) (?:are|is) low on stock$/,
    source: 'low',
    needs: 'inventory.view',
    answer: lowStock,
  },
  {
    asked: /^how much do we owe (?:our |the )?suppliers(?:,? and what is overdue)?$/,
    source: 'payables',
    needs: 'purchases.view',
    answer: payables,
  },
];

/** Answers what the branch's records tell, with the figures of the screens; undefined for any other question. */
function answerFromRecords(
  { state, now }: Service,
  question: string,
  asker: Asker,
): AssistantReply | undefined {
  // "How were  sales today?" becomes "how were sales today", and "???" becomes an empty text,
  // which no pattern matches.
  const words = question
    .toLowerCase()
    .replace(/\s+/g, ' ')
    .replace(/[\s?.!]+$/, '');
  const known = KNOWN.find(({ asked }) => asked.test(words));
  if (!known) return undefined;
  const texts = ANSWER_TEXTS[asker.language];
  // A refusal is an answer too, so the documents aren't searched after it. It carries no sources
  // and no date, since no figures were read.
  if (!asker.may(known.needs)) return { answer: texts.notAllowed(asker.branch.name) };

  const today = todayIst(now());
  // "top 10 products this month" gives 10. A pattern without a group gives undefined here, hence
  // 0.
  const number = Number(known.asked.exec(words)?.[1] ?? 0);
  const lines = known.answer({ ...asker, state, today, texts, number });
  return { answer: lines.join('\n'), sources: [texts.sources[known.source]], asOf: today };
}

function sales({ state, branch, today, texts }: Question): string[] {
  // Today is both the first and the last day, so one row is expected; the cast tells TypeScript
  // so.
  const [{ invoices, sales, refunds }] = salesByDay(state, branch.id, today, today) as [DaySales];
  // The two lines don't depend on each other: a day with returns but no bill yet gets both. Sales
  // of 1,000 with 200 given back show a net of 800.
  return [
    invoices > 0 ? texts.sales(branch.name, toRupees(sales), invoices) : texts.noSales(branch.name),
    ...(refunds > 0 ? [texts.returns(toRupees(refunds), toRupees(sales - refunds))] : []),
  ];
}

function topProducts({ state, branch, today, texts, number }: Question): string[] {
  // On 2026-03-10 the month runs from 2026-03-01 to that day.
  const month = { from: `${today.slice(0, 7)}-01`, to: today };
  const rows = topProductsAt(state, branch.id, month, { sortBy: 'value', limit: number });
  if (rows.length === 0) return [texts.noProducts(branch.name)];
  const lines = rows.map(
    ({ name, salesValue }, index) => `${index + 1}. ${texts.productSales(name, salesValue)}`,
  );
  // The heading tells how many rows were found, not how many were asked for: "top 10" with four
  // products sold says four.
  return [texts.products(branch.name, rows.length), ...lines];
}

function expiring({ state, branch, today, texts, language, number: days }: Question): string[] {
  // Leaves out rows of any other status and those with nothing on hand, before they are grouped;
  // the heading then counts the groups, not the rows.
  const rows = expiringAt(state, branch.id, today, days).filter(
    ({ status, onHand }) => status === 'NearExpiry' && onHand > 0,
  );
  const batches = groupExpiring(rows);
  if (batches.length === 0) return [texts.nothingExpires(branch.name, days)];
  const lines = batches.map(({ productName: product, batchNumber, expiryDate, onHand, baseUnit }) =>
    texts.batch(product, batchNumber, stockAmount(language, onHand, baseUnit), expiryDate ?? ''),
  );
  return [texts.expiring(branch.name, days, batches.length), ...listed(lines, texts)];
}

function lowStock({ state, branch, today, texts }: Question): string[] {
  // The order matters, since `listed` shows only the first ten.
  const items = byShortfall(lowStockAt(state, branch.id, today));
  if (items.length === 0) return [texts.nothingLow(branch.name)];
  const lines = items.map(({ productName: product, sellable, minimumQuantity }) =>
    texts.lowProduct(product, sellable, minimumQuantity),
  );
  return [texts.low(branch.name, items.length), ...listed(lines, texts)];
}

function payables({ state, user, today, texts }: Question): string[] {
  // The balance covers the suppliers that belong to the user, not just one branch. Nothing owed
  // gives one line, nothing overdue two, and otherwise the overdue suppliers are listed.
  const owed = balancesOf(ownRecords(state.suppliers, user), state.supplierLedger, today);
  if (owed.outstanding === 0) return [texts.nothingOwed];
  if (owed.overdue === 0) return [texts.owed(owed.outstanding), texts.nothingOverdue];
  // The largest overdue amounts come first, so what `listed` cuts off are the smallest.
  const lines = payablesOf(state, user, today)
    .filter(({ overdue }) => overdue > 0)
    .sort((a, b) => b.overdue - a.overdue)
    .map(({ supplierName, overdue }) => texts.overdueSupplier(supplierName, overdue));
  return [texts.owed(owed.outstanding), texts.overdue(owed.overdue), ...listed(lines, texts)];
}

/**
 * Makes bullets of at most `MOST_LINES` lines and tells how many were left out: 13 lines give ten
 * and "and 3 more", while ten give just themselves.
 */
function listed(lines: string[], texts: AnswerTexts): string[] {
  const rest = lines.length - MOST_LINES;
  const shown = lines.slice(0, MOST_LINES).map((line) => `• ${line}`);
  return rest > 0 ? [...shown, `• ${texts.more(rest)}`] : shown;
}
