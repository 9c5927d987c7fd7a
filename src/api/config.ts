import { SERVER_URL } from '@/platform/serverUrl';

import { expo } from '../../app.json';

export const APP_VERSION = expo.version;

export const DEFAULT_API_BASE_URL = SERVER_URL.replace(/\/+$/, '');

export const PRIVACY_POLICY_URL = `${DEFAULT_API_BASE_URL}/privacy`;

export const ACCOUNT_DELETION_URL = 'https://tarvelo.example/delete-account';

/** Where the chat service opens a chat: followed by "/", a phone number and "?text=". */
export const CHAT_URL = process.env.EXPO_PUBLIC_CHAT_URL ?? 'https://wa.me';

/** The parts of the app that a build can switch on. */
export const FEATURES = {
  /** Whether the app shows the assistant. */
  askTarvelo: process.env.EXPO_PUBLIC_ASK_TARVELO === '1',
};
