import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { LockedScreen } from '@/components/states/LockedScreen';
import { ColumnField } from '@/devices/csv/ColumnField';
import { fileColumnName, missingColumns } from '@/devices/csv/columnMapping';
import { ImportActions } from '@/devices/csv/ImportActions';
import { ImportAnswer } from '@/devices/csv/ImportAnswer';
import { ImportFileCard } from '@/devices/csv/ImportFileCard';
import { useCheckThenImport } from '@/devices/csv/useCheckThenImport';
import { useCsvImport } from '@/devices/csv/useCsvImport';
import { isIsoDate, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  autoMapHsn,
  buildRateSheet,
  HSN_COLUMN_LABELS,
  HSN_COLUMNS,
  HSN_REQUIRED,
  readRateSheet,
  sendRateSheet,
  type HsnColumn,
  type HsnImportResult,
} from './rateSheet';

/** What the server reads at once. */
const LONGEST_CSV = 1_000_000;

/** Fills the tax master from a rate sheet. */
export function HsnImportScreen({ navigation }: ScreenProps<'HsnImport'>) {
  const t = useT();
  const { canOrgWide } = useAuth();
  return canOrgWide('settings.manage') ? (
    <HsnImport onClose={() => navigation.goBack()} />
  ) : (
    <LockedScreen
      title={t('setup.hsnImport.lockedTitle')}
      body={t('setup.hsnImport.lockedBody')}
      testID="hsn-import-locked"
    />
  );
}

function HsnImport({ onClose }: { onClose: () => void }) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const today = todayIst(useNow());
  const { file, pickError, mapping, setColumn, built, choose } = useCsvImport({
    read: readRateSheet,
    autoMap: autoMapHsn,
    build: buildRateSheet,
  });
  const [source, setSource] = useState('');
  const [verifier, setVerifier] = useState('');
  const [verifiedOn, setVerifiedOn] = useState(today);

  const csv = built?.csv ?? '';
  const sourceDescription = source.trim();
  const verifiedBy = verifier.trim();
  const { answer, missing, error, running, check, runImport } = useCheckThenImport({
    file,
    request: { fileName: file?.name ?? '', csv, sourceDescription, verifiedBy, verifiedOn },
    findMissing() {
      const columns = missingColumns(mapping, HSN_REQUIRED).map(
        (column) => HSN_COLUMN_LABELS[column as HsnColumn],
      );
      if (columns.length > 0) {
        return message('setup.hsnImport.chooseColumns', { columns: columns.join(', ') });
      }
      if (!sourceDescription || !verifiedBy) return message('setup.hsnImport.needSource');
      if (!isIsoDate(verifiedOn) || verifiedOn > today) return message('setup.hsnImport.needDate');
      return csv.length > LONGEST_CSV ? message('setup.hsnImport.tooLarge') : null;
    },
    send: (request, step) => sendRateSheet(api, request, step),
  });
  const isReady =
    answer !== null && !answer.imported && answer.errors.length === 0 && answer.rulesCreated > 0;

  const importRates = async () => {
    const done = await runImport();
    if (!done?.imported) return;
    const { rulesCreated: count } = done;
    show(count > 0 ? t('setup.hsnImport.importedRates', { count }) : t('setup.hsnImport.nothingNewSnack'), {
      tone: 'success',
    });
  };

  function titleOf({ errors, imported, rulesCreated }: HsnImportResult): string {
    if (errors.length > 0) return t('setup.hsnImport.problems', { count: errors.length });
    if (imported) return t('setup.hsnImport.imported');
    return t(rulesCreated > 0 ? 'setup.hsnImport.ready' : 'setup.hsnImport.nothingNew');
  }

  function summaryOf({ rowCount, hsnCodesCreated, rulesCreated, rowsUnchanged }: HsnImportResult): string {
    return [
      t('setup.hsnImport.rows', { count: rowCount }),
      t('setup.hsnImport.newCodes', { count: hsnCodesCreated }),
      t('setup.hsnImport.newRates', { count: rulesCreated }),
      t('setup.hsnImport.unchanged', { count: rowsUnchanged }),
    ].join(' · ');
  }

  return (
    <ScreenContainer
      testID="hsn-import-screen"
      maxWidth="form"
      footer={
        <ImportActions
          hasFile={file !== null}
          running={running}
          isReady={isReady}
          labels={{
            choose: t('setup.hsnImport.choose'),
            check: t('setup.hsnImport.check'),
            import: isReady
              ? t('setup.hsnImport.importRates', { count: answer.rulesCreated })
              : t('setup.hsnImport.import'),
          }}
          onChoose={() => void choose()}
          onCheck={() => void check()}
          onImport={() => void importRates()}
        />
      }
    >
      <InfoNote testID="hsn-import-note">{t('setup.hsnImport.note')}</InfoNote>
      <FormError message={pickError} testID="import-pick-error" />
      {file && built && (
        <>
          <ImportFileCard file={file} mapping={mapping} onChooseAgain={() => void choose()} />
          <SectionHeader title={t('setup.hsnImport.columnsTitle')} />
          <FormGrid>
            {HSN_COLUMNS.map((column) => (
              <ColumnField
                key={column}
                column={column}
                label={HSN_COLUMN_LABELS[column]}
                required={HSN_REQUIRED.includes(column)}
                headers={file.headers}
                rows={file.rows}
                value={mapping[column] ?? null}
                onChange={setColumn(column)}
              />
            ))}
          </FormGrid>
          <SectionHeader title={t('setup.hsnImport.aboutTitle')} />
          <AppTextInput
            label={t('setup.hsnImport.source')}
            helper={t('setup.hsnImport.sourceHint')}
            value={source}
            onChangeText={setSource}
            testID="hsn-import-source"
          />
          <AppTextInput
            label={t('setup.hsnImport.verifiedBy')}
            helper={t('setup.hsnImport.verifiedByHint')}
            value={verifier}
            onChangeText={setVerifier}
            testID="hsn-import-verified-by"
          />
          <DateField
            label={t('setup.hsnImport.verifiedOn')}
            value={verifiedOn}
            onChangeText={setVerifiedOn}
            keyboardType="numbers-and-punctuation"
            testID="hsn-import-verified-on"
          />
          <FormError message={missing} testID="import-problem" />
          <FormError message={error?.message} testID="import-error" />
          <ImportAnswer
            answer={answer}
            title={answer ? titleOf(answer) : ''}
            summary={answer ? summaryOf(answer) : ''}
            nothingSaved={t('setup.hsnImport.nothingSaved')}
            lines={built.lines}
            columnName={fileColumnName(mapping, file.headers, HSN_COLUMN_LABELS)}
          />
          {answer?.imported && (
            <AppButton
              variant="tonal"
              icon="percent-outline"
              title={t('setup.hsnImport.back')}
              onPress={onClose}
              testID="hsn-import-done"
            />
          )}
        </>
      )}
    </ScreenContainer>
  );
}
