import { Linking } from 'react-native';

/** Opens the dialler; where there is none, nothing happens. */
export function callNumber(number: string): void {
  Linking.openURL(`tel:${number.replace(/[^\d+]/g, '')}`).catch(() => undefined);
}
