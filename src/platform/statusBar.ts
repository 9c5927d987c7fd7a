import { StatusBar } from 'react-native';

/** Draws the status bar's signs in light colours until the returned function is called. */
export function lightStatusBar(): () => void {
  const entry = StatusBar.pushStackEntry({ barStyle: 'light-content', animated: true });
  return () => StatusBar.popStackEntry(entry);
}
