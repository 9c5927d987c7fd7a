/*
 * Lists the ways to send out a document and hands the chosen one to the caller as a PrintChoice;
 * it prints nothing itself. The branch's saved printers are fetched while the dialog is visible
 * and stand between the optional chat row and the fixed papers. Every row is built by the same
 * helper, which closes the dialog and then runs the row's action.
 */
import { CardList } from '@/components/display/CardList';
import type { IconName } from '@/components/display/icons';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOptionalQuery } from '@/data/useOptionalQuery';
import { fetchPrinterProfiles, usablePrinters } from '@/features/setup/printers/printerProfile';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import type { PrintChoice } from './printDocument';

/** The dialog is also dismissed before every choice. */
interface PrintSizeDialogProps extends DialogControl {
  onChoose: (choice: PrintChoice) => void;
  /** Offers to send the document by chat. */
  onWhatsApp?: () => void;
  /** What the full page is, for other documents than invoices. */
  pageHelp?: string;
  /**
   * Also the prefix of each row's test id, as in print-size-mm58.
   */
  testID?: string;
}

/**
 * One row of the list, whatever it leads to. The key ends up in the test id too, so it should
 * differ across all three groups of rows.
 */
interface Way {
  key: string;
  icon: IconName;
  title: string;
  description: string;
  take: () => void;
}

/** Asks on which paper a document is wanted, or whether it is to go by chat. */
export function PrintSizeDialog({
  visible,
  onDismiss,
  onChoose,
  onWhatsApp,
  pageHelp,
  returnFocusRef,
  testID = 'print-size',
}: PrintSizeDialogProps) {
  const t = useT();
  const { api, branch } = useAuth();
  // Without a branch the id is empty, which keeps the query below switched off.
  const branchId = branch?.branchId ?? '';
  const { status, data } = useOptionalQuery(() => fetchPrinterProfiles(api, branchId), [branchId], {
    enabled: visible && branchId !== '',
  });
  // While the printers load, or when they can't be had, the list is simply shorter: the fixed
  // papers can be chosen at once.
  const profiles = status === 'ready' ? usablePrinters(data ?? []) : [];

  const row = ({ key, icon, title, description, take }: Way) => (
    <ListRow
      key={key}
      leading={{ icon }}
      title={title}
      description={description}
      onPress={() => {
        // The caller may clear its state on dismissal, so its onChoose has to work with the values
        // of the render that made it.
        onDismiss();
        take();
      }}
      testID={`${testID}-${key}`}
    />
  );

  return (
    <AppDialog
      picker
      scroll
      visible={visible}
      title={t('printing.sizeTitle')}
      cancelLabel={t('common.actions.close')}
      onDismiss={onDismiss}
      returnFocusRef={returnFocusRef}
      testID={testID}
    >
      <CardList divided={false}>
        {onWhatsApp &&
          row({
            key: 'whatsapp',
            icon: 'whatsapp',
            title: t('printing.whatsApp'),
            description: t('printing.whatsAppHelp'),
            take: onWhatsApp,
          })}
        {profiles.map(({ id, name, kind, paper, isDefault }) => {
          const page = kind === 'PageDocument';
          return row({
            key: id,
            icon: page ? 'file-document-outline' : 'printer-outline',
            title: isDefault ? t('printing.size.savedDefault', { name }) : name,
            description: t('printing.size.saved', { width: paper?.widthMm ?? '?' }),
            // A page printer is passed on as a plain page without its id, since the system's print
            // screen takes it from there. A receipt printer gives its id, from which the server
            // lays out the text.
            take: () => onChoose(page ? { page } : { profileId: id }),
          });
        })}
        {PRINT_SIZES.map((size) =>
          row({
            key: size.key,
            icon: size.icon,
            title: t(`printing.size.${size.key}`),
            description: (size.page && pageHelp) || t(`printing.size.${size.key}Help`),
            // The key and icon go along but printing reads only the paper: mm80 asks the server
            // for width=48.
            take: () => onChoose(size),
          }),
        )}
      </CardList>
    </AppDialog>
  );
}

interface PrintSize extends PrintChoice {
  /**
   * Each key also picks two texts, such as printing.size.a4 and printing.size.a4Help, so a new
   * paper needs both.
   */
  key: 'mm58' | 'mm80' | 'a4';
  icon: IconName;
}

/** The papers that every document can be printed on. */
const PRINT_SIZES: readonly PrintSize[] = [
  { key: 'mm58', icon: 'receipt-text-outline', width: 32 },
  { key: 'mm80', icon: 'receipt-text-outline', width: 48 },
  { key: 'a4', icon: 'file-document-outline', page: true },
];
