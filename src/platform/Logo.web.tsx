import logo from '@/assets/logo.png';

import type { LogoProps } from './Logo';

/** The framework loads each of its pictures twice and measures it, for which the first screen needn't wait. */
export function Logo({ size, testID }: LogoProps) {
  // Like every view it covers what stands before it.
  const style = { position: 'relative' } as const;
  return <img alt="" src={String(logo)} width={size} height={size} style={style} data-testid={testID} />;
}
