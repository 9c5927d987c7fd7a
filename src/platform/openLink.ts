import { Linking } from 'react-native';

/** Opens a link in the app that handles it, as soon as its address is known. */
export async function openLink(address: Promise<string>): Promise<void> {
  await Linking.openURL(await address);
}

/** Opens the app's page in the system's settings; undefined where there is none. */
export const openAppSettings: (() => Promise<void>) | undefined = () => Linking.openSettings();
