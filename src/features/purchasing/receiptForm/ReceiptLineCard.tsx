import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { ReceiptLineFields, type ReceiptLineProps } from './ReceiptLineFields';
import { lineValue } from './receiptTotals';

/** One batch of the bill: what came, how much of it, and for how much. */
export function ReceiptLineCard(props: ReceiptLineProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { line, position, isOnly, isFolded, problems, remove, fold } = props;
  const summary = useLineSummary(props);
  const atFault = Object.keys(problems).length;

  return (
    <AppCard
      title={line.product?.name ?? t('purchasing.receiptForm.line', { line: position })}
      subtitle={
        isFolded
          ? summary
          : line.product
            ? t('purchasing.receiptForm.line', { line: position })
            : t('purchasing.receiptForm.productFirst')
      }
      right={
        !isOnly && (
          <AppIconButton
            icon="trash-can-outline"
            accessibilityLabel={t('purchasing.receiptForm.removeLine', { line: position })}
            onPress={remove}
            testID={`rline-${position - 1}-remove`}
          />
        )
      }
      actions={
        <AppButton
          variant="text"
          size="sm"
          title={t(isFolded ? 'purchasing.receiptForm.edit' : 'purchasing.receiptForm.done')}
          accessibilityLabel={t(
            isFolded ? 'purchasing.receiptForm.editLine' : 'purchasing.receiptForm.doneLine',
            { line: position },
          )}
          onPress={() => fold(!isFolded)}
        />
      }
    >
      {!isFolded && <ReceiptLineFields {...props} />}
      {isFolded && atFault > 0 && (
        <Text variant="bodyMedium" style={{ color: colors.error }}>
          {t('purchasing.receiptForm.fieldsToFix', { count: atFault })}
        </Text>
      )}
    </AppCard>
  );
}

/** What a folded line says of itself. */
function useLineSummary({ line, position }: Pick<ReceiptLineProps, 'line' | 'position'>): string {
  const t = useT();
  const { quantity, free } = line;
  const batch = line.batchNumber.trim();
  const value = lineValue(line);
  const parts = [
    batch && t('purchasing.receiptForm.batchSummary', { batch }),
    quantity && (free ? t('purchasing.receiptForm.quantityFree', { quantity, free }) : quantity),
    value !== null && `≈ ${formatInr(value)}`,
  ];
  return parts.filter(Boolean).join(' · ') || t('purchasing.receiptForm.line', { line: position });
}
