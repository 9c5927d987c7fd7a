import type { StyleProp, ViewStyle } from 'react-native';

import { StatusChip } from '@/components/display/StatusChip';
import { useT } from '@/i18n/useLanguage';

import { invoiceStatus } from './invoiceStatus';

interface InvoiceStatusChipProps {
  status: string;
  creditAmount?: number;
  size?: 'sm' | 'md';
  /** Leaves the icon out, where every bit of width counts. */
  short?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Paid, partly on credit, or cancelled. */
export function InvoiceStatusChip({ status, creditAmount, size, short, style }: InvoiceStatusChipProps) {
  const t = useT();
  return (
    <StatusChip
      {...invoiceStatus(t, status, creditAmount)}
      {...(short && { icon: undefined })}
      size={size}
      style={style}
    />
  );
}
