import { isRefusal } from '@/api/ApiError';
import { keepUnchanged, saysTheSame } from '@/data/keepUnchanged';
import { createStore } from '@/data/useStore';

import { refusedLineIn, shortagesIn, stockChangedMessage } from './refusalTexts';
import { quotedLines, type QuotedLines, type SaleQuote } from './saleQuote';
import type { Bill } from '../bill/bill';
import { isPrescriptionReady } from '../bill/prescriptionNeeds';
import { toSale } from '../bill/saleRequest';
import type { SaleRequest } from '../bill/saleRequest';

/** What the counter knows of the price of the bill on screen. */
export interface QuoteState {
  /** What the bill would ask for as it stands; null while it can't be priced. */
  request: SaleRequest | null;
  /** The last answer; it stays, dimmed, while it is out of date. */
  quote: SaleQuote | null;
  /** What the last answer is about. */
  quotedRequest: SaleRequest | null;
  /** What the last answer says about each line. */
  quotedLines: QuotedLines;
  error: Error | null;
  /** The key of the line for which the server refuses the bill. */
  refusedLine: string | null;
  /** An answer is on its way, or soon will be asked for. */
  isPricing: boolean;
  /** The products that the last refusal found short. */
  shortProducts: readonly string[];
  /** What somebody else has sold while the bill was open. */
  stockMessage: string | null;
}

interface QuoteLoopOptions {
  branchId: string;
  ask: (sale: SaleRequest) => Promise<SaleQuote>;
  /** Waits so many milliseconds; a test has a clock of its own. */
  pause?: (ms: number) => Promise<void>;
}

const TYPING_PAUSE_MS = 400;

const NOT_PRICED: QuoteState = {
  request: null,
  quote: null,
  quotedRequest: null,
  quotedLines: {},
  error: null,
  refusedLine: null,
  isPricing: false,
  shortProducts: [],
  stockMessage: null,
};

/** Whether the price on screen is what the server would take for the bill now. */
export function isCurrent({ quote, error, request, quotedRequest }: QuoteState): boolean {
  return quote !== null && error === null && request !== null && request === quotedRequest;
}

/** Has the server price the bill on screen, again after every change. */
export function createQuoteLoop({ branchId, ask, pause = wait }: QuoteLoopOptions) {
  const store = createStore(NOT_PRICED);
  /** Whoever doesn't hold the latest turn has been overtaken, and changes nothing. */
  let latestTurn = {};
  let number: number | undefined;
  let lines: Bill['lines'] = [];
  let isOnline = true;
  let hasStockChanged = false;
  /** The bill was sent to be saved: its own sale moves the stock, so any price but the one it was sent at is wrong. */
  let isSent = false;
  let isToBePricedAgain = false;

  const update = (change: Partial<QuoteState>) => store.set({ ...store.get(), ...change });

  async function price(request = store.get().request): Promise<void> {
    isToBePricedAgain = isSent;
    if (isSent) return;
    const turn = {};
    latestTurn = turn;
    const isOvertaken = () => turn !== latestTurn;
    const asked = lines;
    if (request) {
      update({ request, isPricing: isOnline });
    } else {
      hasStockChanged = false;
      update({ request, isPricing: false, error: null, refusedLine: null, stockMessage: null });
    }

    await pause(TYPING_PAUSE_MS);
    if (isOvertaken()) return;
    if (!request) {
      // Only after the pause: while another quantity is typed, its field is blank for a moment.
      update({ quote: null, quotedRequest: null, quotedLines: {} });
      return;
    }
    if (!isOnline) return;
    try {
      const quote = await ask(request);
      if (isOvertaken()) return;
      hasStockChanged = false;
      store.set({
        ...NOT_PRICED,
        request,
        quote,
        quotedRequest: request,
        quotedLines: keepUnchanged(store.get().quotedLines, quotedLines(quote, asked)),
      });
    } catch (error) {
      if (!isOvertaken()) update({ error: error as Error, isPricing: false, ...refusal(error, asked) });
    }
  }

  /** What the server says about single lines; without an answer, what it said before still holds. */
  function refusal(error: unknown, asked: Bill['lines']): Partial<QuoteState> {
    if (!isRefusal(error)) return {};
    const shortages = shortagesIn(error);
    const shortProducts = shortages.flatMap(({ lineIndex }) => asked[lineIndex]?.product.id ?? []);
    const isExplained = hasStockChanged && shortProducts.length > 0;
    return {
      shortProducts,
      stockMessage: isExplained ? stockChangedMessage(shortages, asked) : null,
      refusedLine: shortProducts.length > 0 ? null : (asked[refusedLineIn(error)]?.key ?? null),
    };
  }

  return {
    get: store.get,
    subscribe: store.subscribe,

    /** Takes note of the bill on screen; asks only when something else would be sold now. */
    follow(bill: Bill): void {
      const isAnother = bill.number !== number;
      ({ number, lines } = bill);
      if (isAnother || lines.length === 0) {
        latestTurn = {};
        store.set(NOT_PRICED);
      }
      isSent = Boolean(bill.unanswered);
      if (isSent) {
        isToBePricedAgain ||= store.get().isPricing;
        latestTurn = {};
        update({ isPricing: false });
        return;
      }
      const { request: before, quotedRequest, error } = store.get();
      const sale = lines.length > 0 && isPrescriptionReady(bill) ? toSale(branchId, bill) : null;
      // Who types a refused discount again has mostly been allowed it meanwhile.
      if (saysTheSame(before, sale) && !isToBePricedAgain && !isRefusal(error)) return;
      void price(saysTheSame(quotedRequest, sale) ? quotedRequest : sale);
    },

    /** Without a connection nothing is asked; with the connection the price comes back. */
    setOnline(online: boolean): void {
      if (online === isOnline) return;
      isOnline = online;
      void price();
    },

    askAgain: () => price(),

    /** Somebody has sold or received these products. */
    stockChanged(productIds: readonly string[]): void {
      if (!lines.some(({ product }) => productIds.includes(product.id))) return;
      hasStockChanged = true;
      void price();
    },

    stop(): void {
      latestTurn = {};
    },
  };
}

export type QuoteLoop = ReturnType<typeof createQuoteLoop>;

function wait(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
