/*
 * Builds the greeting from the hour in India and the first word of the user's name.
 */
import { istHour } from '@/format/dates';
import { t } from '@/i18n/translate';

interface Greeted {
  displayName: string;
  username: string;
}

/** "Good morning, Asha", by the clock in India. */
export function greetingLine(user: Greeted | null, now: Date): string {
  // An hour that can't be told becomes 0, which falls under 'evening' like the rest of the night
  // before 4.
  const hour = istHour(now.toISOString()) ?? 0;
  const partOfDay = hour >= 4 && hour < 12 ? 'morning' : hour >= 12 && hour < 17 ? 'afternoon' : 'evening';
  const greeting = t(`home.greeting.${partOfDay}`);
  const [firstName] = (user?.displayName ?? '').trim().split(/\s+/);
  // A blank display name splits into one empty string, so the username steps in.
  const name = firstName || user?.username.trim();
  return name ? t('home.greeting.withName', { greeting, name }) : greeting;
}
