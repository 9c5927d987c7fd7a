import type { ReactNode } from 'react';
import { experimental_LayoutConformance as LayoutConformance } from 'react-native';

/**
 * Lays everything in it out as a browser does. Without it, Android keeps old mistakes: what may grow takes the height
 * of the whole screen.
 */
export function StrictLayout({ children }: { children: ReactNode }) {
  return <LayoutConformance mode="strict">{children}</LayoutConformance>;
}
