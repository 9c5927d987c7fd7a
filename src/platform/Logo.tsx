/*
 * Draws the bundled logo as a square of the given size, hidden from screen readers.
 */
import { Image } from 'react-native';

import logo from '@/assets/logo.png';

export interface LogoProps {
  size: number;
  testID?: string;
}

/** The app's logo, as decoration. */
export function Logo({ size, testID }: LogoProps) {
  return <Image aria-hidden source={logo} style={{ width: size, height: size }} testID={testID} />;
}
