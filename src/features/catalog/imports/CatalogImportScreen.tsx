import { useState } from 'react';

import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { ColumnField } from '@/devices/csv/ColumnField';
import { fileColumnName } from '@/devices/csv/columnMapping';
import { ImportActions } from '@/devices/csv/ImportActions';
import { ImportAnswer } from '@/devices/csv/ImportAnswer';
import { ImportFileCard } from '@/devices/csv/ImportFileCard';
import { sheetReader } from '@/devices/csv/pickTable';
import { useCheckThenImport } from '@/devices/csv/useCheckThenImport';
import { useCsvImport } from '@/devices/csv/useCsvImport';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchCatalogImports, sendCatalogImport } from './catalogImport';
import { EarlierImports } from './EarlierImports';
import {
  autoMap,
  COLUMN_LABELS,
  columnOf,
  IMPORT_COLUMNS,
  missingRequired,
  REQUIRED_COLUMNS,
  type ImportColumn,
} from './importColumns';
import { answerTitle, importCounts } from './importTexts';
import { buildImportCsv, readSupplierFile } from './supplierFile';

/** What the server reads at once. */
const LONGEST_CSV = 2_000_000;

const OPTIONAL_COLUMNS = IMPORT_COLUMNS.filter((column) => !REQUIRED_COLUMNS.includes(column));

/** Fills the catalogue from a supplier's product list. */
export function CatalogImportScreen() {
  const t = useT();
  const { can } = useAuth();
  return can('catalog.manage') ? (
    <CatalogImport />
  ) : (
    <LockedScreen title={t('catalog.import.lockedTitle')} body={t('catalog.import.lockedBody')} />
  );
}

function CatalogImport() {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const history = useScreenData(() => fetchCatalogImports(api));

  const { file, pickError, mapping, setColumn, built, choose } = useCsvImport({
    read: readSupplierFile,
    autoMap,
    build: buildImportCsv,
    readSheet: sheetReader(api),
    messages: { not_text: t('catalog.import.notText') },
  });
  const [source, setSource] = useState('');
  const [createManufacturers, setCreateManufacturers] = useState(false);
  const [fillBlanks, setFillBlanks] = useState(false);

  const csv = built?.csv ?? '';
  const sourceDescription = source.trim();
  const { answer, missing, error, running, check, runImport } = useCheckThenImport({
    file,
    request: { fileName: file?.name ?? '', csv, sourceDescription, createManufacturers, fillBlanks },
    findMissing() {
      const columns = missingRequired(mapping).map((column) => COLUMN_LABELS[column]);
      if (columns.length > 0) return message('catalog.import.chooseColumns', { columns: columns.join(', ') });
      if (!sourceDescription) return message('catalog.import.sayWhere');
      return csv.length > LONGEST_CSV ? message('catalog.import.tooLarge') : null;
    },
    send: (request, step) => sendCatalogImport(api, request, step),
  });
  const isReady = answer !== null && !answer.imported && answer.errors.length === 0 && answer.rowCount > 0;

  const importList = async () => {
    const done = await runImport();
    if (!done?.imported) return;
    show(
      done.productsFilled
        ? t('catalog.import.imported')
        : t('catalog.import.importedProducts', { count: done.productsCreated }),
    );
    void history.reload();
  };

  const columnField = (column: ImportColumn) => {
    const { required, fixed, derivable } = columnOf(column);
    return (
      <ColumnField
        key={column}
        column={column}
        label={COLUMN_LABELS[column]}
        required={required}
        headers={file?.headers ?? []}
        rows={file?.rows ?? []}
        value={mapping[column] ?? null}
        onChange={setColumn(column)}
        deriveLabel={
          derivable
            ? t(column === 'units_per_pack' ? 'catalog.import.deriveUnits' : 'catalog.import.deriveBaseUnit')
            : undefined
        }
        fixable={fixed !== undefined}
        values={fixed === 'typed' ? undefined : fixed}
        keyboardType={column === 'units_per_pack' ? 'number-pad' : 'default'}
      />
    );
  };

  return (
    <ScreenContainer
      testID="catalog-import-screen"
      maxWidth="form"
      footer={
        <ImportActions
          hasFile={file !== null}
          running={running}
          isReady={isReady}
          labels={{
            choose: t('catalog.import.choose'),
            check: t('catalog.import.check'),
            import:
              isReady && !fillBlanks
                ? t('catalog.import.importProducts', { count: answer.productsCreated })
                : t('catalog.import.import'),
          }}
          onChoose={() => void choose()}
          onCheck={() => void check()}
          onImport={() => void importList()}
        />
      }
    >
      <InfoNote>{t('catalog.import.note')}</InfoNote>
      <FormError message={pickError} testID="import-pick-error" />
      {file && built && (
        <>
          <ImportFileCard file={file} mapping={mapping} onChooseAgain={() => void choose()} />
          <SectionHeader title={t('catalog.import.required')} />
          <FormGrid>{REQUIRED_COLUMNS.map(columnField)}</FormGrid>
          <SectionHeader title={t('catalog.import.optional')} />
          <FormGrid>{OPTIONAL_COLUMNS.map(columnField)}</FormGrid>
          <SectionHeader title={t('catalog.import.about')} />
          <AppTextInput
            label={t('catalog.import.source')}
            helper={t('catalog.import.sourceHelper')}
            value={source}
            onChangeText={setSource}
            testID="import-source"
          />
          <SwitchRow
            label={t('catalog.import.createMakers')}
            description={t('catalog.import.createMakersHint')}
            value={createManufacturers}
            onValueChange={setCreateManufacturers}
            testID="import-create-makers"
          />
          <SwitchRow
            label={t('catalog.import.fillBlanks')}
            description={t('catalog.import.fillBlanksHint')}
            value={fillBlanks}
            onValueChange={setFillBlanks}
            testID="import-fill-blanks"
          />
          <FormError message={missing} testID="import-problem" />
          <FormError message={error?.message} testID="import-error" />
          <ImportAnswer
            answer={answer}
            title={answer ? answerTitle(answer) : ''}
            summary={answer ? importCounts(answer, fillBlanks) : ''}
            nothingSaved={t('catalog.import.nothingSaved')}
            lines={built.lines}
            columnName={fileColumnName(mapping, file.headers, COLUMN_LABELS)}
          />
          {answer?.imported && <InlineBanner tone="success" message={t('catalog.import.done')} />}
        </>
      )}
      <SectionHeader title={t('catalog.import.history')} />
      <EarlierImports query={history} />
    </ScreenContainer>
  );
}
