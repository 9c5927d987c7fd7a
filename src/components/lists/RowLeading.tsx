import { StyleSheet } from 'react-native';

import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { Avatar } from '../display/Avatar';
import { IconBadge } from '../display/IconBadge';
import { SilentIcon } from '../display/SilentIcon';
import type { Status } from '../display/statusTone';

/** What stands at the beginning of a row: an avatar, a badge in a tone or status, or a plain icon. */
export interface Leading {
  /** A name, whose initials are shown. */
  avatar?: string;
  icon?: string;
  tone?: ToneName;
  status?: Status | (string & {});
  /** Colours a plain icon. */
  checked?: boolean;
}

const SIDE = 40;

export function RowLeading({
  avatar,
  icon,
  tone,
  status,
  checked,
  disabled,
}: Leading & { disabled: boolean }) {
  const { colors } = useAppTheme();
  if (avatar !== undefined) return <Avatar name={avatar} size={SIDE} />;
  if (!icon) return null;
  if (tone || status) return <IconBadge icon={icon} tone={tone} status={status} size={SIDE} />;
  const color = checked ? colors.primary : colors.onSurfaceVariant;
  return <SilentIcon icon={icon} color={disabled ? colors.onSurfaceDisabled : color} style={styles.cell} />;
}

const styles = StyleSheet.create({
  cell: { width: SIDE, alignItems: 'center' },
});
