/*
 * Draws a small product import from the shared CSV parts: a chosen file gives headers and rows,
 * its columns are mapped to four targets, and a CSV is built from both. The hook holds the file,
 * the mapping and the result, and the column fields change the mapping through it. Until a file
 * and a built CSV exist, only the button and the pick error can show.
 */
import { AppButton } from '@/components/buttons/AppButton';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { buildCsv } from '@/devices/csv/buildCsv';
import { ColumnField } from '@/devices/csv/ColumnField';
import { autoMapColumns, fileColumnName } from '@/devices/csv/columnMapping';
import { readTable } from '@/devices/csv/csvTable';
import { ImportFileCard } from '@/devices/csv/ImportFileCard';
import { ImportProblems } from '@/devices/csv/ImportProblems';
import { sheetReader } from '@/devices/csv/pickTable';
import { useCsvImport } from '@/devices/csv/useCsvImport';
import { useAuth } from '@/session/useAuth';

/**
 * The same list goes to the automatic mapping and to the CSV builder, so both work on the same
 * columns in the same order.
 */
const COLUMNS = ['name', 'hsn', 'schedule', 'units'];
const LABELS = { name: 'Product', hsn: 'HSN', schedule: 'Schedule', units: 'Units' };

/** An import as screens put it together. */
export function ProductImport({ withSheets = false }: { withSheets?: boolean }) {
  const { api } = useAuth();
  const { file, pickError, mapping, setColumn, built, choose } = useCsvImport({
    read: (text) => readTable(text, 'The file needs a header and a row.'),
    autoMap: (headers) => autoMapColumns(headers, COLUMNS, { name: ['item'] }),
    build: ({ rows }, columns) => buildCsv(rows, COLUMNS, columns),
    readSheet: withSheets ? sheetReader(api) : undefined,
  });
  // `setColumn(column)` runs during drawing and hands back the change handler for that column.
  const field = (column: keyof typeof LABELS) => ({
    column,
    label: LABELS[column],
    headers: file?.headers ?? [],
    rows: file?.rows ?? [],
    value: mapping[column] ?? null,
    onChange: setColumn(column),
  });
  return (
    <>
      <AppButton title="Choose file" onPress={choose} />
      <FormError message={pickError} />
      {file && built && (
        <>
          <ImportFileCard file={file} mapping={mapping} onChooseAgain={choose} />
          <ColumnField {...field('name')} required />
          <ColumnField {...field('hsn')} required fixable keyboardType="number-pad" />
          <ColumnField {...field('schedule')} required fixable values={['H', 'H1']} />
          <ColumnField {...field('units')} deriveLabel="Work out from the pack" />
          <Text testID="sent">{built.csv.slice(0, 500)}</Text>
          <ImportProblems
            items={[
              { line: 3, column: 'name', message: 'No such product.' },
              { line: 99, column: 'units', message: 'Too many.' },
              { line: 0, message: 'Nothing was saved.' },
            ]}
            lines={built.lines}
            columnName={fileColumnName(mapping, file.headers, LABELS)}
          />
        </>
      )}
    </>
  );
}
