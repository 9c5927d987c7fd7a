/*
 * Lets those with the permission load tax rates from a CSV file in two steps: the server first
 * checks the sheet, then imports it. The chosen file, its mapped columns and the sheet built from
 * them are combined with what is typed about its origin into one request, which serves both steps.
 * The latest answer decides on the title, the summary and whether importing is offered. The layout
 * is left to ImportScreen, which gets its texts and columns from here.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { DateField } from '@/components/fields/DateField';
import { LockedScreen } from '@/components/states/LockedScreen';
import { groupProblems } from '@/devices/imports/importProblem';
import { ImportScreen } from '@/devices/imports/ImportScreen';
import { useCheckThenImport } from '@/devices/imports/useCheckThenImport';
import { useCsvImport } from '@/devices/imports/useCsvImport';
import { todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useAuth } from '@/session/useAuth';

import {
  autoMapHsn,
  buildRateSheet,
  HSN_COLUMN_LABELS,
  HSN_COLUMNS,
  HSN_REQUIRED,
  isSameInAllRows,
  missingIn,
  newSheetOrigin,
  readRateSheet,
  sendRateSheet,
  type HsnImportResult,
  type SheetOrigin,
} from './rateSheet';

/** Fills the tax master from a rate sheet. */
export function HsnImportScreen({ navigation }: ScreenProps<'HsnImport'>) {
  const t = useT();
  const { canOrgWide } = useAuth();
  // The import is a component of its own, so its hooks and state exist only for those with the
  // permission.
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
  // These three functions are what is particular to rate sheets: reading the file, guessing the
  // columns and building the sheet to send.
  const list = useCsvImport({
    read: readRateSheet,
    autoMap: autoMapHsn,
    build: buildRateSheet,
  });
  // Made once, when the screen opens. A new day during the work therefore doesn't replace what has
  // been typed.
  const [origin, setOrigin] = useState(() => newSheetOrigin(today));
  // Builds on the latest state, so two changes before the next render don't undo each other.
  const typed = (changes: Partial<SheetOrigin>) => setOrigin((before) => ({ ...before, ...changes }));

  const { file, mapping, built } = list;
  // Put together again at each render. Trimming here means that a name of blanks alone reaches
  // missingIn as an empty text, and that the server gets the same texts that were examined.
  const request = {
    fileName: file?.name ?? '',
    csv: built?.csv ?? '',
    sourceDescription: origin.sourceDescription.trim(),
    verifiedBy: origin.verifiedBy.trim(),
    verifiedOn: origin.verifiedOn,
  };
  const steps = useCheckThenImport({
    file,
    mapping,
    request,
    // Today is needed to refuse a verification date that is still to come.
    missingIn: (asked) => missingIn(mapping, asked, today),
    send: (asked, step) => sendRateSheet(api, asked, step),
  });
  const { answer, runImport } = steps;
  // An answer with 3 new rates and 1 error isn't ready, nor is one that finds nothing but known
  // rates, nor one that has already imported. TypeScript carries the null check over to the uses
  // of isReady below, which works only while both are const.
  const isReady =
    answer !== null && !answer.imported && answer.errors.length === 0 && answer.rulesCreated > 0;

  const importRates = async () => {
    const done = await runImport();
    // Without a result, or with one that imported nothing, there is no success to announce.
    if (!done?.imported) return;
    // Counts what the import itself created and not what the check foresaw, so it may be 0 if the
    // rates were added in between.
    const { rulesCreated: count } = done;
    show(count > 0 ? t('setup.hsnImport.importedRates', { count }) : t('setup.hsnImport.nothingNewSnack'), {
      tone: 'success',
    });
  };

  function titleOf({ errors, imported, rulesCreated }: HsnImportResult): string {
    // Errors come first, so an answer that has some is never called ready or imported. The number
    // is that of the groups of problems, not of the single errors.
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

  // Once the import is done, isReady turns false and the button that leads back appears, so the
  // same answer can't offer a second import.
  return (
    <ImportScreen
      name="hsn-import"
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
            fixable: isSameInAllRows(column),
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
          value={origin.sourceDescription}
          onChangeText={(sourceDescription) => typed({ sourceDescription })}
          testID="hsn-import-source"
        />
        <AppTextInput
          label={t('setup.hsnImport.verifiedBy')}
          helper={t('setup.hsnImport.verifiedByHint')}
          value={origin.verifiedBy}
          onChangeText={(verifiedBy) => typed({ verifiedBy })}
          testID="hsn-import-verified-by"
        />
        <DateField
          label={t('setup.hsnImport.verifiedOn')}
          value={origin.verifiedOn}
          onChangeText={(verifiedOn) => typed({ verifiedOn })}
          keyboardType="numbers-and-punctuation"
          testID="hsn-import-verified-on"
        />
      </AppCard>
    </ImportScreen>
  );
}
