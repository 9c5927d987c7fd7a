import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';

export type Status = 'success' | 'warning' | 'error' | 'info';

/** What the colour of a chip, card, note or step says. */
export type StatusTone = Status | 'primary' | 'neutral';

interface ToneColors {
  /** Of marks, icons and filled parts. */
  main: ColorName;
  container: ColorName;
  /** Of words on the container. */
  onContainer: ColorName;
}

const TONES: Record<StatusTone, ToneColors> = {
  success: { main: 'success', container: 'successContainer', onContainer: 'onSuccessContainer' },
  warning: { main: 'warning', container: 'warningContainer', onContainer: 'onWarningContainer' },
  error: { main: 'error', container: 'errorContainer', onContainer: 'onErrorContainer' },
  info: { main: 'info', container: 'infoContainer', onContainer: 'onInfoContainer' },
  primary: { main: 'primary', container: 'primaryContainer', onContainer: 'onPrimaryContainer' },
  neutral: { main: 'onSurfaceVariant', container: 'surfaceContainerHigh', onContainer: 'onSurface' },
};

/** The colours of a tone; one that we don't know looks like `unknown`. */
export function toneColors(colors: AppTheme['colors'], tone: StatusTone, unknown: StatusTone = 'neutral') {
  const { main, container, onContainer } = TONES[tone] ?? TONES[unknown];
  return { main: colors[main], container: colors[container], onContainer: colors[onContainer] };
}
