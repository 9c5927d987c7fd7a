import type { StyleProp, ViewStyle } from 'react-native';

import { useLanguage } from '@/i18n/useLanguage';

import { StatusChip } from './StatusChip';
import { statusOf, type StatusTable } from './statusTexts';

interface TableChipProps {
  table: StatusTable;
  value: string | null | undefined;
  /** The shorter label, where the table has one. */
  short?: boolean;
  size?: 'sm' | 'md';
  /** A dot in place of the icon. */
  dot?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** The status of a record, as its table shows it. */
export function TableChip({ table, value, short = false, size = 'sm', ...chip }: TableChipProps) {
  // The labels follow the language by themselves, but somebody has to draw them again.
  useLanguage();
  const { label, shortLabel, tone, icon, variant } = statusOf(table, value);
  return (
    <StatusChip
      label={(short && shortLabel) || label}
      tone={tone}
      icon={icon}
      variant={variant}
      size={size}
      {...chip}
    />
  );
}
