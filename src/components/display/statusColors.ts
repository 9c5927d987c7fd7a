import type { AppTheme } from '@/theme/theme';

import type { Status } from './statusTone';

/** Container and content colour of a status on an icon tile; one that we don't know is shown in grey. */
export function statusColors(colors: AppTheme['colors'], status: Status | (string & {})) {
  return isStatus(status)
    ? { container: colors[`${status}Container`], content: colors[status] }
    : { container: colors.surfaceContainerHighest, content: colors.onSurfaceVariant };
}

function isStatus(status: string): status is Status {
  return ['success', 'warning', 'error', 'info'].includes(status);
}
