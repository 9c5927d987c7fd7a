/*
 * Shows a credit note with its returned goods and how the money went back, and lets the user print
 * it. The page works as a screen of its own or beside a list. The screen reads its parameters from
 * the route and passes them to `SalesReturnDetail`, which loads the note by id and hands it to the
 * three parts below. Those parts don't load the note again; only `Head` has state, for printing.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { RecordName } from '@/components/display/Heading';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { SuccessMark } from '@/components/display/SuccessMark';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { BillingPath } from '@/components/motion/BillingPath';
import { DataScreen } from '@/components/states/DataScreen';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { printCreditNote, type PrintChoice } from '@/devices/printing/printDocument';
import { PrintSizeDialog } from '@/devices/printing/PrintSizeDialog';
import { formatBusinessDate } from '@/format/dates';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import { openScreen } from '@/navigation/openScreen';
import type { RecordNavigation, ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchCreditNote, type CreditNote } from './creditNote';
import { PaymentLine } from '../invoices/InvoiceCards';
import { paymentText } from '../invoices/invoiceTexts';
import { countOfUnits } from '../returns/returnTexts';
import { returnReasonLabel } from '../returns/salesReturn';

interface SalesReturnDetailProps {
  id: string;
  navigation: RecordNavigation;
  /** The goods have just been taken back. */
  justSaved?: boolean;
  /** Whether the page stands beside its list, under the list's title. */
  embedded?: boolean;
}

/**
 * `navigation` comes after the spread, so the screen's own object wins over a route parameter of
 * that name.
 */
export function SalesReturnDetailScreen({ navigation, route }: ScreenProps<'SalesReturnDetail'>) {
  return (
    <BillingPath>
      <SalesReturnDetail {...route.params} navigation={navigation} />
    </BillingPath>
  );
}

/** One credit note: what came back, and how the money went back. */
export function SalesReturnDetail({
  id,
  navigation,
  justSaved = false,
  embedded = false,
}: SalesReturnDetailProps) {
  const t = useT();
  const { api } = useAuth();
  // The id is a dependency because beside a list the same page can be given another note.
  const note = useScreenData(() => fetchCreditNote(api, id), [id]);
  // Beside the list the header belongs to the list, so the title is left alone and `Head` shows
  // the number in the card instead. Until the note has loaded the number is undefined.
  useHeaderTitle(navigation, note.data?.number, !embedded);

  return (
    <DataScreen
      testID="credit-note"
      query={note}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        !embedded && (
          <StickyActionBar>
            <AppButton
              variant="secondary"
              title={t('invoices.returns.allCreditNotes')}
              onPress={() => navigation.navigate('SalesReturns')}
              testID="credit-note-all"
            />
            <AppButton
              title={t('invoices.returns.backToBilling')}
              onPress={() => openScreen('Sections', { screen: 'Billing' }, { pop: true })}
              testID="credit-note-billing"
            />
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <Head note={loaded} withNumber={embedded} justSaved={justSaved} navigation={navigation} />
          <ReturnedItems lines={loaded.lines} />
          <MoneyBack note={loaded} />
        </>
      )}
    </DataScreen>
  );
}

interface HeadProps {
  note: CreditNote;
  /** Whether to show the number of the credit note, where the screen's title doesn't say it. */
  withNumber: boolean;
  justSaved: boolean;
  navigation: RecordNavigation;
}

/**
 * Printing takes two steps: the button only opens the size dialog, and the choice made there
 * starts the print. The invoice is a button only if the note has an invoice id to open; otherwise
 * the same words stand in a plain chip.
 */
function Head({ note, withNumber, justSaved, navigation }: HeadProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { run, busy, error } = useAction();
  const [asksForSize, setAsksForSize] = useState(false);
  const { id, number, invoiceId, refund, creditedToAccount, notes } = note;
  // Both amounts go to whichever heading is chosen; the one that mentions the account is used only
  // when something above 0 was credited.
  const amounts = { amount: formatInr(refund), account: formatInr(creditedToAccount) };
  const invoice = t('invoices.returns.invoice', { number: note.invoiceNumber });

  // Running through `useAction` ties the print to the button's loading sign and to the error line
  // in the card.
  const print = (choice: PrintChoice) =>
    run(async () => {
      // Only the outcome 'printed' is confirmed with a message; any other outcome that isn't an
      // error passes without one.
      const outcome = await printCreditNote(api, id, choice, number);
      if (outcome === 'printed') show(t('printing.printed'), { tone: 'success' });
    });

  return (
    <AppCard>
      {withNumber && <RecordName>{number}</RecordName>}
      <View style={styles.head}>
        <SuccessMark visible={justSaved} label={t('invoices.returns.savedMark')} style={styles.mark} />
        <View style={styles.filling}>
          <Text variant="labelLarge" style={{ color: colors.onSurfaceVariant }}>
            {t('invoices.returns.overline', { date: formatBusinessDate(note.returnDate) })}
          </Text>
          <Text role="heading" variant="headlineSmall">
            {t(
              creditedToAccount > 0 ? 'invoices.returns.givenBackAccount' : 'invoices.returns.givenBack',
              amounts,
            )}
          </Text>
        </View>
      </View>
      <StatusChip icon="keyboard-return" label={returnReasonLabel(t, note.reason)} />
      {notes && <Text variant="bodyLarge">{notes}</Text>}
      <ButtonsRow>
        <AppButton
          variant="tonal"
          icon="printer-outline"
          title={t('invoices.returns.print')}
          loading={busy}
          onPress={() => setAsksForSize(true)}
          testID="credit-note-print"
        />
        {invoiceId ? (
          <AppButton
            variant="secondary"
            icon="receipt-text-outline"
            title={invoice}
            onPress={() => navigation.navigate('InvoiceDetail', { id: invoiceId })}
            testID="credit-note-invoice"
          />
        ) : (
          <StatusChip label={invoice} />
        )}
      </ButtonsRow>
      <FormError message={formMessage(error)} />
      <PrintSizeDialog
        visible={asksForSize}
        onDismiss={() => setAsksForSize(false)}
        onChoose={(choice) => void print(choice)}
        pageHelp={t('printing.size.a4CreditHelp')}
        testID="sales-return-print-size"
      />
    </AppCard>
  );
}

/**
 * Without lines the whole group is left out, so no heading with a count of 0 appears. The count is
 * of lines and not of units: one line of 12 units counts as 1. The line number is the key, so it
 * has to be unique within the note.
 */
function ReturnedItems({ lines }: Pick<CreditNote, 'lines'>) {
  const t = useT();
  if (lines.length === 0) return null;
  return (
    <ListGroup title={t('invoices.returns.items', { count: lines.length })}>
      {lines.map(({ lineNumber, productName, units, batchNumber: batch, net, restock }) => (
        <ListRow
          key={lineNumber}
          title={productName}
          description={t('invoices.returns.lineDesc', { units: countOfUnits(units), batch })}
          trailing={
            <>
              <MoneyText size="title" amount={net} />
              <StatusChip
                size="sm"
                tone={restock ? 'success' : 'warning'}
                label={t(restock ? 'invoices.returns.backOnShelf' : 'invoices.returns.writtenOff')}
              />
            </>
          }
        />
      ))}
    </ListGroup>
  );
}

/**
 * Lists each refund payment, then a sentence for what went to the account. With 300 paid back and
 * 200 credited, both appear. With one payment of 500 and nothing credited, only the payment does.
 */
function MoneyBack({ note: { refunds, creditedToAccount, refund } }: { note: CreditNote }) {
  const t = useT();
  // With no payments and a credited amount of 0, the sentence still appears, and the full refund
  // stands in for the 0.
  const amount = formatInr(creditedToAccount || refund);
  return (
    <AppCard title={t('invoices.returns.moneyBack')}>
      {refunds.map((paid, index) => (
        <PaymentLine key={index} kind={paid.kind} text={paymentText(paid)} />
      ))}
      {(creditedToAccount > 0 || refunds.length === 0) && (
        <Text variant="bodyLarge">{t('invoices.returns.credited', { amount })}</Text>
      )}
    </AppCard>
  );
}

/**
 * `filling` takes the width that the mark leaves, so that long headings wrap inside the row. With
 * 'auto' the mark follows the row's own centring.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg },
  mark: { alignSelf: 'auto' },
  filling: { flex: 1 },
});
