/*
 * Lists the lines of a checked invoice, each with the product and pack that it was matched to. The
 * rows show the line numbers of the user's own file, although the answer counts the lines of the
 * CSV that was sent.
 */
import { CardList } from '@/components/display/CardList';
import { ListRow } from '@/components/lists/ListRow';
import type { BuiltCsv } from '@/devices/imports/columnMapping';
import { formatExpiry } from '@/format/expiry';
import { formatInr } from '@/format/money';
import { useT } from '@/i18n/useLanguage';

import type { ReceiptImportLine } from './supplierInvoice';

interface MatchedLinesProps {
  lines: readonly ReceiptImportLine[];
  /** The lines of the user's file, by those that were sent. */
  fileLines: BuiltCsv['lines'];
}

/** The items of an invoice with the products that were found for them. */
export function MatchedLines({ lines, fileLines }: MatchedLinesProps) {
  const t = useT();
  return (
    <CardList testID="invoice-import-lines">
      {lines.map((item, index) => {
        // The line number of the CSV that was sent serves as the key and finds the line in the
        // user's file. If the lookup has no entry, the number is shown as it is.
        const { line, matchedBy, freeQuantity: free } = item;
        const values = {
          batch: item.batchNumber,
          expiry: formatExpiry(item.expiryDate),
          quantity: item.quantity,
          rate: formatInr(item.ratePerPack, { symbol: false }),
        };
        // Anything other than a barcode match is worded as a match by name, so a further kind of
        // match would need its own text and icon here.
        const isScanned = matchedBy === 'barcode';
        return (
          <ListRow
            key={line}
            title={`${item.productName} · ${item.packName}`}
            description={
              free
                ? t('purchasing.import.lineFree', { ...values, free })
                : t('purchasing.import.line', values)
            }
            meta={t('purchasing.import.lineMeta', {
              line: fileLines[line] ?? line,
              matchedBy: t(`purchasing.import.matchedBy.${isScanned ? 'barcode' : 'name'}`),
              gst: item.ratePercent,
            })}
            leading={{ icon: isScanned ? 'barcode' : 'text-search', tone: 'slate' }}
            testID={`invoice-import-line-${index}`}
          />
        );
      })}
    </CardList>
  );
}
