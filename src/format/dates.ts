import { getLanguage, t } from '@/i18n/translate';

import { timeNow } from './clock';

/** A moment: an ISO 8601 text, milliseconds since 1970, or a Date. */
type Instant = Date | number | string;
type Maybe<Value> = Value | null | undefined;

interface DayParts {
  year: number;
  /** 0 for January. */
  month: number;
  day: number;
  /** 0 for Sunday. */
  weekday: number;
}

interface RelativeOptions {
  now?: Instant;
  /** Whole words for reading aloud: "5 minutes ago" in place of "5 min ago". */
  long?: boolean;
}

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;
/** India Standard Time is UTC+05:30 all year round. */
const IST_OFFSET_MS = 19_800_000;

const BUSINESS_DATE = /^(\d{4})-(\d{2})-(\d{2})$/;
const INSTANT_TEXT = /^\d{4}-\d{2}-\d{2}T/;
const CLOCK_TIME = /^\d{4}-\d{2}-\d{2}T\d{2}:\d{2}/;
const TIME_WITHOUT_ZONE = /T[\d:.]+$/;

export const MONTHS = {
  en: ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'],
  hi: ['जन॰', 'फ़र॰', 'मार्च', 'अप्रैल', 'मई', 'जून', 'जुल॰', 'अग॰', 'सित॰', 'अक्टू॰', 'नव॰', 'दिस॰'],
};

const WEEKDAYS = {
  en: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],
  hi: ['रवि', 'सोम', 'मंगल', 'बुध', 'गुरु', 'शुक्र', 'शनि'],
};

/** The day of an instant in India, such as "07 Mar 2025"; empty without one. */
export function formatDate(instant: Maybe<Instant>): string {
  const moment = inIndia(instant);
  return moment ? dateText(moment) : '';
}

/** Day and time of an instant in India: "07 Mar 2025, 04:05 PM". */
export function formatDateTime(instant: Maybe<Instant>): string {
  const moment = inIndia(instant);
  return moment ? `${dateText(moment)}, ${timeText(moment).padStart('04:05 PM'.length, '0')}` : '';
}

/** The time of an instant in India, such as "4:05 PM"; empty without one. */
export function formatTime(instant: Maybe<Instant>): string {
  const moment = inIndia(instant);
  return moment ? timeText(moment) : '';
}

/** A business date, "2025-03-07", written out: "07 Mar 2025". Empty for anything that is no date. */
export function formatBusinessDate(date: Maybe<string>, language = getLanguage()): string {
  const [, year, month, day] = BUSINESS_DATE.exec(date ?? '') ?? [];
  const monthName = MONTHS[language][Number(month) - 1];
  return monthName ? `${day} ${monthName} ${year}` : '';
}

/** Two business dates and all between them: "01 Apr 2026 – 31 Mar 2027". */
export function formatPeriod(from: Maybe<string>, to: Maybe<string>): string {
  return `${formatBusinessDate(from)} – ${formatBusinessDate(to)}`;
}

/** Day and month of a business date, such as "07 Mar"; empty without one. */
export function shortDate(date: Maybe<string>, language = getLanguage()): string {
  return formatBusinessDate(date, language).split(' ').slice(0, 2).join(' ');
}

/** A date without its year if that is the present one: "07 Mar", but "07 Mar 2025". */
export function nearDate(date: string, today: string): string {
  const isThisYear = date.slice(0, 'YYYY'.length) === today.slice(0, 'YYYY'.length);
  return isThisYear ? shortDate(date) : formatBusinessDate(date);
}

/** A day with its weekday, such as "Fri, 7 Mar"; empty without a day. */
export function formatDayLabel(day: Maybe<Instant>): string {
  const parts = dayParts(day);
  return parts ? `${WEEKDAYS[getLanguage()][parts.weekday]}, ${dayAndMonth(parts)}` : '';
}

/** "Week of 7 Mar", for the first day of a week, which the caller has to find. */
export function formatWeekLabel(day: Maybe<Instant>): string {
  const parts = dayParts(day);
  return parts ? t('common.time.weekOf', { date: dayAndMonth(parts) }) : '';
}

/** How long ago something happened; from the seventh day on its date. Empty without an instant. */
export function formatRelative(
  instant: Maybe<Instant>,
  { now = timeNow(), long = false }: RelativeOptions = {},
): string {
  const then = toMilliseconds(instant);
  const today = toMilliseconds(now);
  if (Number.isNaN(then) || Number.isNaN(today)) return '';

  const minutes = Math.floor((today - then) / MINUTE_MS);
  if (minutes < 1) return t('common.time.justNow');
  if (minutes < 60)
    return t(long ? 'common.time.minutesAgoLong' : 'common.time.minutesAgo', { count: minutes });
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return t(long ? 'common.time.hoursAgoLong' : 'common.time.hoursAgo', { count: hours });
  const days = indianDayNumber(today) - indianDayNumber(then);
  if (days === 1) return t('common.time.yesterday');
  return days < 7 ? t('common.time.daysAgo', { count: days }) : formatDate(then);
}

/** The calendar day of a business date as it stands, or of an instant in India. */
export function dayParts(value: Maybe<Instant>): DayParts | null {
  const date = typeof value !== 'string' || INSTANT_TEXT.test(value) ? inIndia(value) : calendarDay(value);
  return (
    date && {
      year: date.getUTCFullYear(),
      month: date.getUTCMonth(),
      day: date.getUTCDate(),
      weekday: date.getUTCDay(),
    }
  );
}

/** Whether a text is a real day written "YYYY-MM-DD". */
export function isIsoDate(text: Maybe<string>): boolean {
  return calendarDay(text ?? '') !== null;
}

/** Today's business date, whatever the device's time zone. */
export function todayIst(now: Instant = timeNow()): string {
  return inIndia(now)?.toISOString().slice(0, 10) ?? '';
}

/**
 * A moment as text in Indian time, "2026-03-07T14:05:00.000+05:30": its first ten characters are the day
 * there.
 */
export function toIstText(now: Instant): string {
  return inIndia(now)?.toISOString().replace('Z', '+05:30') ?? '';
}

/** The hour of the day, 0 to 23, that a clock in India shows; null for a text that is no instant. */
export function istHour(instant: Maybe<string>): number | null {
  const moment = CLOCK_TIME.test(instant ?? '') ? inIndia(instant) : null;
  return moment && moment.getUTCHours();
}

/** A time without a zone is taken as UTC, never as the device's time. */
function toMilliseconds(instant: Maybe<Instant>): number {
  if (typeof instant === 'string') {
    return Date.parse(TIME_WITHOUT_ZONE.test(instant) ? `${instant}Z` : instant);
  }
  return Number(instant ?? NaN);
}

/** A Date whose UTC fields read as the clock and calendar in India. */
function inIndia(instant: Maybe<Instant>): Date | null {
  const moment = new Date(toMilliseconds(instant) + IST_OFFSET_MS);
  return Number.isNaN(moment.getTime()) ? null : moment;
}

function indianDayNumber(milliseconds: number): number {
  return Math.floor((milliseconds + IST_OFFSET_MS) / DAY_MS);
}

/** Midnight UTC of a "YYYY-MM-DD" day, unless the calendar has no such day. */
function calendarDay(text: string): Date | null {
  const [, year, month, day] = BUSINESS_DATE.exec(text) ?? [];
  const date = new Date(Date.UTC(Number(year), Number(month) - 1, Number(day)));
  const isReal = date.getUTCMonth() === Number(month) - 1 && date.getUTCFullYear() === Number(year);
  return isReal ? date : null;
}

function dateText(moment: Date): string {
  const month = MONTHS[getLanguage()][moment.getUTCMonth()];
  return `${twoDigits(moment.getUTCDate())} ${month} ${moment.getUTCFullYear()}`;
}

function timeText(moment: Date): string {
  const hours = moment.getUTCHours();
  return `${hours % 12 || 12}:${twoDigits(moment.getUTCMinutes())} ${hours < 12 ? 'AM' : 'PM'}`;
}

function dayAndMonth({ day, month }: DayParts): string {
  return `${day} ${MONTHS[getLanguage()][month]}`;
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0');
}

/** Business dates ("2025-03-07") as whole days since 1970, which no time zone can move; null for any other text. */
export function dayNumber(date: string | null | undefined): number | null {
  return date && isIsoDate(date) ? Date.parse(date) / DAY_MS : null;
}

/** The business date of a day number. */
export function dayText(day: number): string {
  return new Date(day * DAY_MS).toISOString().slice(0, 'YYYY-MM-DD'.length);
}

/** The business date so many days later, or earlier; the empty text when there is no date to start from. */
export function addDays(date: string | null | undefined, days: number): string {
  const day = dayNumber(date);
  return day === null ? '' : dayText(day + days);
}
