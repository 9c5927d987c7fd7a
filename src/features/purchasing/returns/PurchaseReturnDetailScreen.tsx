/*
 * Shows one debit note, loaded by the id in the route, as a column of cards above a bar for
 * sharing and printing. The screen component owns what changes: the loaded note, the state of a
 * print run and whether the paper size is being asked for. The cards draw from the loaded note,
 * and a tap on the receipt comes back through a callback. Printing takes two steps: the button
 * opens the size dialog, the chosen size starts the run, and an error of that run goes to the head
 * card.
 */
import { Fragment, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { AmountRow } from '@/components/display/AmountRow';
import { IconBadge } from '@/components/display/IconBadge';
import { MoneyText } from '@/components/display/MoneyText';
import { StatusChip } from '@/components/display/StatusChip';
import { Text, Words } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { DisclosureSection } from '@/components/lists/DisclosureSection';
import { RowDivider } from '@/components/lists/RowDivider';
import { DataScreen } from '@/components/states/DataScreen';
import { useAction } from '@/data/useAction';
import { useScreenData } from '@/data/useScreenData';
import { printDebitNote, type PrintChoice } from '@/devices/printing/printDocument';
import { PrintSizeDialog } from '@/devices/printing/PrintSizeDialog';
import { shareWithApps } from '@/devices/sharing/shareWithApps';
import { formatBusinessDate } from '@/format/dates';
import { unbroken } from '@/format/lineBreaks';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { fetchReturn, reasonLook, type PurchaseReturn } from './purchaseReturn';
import { debitNoteText, reasonLabel, returnedText } from './returnTexts';

/** One debit note: what went back, and what that takes off the supplier's account. */
export function PurchaseReturnDetailScreen({ navigation, route }: ScreenProps<'PurchaseReturnDetail'>) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { id } = route.params;
  // The id is the dependency, so another id in the route means another load.
  const note = useScreenData(() => fetchReturn(api, id), [id]);
  const printing = useAction();
  const [asksForSize, setAsksForSize] = useState(false);
  // Read here as well as in the render function below, since the footer and the print run lie
  // outside that function. Until the note is there, the footer with its two buttons stays away.
  const { data } = note;

  // Runs inside useAction, whose busy flag drives the print button and whose error the head card
  // shows, so nothing is caught here.
  const print = (choice: PrintChoice) =>
    printing.run(async () => {
      const outcome = await printDebitNote(api, id, choice, data?.number ?? '');
      // An outcome other than 'printed' ends without a message.
      if (outcome === 'printed') show(t('printing.printed'), { tone: 'success' });
    });

  return (
    <DataScreen
      testID="return-detail-screen"
      query={note}
      skeleton="detail"
      refreshable
      maxWidth="list"
      footer={
        data && (
          <StickyActionBar>
            <AppButton
              variant="secondary"
              icon="share-variant-outline"
              title={t('purchasing.returns.shareDebitNote')}
              onPress={() => shareWithApps(debitNoteText(data), 'Debit note')}
              testID="return-share"
            />
            <AppButton
              icon="printer-outline"
              title={t('purchasing.returns.printDebitNote')}
              loading={printing.busy}
              onPress={() => setAsksForSize(true)}
              testID="return-print"
            />
          </StickyActionBar>
        )
      }
    >
      {(loaded) => (
        <>
          <Head note={loaded} printError={printing.error} />
          <ItsReceipt
            note={loaded}
            onOpen={(receiptId) => navigation.navigate('ReceiptDetail', { id: receiptId })}
          />
          <Taxes note={loaded} />
          <ReturnedGoods lines={loaded.lines} />
          <PrintSizeDialog
            visible={asksForSize}
            onDismiss={() => setAsksForSize(false)}
            onChoose={(choice) => void print(choice)}
            pageHelp={t('printing.size.a4DebitHelp')}
            testID="return-print-size"
          />
        </>
      )}
    </DataScreen>
  );
}

interface NoteProps {
  note: PurchaseReturn;
}

/**
 * The reason is drawn twice, as the badge and as the first chip, both with the same look, while
 * its wording comes from reasonLabel. The print error has its place at the end of this card, below
 * the notes.
 */
function Head({ note, printError }: NoteProps & { printError: Error | null }) {
  const t = useT();
  const { colors } = useAppTheme();
  // A reason that isn't in the table gets the look of 'Other', so there is an icon and a status
  // for whatever the server sends.
  const look = reasonLook(note.reason);
  return (
    <AppCard
      title={note.supplierName}
      subtitle={t('purchasing.returns.returnedOn', { date: formatBusinessDate(note.returnedOn) })}
      right={<IconBadge {...look} size={40} />}
    >
      <View style={styles.chips}>
        <StatusChip tone={look.status} icon={look.icon} label={reasonLabel(note.reason)} />
        <StatusChip icon="pound" label={note.number} />
      </View>
      <View>
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('purchasing.returns.creditFromSupplier')}
        </Text>
        <MoneyText fit symbolScale size="headline" tone="success" amount={note.total} testID="return-total" />
        <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
          {t('purchasing.returns.takenOff')}
        </Text>
      </View>
      {note.notes && <Text variant="bodyLarge">{note.notes}</Text>}
      <FormError message={formMessage(printError)} />
    </AppCard>
  );
}

/** The receipt with which the goods had come. */
function ItsReceipt({ note, onOpen }: NoteProps & { onOpen: (receiptId: string) => void }) {
  const t = useT();
  const { receiptId, receiptNumber: number, supplierInvoiceNumber } = note;
  // Stays empty when the supplier's invoice number is missing; filter(Boolean) then drops it from
  // the texts below.
  const invoice =
    supplierInvoiceNumber && t('purchasing.returns.invoice', { number: unbroken(supplierInvoiceNumber) });
  // Without the id there is no receipt to open, so a plain note takes the place of the card that
  // can be pressed.
  if (!receiptId) {
    // Joins what is known: two parts get ' · ' between them, one part stands alone, and with
    // neither the join gives '', which makes way for the general text.
    const from = [number && t('purchasing.returns.from', { number }), invoice].filter(Boolean).join(' · ');
    return (
      <InfoNote tone="neutral" icon="truck-delivery-outline">
        {from || t('purchasing.returns.fromPosted')}
      </InfoNote>
    );
  }
  // The spoken label leaves the invoice out. A missing receipt number is filled in as an empty
  // text, and trim takes off a space that this leaves at either end.
  return (
    <AppCard
      icon="truck-delivery-outline"
      iconTone="indigo"
      title={t('purchasing.returns.goodsReceipt')}
      subtitle={[number, invoice].filter(Boolean).join(' · ')}
      accessibilityLabel={t('purchasing.returns.receiptSpoken', { number: number ?? '' }).trim()}
      onPress={() => onOpen(receiptId)}
      testID="return-receipt"
    />
  );
}

/**
 * The tax split of the note, folded up at first. The amounts are shown as they were loaded: the
 * last row is note.total and isn't added up from the rows above it.
 */
function Taxes({ note }: NoteProps) {
  const t = useT();
  const [isOpen, setIsOpen] = useState(false);
  const { taxableTotal, supplyType, cessTotal } = note;
  // Comes after the hooks, which must run in the same order on each render. The test is for a
  // number and not for truth, so a taxable total of 0 still shows the card, while a missing one
  // hides it.
  if (typeof taxableTotal !== 'number') return null;
  // InterState shows IGST alone; any other supply type shows CGST and SGST, with 0 for a missing
  // amount. Cess appears above 0, but the rounding appears whenever it isn't zero, so a negative
  // one shows too. Boolean keeps a bare 0 from becoming a child here, as React Native takes no
  // text outside a Text.
  return (
    <AppCard>
      <DisclosureSection
        title={t('purchasing.returns.taxDetails')}
        subtitle={t('purchasing.returns.beforeGst', { amount: formatInr(taxableTotal) })}
        icon="percent-outline"
        iconTone="blue"
        expanded={isOpen}
        onToggle={setIsOpen}
      >
        <AmountRow label={t('purchasing.returns.taxable')} amount={taxableTotal} />
        {supplyType === 'InterState' ? (
          <AmountRow label="IGST" amount={note.igstTotal ?? 0} />
        ) : (
          <>
            <AmountRow label="CGST" amount={note.cgstTotal ?? 0} />
            <AmountRow label="SGST" amount={note.sgstTotal ?? 0} />
          </>
        )}
        {cessTotal > 0 && <AmountRow label="Cess" amount={cessTotal} />}
        {Boolean(note.roundOff) && (
          <AmountRow label={t('purchasing.receipts.roundOff')} amount={note.roundOff} />
        )}
        <AmountRow strong label={t('purchasing.returns.creditLabel')} amount={note.total} />
      </DisclosureSection>
    </AppCard>
  );
}

/**
 * The default covers a note without lines, which then gives no card, just like an empty list.
 */
function ReturnedGoods({ lines = [] }: Partial<Pick<PurchaseReturn, 'lines'>>) {
  const t = useT();
  const { colors } = useAppTheme();
  if (lines.length === 0) return null;
  // The index is the key when a line has no number. A divider belongs to the line below it, so
  // none comes before the first line or after the last.
  return (
    <AppCard
      icon="format-list-bulleted"
      iconTone="rose"
      title={t('purchasing.returns.lines')}
      subtitle={t('purchasing.returns.sentBack', { count: lines.length })}
    >
      {lines.map((line, index) => (
        <Fragment key={line.lineNumber ?? index}>
          {index > 0 && <RowDivider inset={0} />}
          <View style={styles.line}>
            <Words>
              <Text variant="titleMedium">{line.productName}</Text>
              <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                {returnedText(t, line)}
              </Text>
            </Words>
            <MoneyText size="title" amount={line.total} style={styles.amount} />
          </View>
        </Fragment>
      ))}
    </AppCard>
  );
}

/**
 * Lines wrap, and the automatic left margin of the amount takes up the free space. So the amount
 * stays at the right edge, even when a long name pushes it onto a row of its own.
 */
const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', columnGap: spacing.md },
  amount: { marginLeft: 'auto' },
});
