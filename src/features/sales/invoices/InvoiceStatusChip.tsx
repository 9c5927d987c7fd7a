import type { StyleProp, ViewStyle } from 'react-native';

import { StatusChip, type StatusMeta } from '@/components/display/StatusChip';
import type { Rupees } from '@/format/money';
import type { TextKey, Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

interface InvoiceStatusChipProps {
  status: string;
  creditAmount?: Rupees;
  size?: 'sm' | 'md';
  /** Leaves the icon out, where every bit of width counts. */
  short?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** The status of a bill: paid, partly on credit, or cancelled. */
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

const INVOICE_STATUS = {
  Posted: { label: 'invoices.status.paid', tone: 'success', variant: 'soft' },
  Credit: { label: 'invoices.status.partCredit', tone: 'info', variant: 'soft' },
  Cancelled: {
    label: 'invoices.status.cancelled',
    tone: 'neutral',
    variant: 'outline',
    icon: 'close-circle-outline',
  },
} as const satisfies Record<string, StatusMeta & { label: TextKey }>;

/** The label and look of a bill's status. A posted bill counts as paid unless part of it is on credit. */
export function invoiceStatus(t: Translate, status: string, creditAmount = 0): StatusMeta {
  const posted = creditAmount > 0 ? INVOICE_STATUS.Credit : INVOICE_STATUS.Posted;
  const meta = status === 'Cancelled' ? INVOICE_STATUS.Cancelled : posted;
  return { ...meta, label: t(meta.label) };
}
