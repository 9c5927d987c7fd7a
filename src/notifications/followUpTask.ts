import { DEFAULT_API_BASE_URL } from '@/api/config';
import { createApiClient, type ApiClient } from '@/api/createApiClient';
import { fetchReceivables, type Receivable } from '@/features/customers/receivables/receivable';
import { fetchRefillsDue, fetchStoppedBuying, type RefillDue } from '@/features/customers/refills/refill';
import { fetchPayables, type Payable } from '@/features/purchasing/payables/payable';
import { fetchOpenDeliveries, type HomeDelivery } from '@/features/sales/deliveries/homeDelivery';
import { formatInr } from '@/format/money';
import { firstNames } from '@/format/names';
import { languagePreferences } from '@/i18n/languageStore';
import { setCurrentLanguage, t } from '@/i18n/translate';
import { nativeNotifier } from '@/platform/notifier';
import { exchangeRefreshToken, refreshInTurn, tokenStore } from '@/session/tokens';

let liveApi: ApiClient | null = null;

/** Gives the background check the client of the signed-in session; null takes it back. */
export function setLiveApi(api: ApiClient | null): void {
  liveApi = api;
}

/**
 * The background check for due follow-ups. The device wakes the app for it; nobody watches, so it never
 * fails.
 */
export async function followUpTask(): Promise<void> {
  try {
    const api = liveApi ?? (await clientWithoutApp());
    if (api) await runFollowUpCheck(api);
  } catch {
    // The next run tries again.
  }
}

async function clientWithoutApp(): Promise<ApiClient | null> {
  const api = await createBackgroundApi();
  if (api) setCurrentLanguage(await languagePreferences.getLanguage());
  return api;
}

/** Asks the server what needs following up, and notifies of it. */
async function runFollowUpCheck(api: ApiClient): Promise<void> {
  const [refills, stopped, deliveries, receivables, payables] = await Promise.all([
    available(fetchRefillsDue(api)),
    available(fetchStoppedBuying(api)),
    available(fetchOpenDeliveries(api)),
    available(fetchReceivables(api)),
    available(fetchPayables(api)),
  ]);
  const message = followUpMessage(refills, stopped, { deliveries, receivables, payables });
  if (!message) return;
  nativeNotifier()?.show(t('customers.followUp.channel'), message.title, message.body, message.link);
}

/** A list that the user may not see, or that doesn't come, must not keep the others from being told. */
async function available<Row>(request: Promise<Row[] | null>): Promise<Row[]> {
  return (await request.catch(() => null)) ?? [];
}

export const FOLLOW_UP_URL = 'tarvelo://refills';
export const HOME_URL = 'tarvelo://home';

interface FollowUpMessage {
  title: string;
  /** One line for each kind of follow-up. */
  body: string;
  /** Where a tap on the notification leads. */
  link: string;
}

interface FurtherLists {
  deliveries?: HomeDelivery[];
  receivables?: Receivable[];
  payables?: Payable[];
}

type FollowUpKind = 'due' | 'stopped' | 'deliveries' | 'khata' | 'suppliers';

/** Sums up whom the pharmacy should call, visit or pay; undefined when there is nobody. */
export function followUpMessage(
  refills: RefillDue[],
  stopped: RefillDue[],
  { deliveries = [], receivables = [], payables = [] }: FurtherLists = {},
): FollowUpMessage | undefined {
  const overdue = receivables.filter((customer) => Number(customer.overdue) > 0);
  const toPay = payables.filter((supplier) => supplier.overdue > 0 || supplier.dueWithin7Days > 0);
  const lines = [
    line('due', refills.map(customerName)),
    line('stopped', stopped.map(customerName)),
    line(
      'deliveries',
      deliveries.map((delivery) => delivery.customerName || delivery.invoiceNumber),
    ),
    line('khata', overdue.map(customerName), total(overdue.map((customer) => customer.overdue))),
    line(
      'suppliers',
      toPay.map((supplier) => supplier.supplierName),
      total(toPay.flatMap((supplier) => [supplier.overdue, supplier.dueWithin7Days])),
    ),
  ].filter(Boolean);
  if (lines.length === 0) return undefined;
  return {
    title: t('customers.followUp.title'),
    body: lines.join('\n'),
    link: refills.length + stopped.length > 0 ? FOLLOW_UP_URL : HOME_URL,
  };
}

function line(kind: FollowUpKind, names: string[], rupees = 0): string {
  if (names.length === 0) return '';
  return t(`customers.followUp.${kind}`, {
    count: names.length,
    names: firstNames(names),
    amount: formatInr(rupees, { decimals: 0 }),
  });
}

function customerName(record: { customerName: string }): string {
  return record.customerName;
}

function total(amounts: (number | null)[]): number {
  return amounts.reduce<number>((sum, amount) => sum + Number(amount), 0);
}

/** A client that lives on the stored session while no screen is open; null when nobody is signed in. */
async function createBackgroundApi(): Promise<ApiClient | null> {
  if (!(await tokenStore.getRefreshToken())) return null;
  const branchId = await tokenStore.getBranchId();
  let accessToken: string | null = null;

  const refreshTokens = async () => {
    const refreshToken = await tokenStore.getRefreshToken();
    if (!refreshToken) return false;
    const tokens = await exchangeRefreshToken(api, refreshToken);
    // Whoever signed in or out at the counter in the meantime has the last word.
    if ((await tokenStore.getRefreshToken()) !== refreshToken) return false;
    accessToken = tokens.accessToken;
    await tokenStore.setRefreshToken(tokens.refreshToken);
    return true;
  };

  const api = createApiClient({
    getBaseUrl: () => DEFAULT_API_BASE_URL,
    getAccessToken: () => accessToken,
    getBranchId: () => branchId,
    refreshSession: () => refreshInTurn(refreshTokens),
  });
  return api;
}
