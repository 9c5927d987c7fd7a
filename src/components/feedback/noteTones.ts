import type { AppTheme } from '@/theme/theme';

import { STATUS_ICONS } from '../display/icons';
import { toneColors, type StatusTone } from '../display/statusTone';

/** What a notice or a toast is about. */
export type NoteTone = Exclude<StatusTone, 'primary'>;

/** Icon and colours of a notice that stands among a screen's content. */
export function noteLook({ colors }: AppTheme, tone: NoteTone) {
  const icons: Partial<Record<NoteTone, string>> = STATUS_ICONS;
  const { main, container, onContainer } = toneColors(colors, tone, 'info');
  return { icon: icons[tone] ?? STATUS_ICONS.info, background: container, mark: main, text: onContainer };
}
