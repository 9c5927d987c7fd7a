import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';

const STATUSES = ['success', 'warning', 'error', 'info'] as const;

export type Status = (typeof STATUSES)[number];

/** The meaning that a colour gives to a chip, card, note or step. */
export type StatusTone = Status | 'primary' | 'neutral';

interface ToneColors {
  /** The colour of marks, icons and filled parts. */
  main: ColorName;
  /** The colour of words on a filled part. */
  onMain: ColorName;
  container: ColorName;
  /** The colour of words on the container. */
  onContainer: ColorName;
}

const TONES: Record<StatusTone, ToneColors> = {
  success: {
    main: 'success',
    onMain: 'onSuccess',
    container: 'successContainer',
    onContainer: 'onSuccessContainer',
  },
  warning: {
    main: 'warning',
    onMain: 'onWarning',
    container: 'warningContainer',
    onContainer: 'onWarningContainer',
  },
  error: { main: 'error', onMain: 'onError', container: 'errorContainer', onContainer: 'onErrorContainer' },
  info: { main: 'info', onMain: 'onInfo', container: 'infoContainer', onContainer: 'onInfoContainer' },
  primary: {
    main: 'primary',
    onMain: 'onPrimary',
    container: 'primaryContainer',
    onContainer: 'onPrimaryContainer',
  },
  neutral: {
    main: 'onSurfaceVariant',
    onMain: 'surface',
    container: 'surfaceContainerHigh',
    onContainer: 'onSurface',
  },
};

/** Words as small as a chip's keep the colour of their tone where that can still be read. */
const CHIP_TONES: typeof TONES = {
  ...TONES,
  success: { ...TONES.success, onContainer: 'success' },
  warning: { ...TONES.warning, onContainer: 'warning' },
  info: { ...TONES.info, onContainer: 'info' },
  neutral: { ...TONES.neutral, container: 'surfaceContainerHighest', onContainer: 'onSurfaceVariant' },
};

type Colors = AppTheme['colors'];

/** The colours of a tone; one that we don't know looks like `unknown`. */
export function toneColors(colors: Colors, tone: StatusTone, unknown: StatusTone = 'neutral') {
  return colorsOf(colors, TONES[tone] ?? TONES[unknown]);
}

/** The colours of a chip in a tone; one that we don't know is shown in grey. */
export function chipColors(colors: Colors, tone: StatusTone) {
  return colorsOf(colors, CHIP_TONES[tone] ?? CHIP_TONES.neutral);
}

/** Container and content colour of a status on an icon tile; one that we don't know is shown in grey. */
export function statusColors(colors: Colors, status: Status | (string & {})) {
  const { container, main } = chipColors(colors, STATUSES.find((known) => known === status) ?? 'neutral');
  return { container, content: main };
}

function colorsOf(colors: Colors, { main, onMain, container, onContainer }: ToneColors) {
  return {
    main: colors[main],
    onMain: colors[onMain],
    container: colors[container],
    onContainer: colors[onContainer],
  };
}
