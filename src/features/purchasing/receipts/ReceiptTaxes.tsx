/*
 * Shows how a bill splits into taxable value and GST, in a section that starts closed. One list of
 * segments feeds both the bar and its legend, so the two agree in order, colours and amounts. The
 * closed section still tells the two sums in its subtitle.
 */
import { useState } from 'react';

import { ChartLegend } from '@/charts/ChartLegend';
import type { ChartSegment } from '@/charts/shares/series';
import { StackedBar } from '@/charts/StackedBar';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { formatInr, sumOfRupees } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import type { GoodsReceipt } from './goodsReceipt';

/** What of the bill is GST. */
export function ReceiptTaxes({ receipt }: { receipt: GoodsReceipt }) {
  const t = useT();
  const [isOpen, setIsOpen] = useState(false);
  const { taxableTotal, cgstTotal, sgstTotal, igstTotal, cessTotal, supplierInvoiceTotal } = receipt;
  // All four taxes are added, whatever the supply type: CGST 9, SGST 9, IGST 0 and cess 2 give a
  // GST of 20.
  const amounts = {
    taxable: formatInr(taxableTotal),
    gst: formatInr(sumOfRupees([cgstTotal, sgstTotal, igstTotal, cessTotal])),
  };
  // A supply within one state splits its GST into CGST and SGST; any other bears IGST alone.
  const ofStates: ChartSegment[] =
    receipt.supplyType === 'IntraState'
      ? [
          { key: 'cgst', label: 'CGST', value: cgstTotal, color: 'chart2' },
          { key: 'sgst', label: 'SGST', value: sgstTotal, color: 'chart3' },
        ]
      : [{ key: 'igst', label: 'IGST', value: igstTotal, color: 'chart2' }];
  // Cess gets a segment only above zero, so the legend has no empty entry for it.
  const segments: ChartSegment[] = [
    { key: 'taxable', label: t('purchasing.receipts.taxable'), value: taxableTotal, color: 'chart1' },
    ...ofStates,
    ...(cessTotal > 0
      ? [{ key: 'cess', label: 'Cess', value: cessTotal, color: 'chart4' } satisfies ChartSegment]
      : []),
  ];

  // `Boolean` matters in the conditions below: a bare 0 before `&&` would itself be rendered. A
  // rounding of 0 or none hides its row, while -0.4 shows it.
  return (
    <AppCard>
      <DisclosureSection
        title={t('purchasing.receipts.taxDetails')}
        subtitle={t('purchasing.receipts.taxSummary', amounts)}
        icon="percent-outline"
        expanded={isOpen}
        onToggle={setIsOpen}
        keepMounted={false}
        testID="receipt-tax"
      >
        <StackedBar
          segments={segments}
          valueType="inr"
          accessibilityLabel={t('purchasing.receipts.taxSpoken', amounts)}
        />
        <ChartLegend items={segments} format="inr" />
        {Boolean(receipt.roundOff) && (
          <AmountRow label={t('purchasing.receipts.roundOff')} amount={receipt.roundOff} />
        )}
        {Boolean(supplierInvoiceTotal) && (
          <AmountRow label={t('purchasing.receipts.invoiceTotal')} amount={supplierInvoiceTotal} />
        )}
      </DisclosureSection>
    </AppCard>
  );
}
