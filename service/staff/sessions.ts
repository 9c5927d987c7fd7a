import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';

import type { TokenPair } from '@/session/tokens';

import type { User } from './user';
import type { State } from '../records/state';
import { refuse } from '../server/refuse';
import type { Service } from '../server/service';

/** The random key that signs access and refresh tokens. */
export interface Secret {
  id: 'tokens';
  key: string;
}

/** One device on which a user is signed in. */
export interface Session {
  id: string;
  userId: string;
  deviceName: string;
  /** How often the refresh token was replaced. */
  turn: number;
  renewedAt: number;
  /** The device has used its latest tokens: it has them, and needs no older one. */
  hasLatest: boolean;
  /**
   * Nobody may go on with this session, as an old refresh token came back that somebody may have copied, or as the
   * pharmacy was blocked. What the user has left unfinished on the device stays.
   */
  endedForSafety: boolean;
}

const SESSION_LASTS_MS = 30 * 24 * 60 * 60_000;

/**
 * A request may arrive after the device has given up on it and asked again. It waits 15 seconds for an answer, and asks
 * three times.
 */
const LATE_WITHIN_MS = 45_000;

export function openSession(service: Service, user: User, deviceName: string): TokenPair {
  const { state, now } = service;
  const session: Session = {
    id: randomUUID(),
    userId: user.id,
    deviceName,
    turn: 0,
    renewedAt: now(),
    hasLatest: false,
    endedForSafety: false,
  };
  for (const over of state.sessions.filter((other) => isOver(other, now()))) state.sessions.remove(over.id);
  state.sessions.put(session);
  state.users.change(user.id, { lastLoginAt: new Date(now()).toISOString() });
  return tokensOf(service, session);
}

/**
 * Renews a session's tokens. The latest refresh token gets a new pair. The one before it gets the latest pair
 * again until the device has used that pair, since its answer may have been lost. Any other token ends the
 * session.
 */
export function renewSession(service: Service, refreshToken: string): TokenPair {
  const { state, now } = service;
  const [id = '', turn] = readToken(state, 'refresh', refreshToken);
  const session = state.sessions.get(id);
  if (!session || isOver(session, now())) return refuse('auth.invalid_refresh_token');

  const isLatest = Number(turn) === session.turn;
  const mayLackLatest = !session.hasLatest || now() - session.renewedAt < LATE_WITHIN_MS;
  const isRepeat = Number(turn) === session.turn - 1 && mayLackLatest;
  const isGood = !session.endedForSafety && (isLatest || isRepeat);
  if (!isGood) {
    state.sessions.change(id, { endedForSafety: true });
    refuse('auth.refresh_token_reused');
  }
  return isLatest ? nextTokens(service, session) : tokensOf(service, session);
}

/**
 * Gives a session a new pair of tokens. The refresh token before them stays good until the device has used
 * the new pair.
 */
export function nextTokens(service: Service, session: Session): TokenPair {
  const renewed = { ...session, turn: session.turn + 1, renewedAt: service.now(), hasLatest: false };
  service.state.sessions.put(renewed);
  return tokensOf(service, renewed);
}

export function endSession(state: State, refreshToken: string): void {
  const [id = ''] = readToken(state, 'refresh', refreshToken);
  state.sessions.remove(id);
}

/** Signs the user out at once on every device, or on all but the one of the session that is kept. */
export function endSessionsOf({ state, hub, afterwards }: Service, userId: string, kept?: Session): void {
  const ended = state.sessions.where({ userId }).filter(({ id }) => id !== kept?.id);
  const sessionIds = ended.map(({ id }) => id);
  for (const id of sessionIds) state.sessions.remove(id);
  afterwards(() => hub.hangUp(sessionIds));
}

/** Signs the user out at once on every device, where the bills that they have begun stay for their return. */
export function endForSafety({ state, hub, afterwards }: Service, userId: string): void {
  const sessionIds = state.sessions.where({ userId }).map(({ id }) => id);
  for (const id of sessionIds) state.sessions.change(id, { endedForSafety: true });
  afterwards(() => hub.hangUp(sessionIds));
}

/** The session that an access token belongs to, unless either has ended. */
export function sessionOf({ state, now, accessTokenMs }: Service, accessToken: string): Session | undefined {
  const [id = '', goodUntil] = readToken(state, 'access', accessToken);
  if (Number(goodUntil) <= now()) return undefined;
  const session = state.sessions.get(id);
  if (!session || session.endedForSafety) return undefined;
  const isLatest = Number(goodUntil) >= session.renewedAt + accessTokenMs;
  if (isLatest && !session.hasLatest) state.sessions.change(id, { hasLatest: true });
  return session;
}

function isOver(session: Session, now: number): boolean {
  return now - session.renewedAt > SESSION_LASTS_MS;
}

function tokensOf({ state, now, accessTokenMs }: Service, session: Session): TokenPair {
  return {
    accessToken: signToken(state, 'access', session.id, now() + accessTokenMs),
    refreshToken: signToken(state, 'refresh', session.id, session.turn),
  };
}

type TokenKind = 'access' | 'refresh';

function signToken(state: State, kind: TokenKind, sessionId: string, value: number): string {
  const content = `${sessionId}.${value}`;
  return `${content}.${signature(state, kind, content)}`;
}

/** The session id and the value of a token that this service signed; nothing of any other text. */
function readToken(state: State, kind: TokenKind, token: string): string[] {
  const [sessionId = '', value = '', signed = ''] = token.split('.');
  const expected = Buffer.from(signature(state, kind, `${sessionId}.${value}`));
  const given = Buffer.from(signed);
  const isGenuine = given.length === expected.length && timingSafeEqual(given, expected);
  return isGenuine ? [sessionId, value] : [];
}

function signature({ secrets }: State, kind: TokenKind, content: string): string {
  const { key = '' } = secrets.get('tokens') ?? {};
  return createHmac('sha256', key).update(`${kind}.${content}`).digest('base64url');
}
