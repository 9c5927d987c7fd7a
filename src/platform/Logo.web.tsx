import logo from '@/assets/logo.png';

import type { LogoProps } from './Logo';

/**
 * The app's logo as a plain picture. The framework would load it twice and measure it before the first screen
 * shows.
 */
export function Logo({ size, testID }: LogoProps) {
  // A picture with a position covers what stands before it, as every view does.
  const style = { position: 'relative' } as const;
  return <img alt="" src={String(logo)} width={size} height={size} style={style} data-testid={testID} />;
}
