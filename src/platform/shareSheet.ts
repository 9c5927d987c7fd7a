import { Share } from 'react-native';

/** Offers a text to other apps; resolves when the user has chosen one, or none. */
export async function openShareSheet(message: string, title?: string): Promise<void> {
  await Share.share({ message, title });
}
