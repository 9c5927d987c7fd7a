import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { LockedScreen } from '@/components/states/LockedScreen';
import { missingColumns } from '@/devices/imports/columnMapping';
import { groupProblems } from '@/devices/imports/importProblem';
import { ImportScreen } from '@/devices/imports/ImportScreen';
import { useCheckThenImport } from '@/devices/imports/useCheckThenImport';
import { useCsvImport } from '@/devices/imports/useCsvImport';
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
  LONGEST_CSV,
  readRateSheet,
  sendRateSheet,
  type HsnColumn,
  type HsnImportResult,
} from './rateSheet';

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
  const list = useCsvImport({
    read: readRateSheet,
    autoMap: autoMapHsn,
    build: buildRateSheet,
  });
  const [source, setSource] = useState('');
  const [verifier, setVerifier] = useState('');
  const [verifiedOn, setVerifiedOn] = useState(today);

  const { file, mapping, built } = list;
  const csv = built?.csv ?? '';
  const sourceDescription = source.trim();
  const verifiedBy = verifier.trim();
  const steps = useCheckThenImport({
    file,
    mapping,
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
  const { answer, runImport } = steps;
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
    if (errors.length > 0) return t('setup.hsnImport.problems', { count: groupProblems(errors).length });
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
    <ImportScreen
      testID="hsn-import-screen"
      list={list}
      steps={steps}
      takesAnswers
      isReady={isReady}
      onImport={() => void importRates()}
      columns={[
        {
          title: t('setup.hsnImport.columnsTitle'),
          fields: HSN_COLUMNS.map((column) => ({
            column,
            label: HSN_COLUMN_LABELS[column],
            required: HSN_REQUIRED.includes(column),
            // A sheet is often of one day, and says it only in its title.
            fixable: column !== 'hsn_code' && column !== 'description',
          })),
        },
      ]}
      texts={{
        note: t('setup.hsnImport.note'),
        choose: t('setup.hsnImport.choose'),
        check: t('setup.hsnImport.check'),
        import: isReady
          ? t('setup.hsnImport.importRates', { count: answer.rulesCreated })
          : t('setup.hsnImport.import'),
        title: answer ? titleOf(answer) : '',
        summary: answer ? summaryOf(answer) : '',
        nothingSaved: t('setup.hsnImport.nothingSaved'),
      }}
      next={
        answer?.imported && (
          <AppButton
            variant="tonal"
            icon="percent-outline"
            title={t('setup.hsnImport.back')}
            onPress={onClose}
            testID="hsn-import-done"
          />
        )
      }
    >
      <AppCard title={t('setup.hsnImport.aboutTitle')}>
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
      </AppCard>
    </ImportScreen>
  );
}
