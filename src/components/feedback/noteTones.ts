import type { ColorName } from '@/theme/palette';
import type { AppTheme } from '@/theme/theme';

import { STATUS_ICONS } from '../display/icons';

/** What a notice or a toast is about. */
export type NoteTone = 'neutral' | 'info' | 'success' | 'warning' | 'error';

interface NoteLook {
  icon: string;
  background: ColorName;
  mark: ColorName;
  text: ColorName;
}

const LOOKS: Record<NoteTone, NoteLook> = {
  neutral: {
    icon: STATUS_ICONS.info,
    background: 'surfaceContainerHigh',
    mark: 'onSurfaceVariant',
    text: 'onSurface',
  },
  info: statusLook('info', 'onInfoContainer'),
  success: statusLook('success', 'onSuccessContainer'),
  warning: statusLook('warning', 'onWarningContainer'),
  error: statusLook('error', 'onErrorContainer'),
};

function statusLook(status: Exclude<NoteTone, 'neutral'>, text: ColorName): NoteLook {
  return { icon: STATUS_ICONS[status], background: `${status}Container`, mark: status, text };
}

/** Icon and colours of a notice that stands among a screen's content. */
export function noteLook({ colors }: AppTheme, tone: NoteTone) {
  const { icon, background, mark, text } = LOOKS[tone] ?? LOOKS.info;
  return { icon, background: colors[background], mark: colors[mark], text: colors[text] };
}
