import type { ApiClient } from '@/api/createApiClient';
import { withoutNulls } from '@/api/withoutNulls';
import type { IconName } from '@/components/display/icons';
import type { Citation } from '@/features/documents/citations';
import type { ToneName } from '@/theme/tones';

interface Suggestion {
  /** Asked as it stands, in every language of the app. */
  question: string;
  icon: IconName;
  tone: ToneName;
}

/** The questions that are offered before the user has asked anything. */
export const SUGGESTIONS: readonly Suggestion[] = [
  { question: 'How were sales today?', icon: 'chart-bar', tone: 'green' },
  { question: 'Top 10 products this month by value', icon: 'trophy-outline', tone: 'teal' },
  { question: 'What expires in the next 60 days?', icon: 'calendar-alert', tone: 'blue' },
  { question: 'Which products are low on stock?', icon: 'arrow-down-bold-box-outline', tone: 'blue' },
  {
    question: 'How much do we owe suppliers, and what is overdue?',
    icon: 'truck-outline',
    tone: 'indigo',
  },
];

export interface AssistantReply {
  answer: string;
  /** Where the figures come from. */
  sources?: string[];
  /** The business date of the figures. */
  asOf?: string;
  citations?: Citation[];
  /** "Missing" or "Invalid" when the answer and its sources don't fit together. */
  citationCheck?: string | null;
  citationWarning?: string | null;
}

interface Asked {
  id: number;
  question: string;
  /** Brought back after the conversation was cleared. */
  restored?: true;
}

/** One question with its answer, or with what became of it. */
export type Exchange =
  | (Asked & { state: 'pending' })
  | (Asked & { state: 'answered'; reply: AssistantReply })
  | (Asked & { state: 'failed'; message: string });

/** What has been said so far, as the assistant is told it. */
interface HistoryMessage {
  role: 'User' | 'Assistant';
  text: string;
}

export const LONGEST_QUESTION = 500;

const REMEMBERED = 4;
const MOST_FOLLOW_UPS = 3;

/** An answer takes longer than other requests. */
const ANSWER_TIMEOUT_MS = 120_000;

/** The last answered questions, the oldest first. */
export function historyOf(exchanges: readonly Exchange[]): HistoryMessage[] {
  return exchanges
    .flatMap((exchange) => (exchange.state === 'answered' && exchange.reply.answer ? [exchange] : []))
    .slice(-REMEMBERED)
    .flatMap(({ question, reply }): HistoryMessage[] => [
      { role: 'User', text: question },
      { role: 'Assistant', text: reply.answer },
    ]);
}

/** The questions that are offered after the last answer; none until it is there. */
export function followUpsFor(exchanges: readonly Exchange[]): Suggestion[] {
  if (exchanges.at(-1)?.state !== 'answered' || isWaiting(exchanges)) return [];
  const asked = exchanges.map(({ question }) => question);
  return SUGGESTIONS.filter(({ question }) => !asked.includes(question)).slice(0, MOST_FOLLOW_UPS);
}

export function isWaiting(exchanges: readonly Exchange[]): boolean {
  return exchanges.some(({ state }) => state === 'pending');
}

/** Puts the answer to a question in its place, wherever that is by now. */
export function withExchange(exchanges: readonly Exchange[], changed: Exchange): Exchange[] {
  return exchanges.map((exchange) => (exchange.id === changed.id ? changed : exchange));
}

export async function fetchIsEnabled(api: ApiClient): Promise<boolean> {
  const availability = await api.get<{ enabled?: boolean } | null>('/api/v1/assistant');
  return availability?.enabled === true;
}

export function askAssistant(
  api: ApiClient,
  question: { branchId: string; question: string; history: HistoryMessage[] },
): Promise<AssistantReply> {
  const options = { asks: true, timeoutMs: ANSWER_TIMEOUT_MS };
  return api.post<AssistantReply>('/api/v1/assistant/ask', question, options).then(withoutNulls);
}
