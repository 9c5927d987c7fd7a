import { useState } from 'react';

import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { DateField } from '@/components/fields/DateField';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { LockedScreen } from '@/components/states/LockedScreen';
import { ColumnField } from '@/devices/csv/ColumnField';
import { fileColumnName, hasSource } from '@/devices/csv/columnMapping';
import { ImportActions } from '@/devices/csv/ImportActions';
import { ImportAnswer } from '@/devices/csv/ImportAnswer';
import { ImportFileCard } from '@/devices/csv/ImportFileCard';
import { sheetReader } from '@/devices/csv/pickTable';
import { useCheckThenImport } from '@/devices/csv/useCheckThenImport';
import { useCsvImport } from '@/devices/csv/useCsvImport';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  autoMap,
  buildPartyCsv,
  COLUMN_LABELS,
  COLUMNS,
  missingRequired,
  readPartyFile,
  REQUIRED,
  sendPartyList,
  type PartyImportResult,
  type PartyKind,
} from './partyList';

/** What the server reads at once. */
const LONGEST_CSV = 2_000_000;

export function CustomerImportScreen() {
  return <PartyImportScreen kind="customers" />;
}

export function SupplierImportScreen() {
  return <PartyImportScreen kind="suppliers" />;
}

/** Brings customers or suppliers over from the old software, with what is owed. */
function PartyImportScreen({ kind }: { kind: PartyKind }) {
  const t = useT();
  const { can } = useAuth();
  return can(`${kind}.manage`) ? (
    <PartyImport kind={kind} />
  ) : (
    <LockedScreen
      title={t('imports.parties.lockedTitle')}
      body={t(`imports.parties.${kind}.locked`)}
      testID="party-import-locked"
    />
  );
}

function PartyImport({ kind }: { kind: PartyKind }) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { file, pickError, mapping, setColumn, built, choose } = useCsvImport({
    read: readPartyFile,
    autoMap: (headers) => autoMap(kind, headers),
    build: (table, columns) => buildPartyCsv(kind, table, columns),
    readSheet: sheetReader(api),
  });
  const [asOf, setAsOf] = useState(() => todayIst());
  const hasBalances = hasSource(mapping.opening_balance);

  const csv = built?.csv ?? '';
  const { answer, missing, error, running, check, runImport } = useCheckThenImport({
    file,
    request: { fileName: file?.name ?? '', csv, balancesAsOf: hasBalances ? optional(asOf) : null },
    findMissing() {
      if (missingRequired(mapping).length > 0) return message('imports.parties.chooseName');
      return csv.length > LONGEST_CSV ? message('imports.parties.tooLarge') : null;
    },
    send: (request, step) => sendPartyList(api, kind, request, step),
  });
  const isReady = answer !== null && !answer.imported && answer.errors.length === 0 && answer.created > 0;

  const importParties = async () => {
    const done = await runImport();
    if (done?.imported) {
      show(t(`imports.parties.${kind}.imported`, { count: done.created }), { tone: 'success' });
    }
  };

  function titleOf({ errors, imported }: PartyImportResult): string {
    if (errors.length > 0) return t('imports.parties.problems', { count: errors.length });
    return t(imported ? 'imports.parties.done' : 'imports.parties.ready');
  }

  function summaryOf({ created, skipped, balances, balanceTotal }: PartyImportResult): string {
    return [
      t(`imports.parties.${kind}.new`, { count: created }),
      skipped > 0 && t('imports.parties.skipped', { count: skipped }),
      balances > 0 && t('imports.parties.dues', { count: balances, total: formatInr(balanceTotal) }),
    ]
      .filter(Boolean)
      .join(' · ');
  }

  return (
    <ScreenContainer
      testID="party-import-screen"
      maxWidth="form"
      footer={
        <ImportActions
          hasFile={file !== null}
          running={running}
          isReady={isReady}
          labels={{
            choose: t('imports.parties.choose'),
            check: t('imports.parties.check'),
            import: isReady
              ? t(`imports.parties.${kind}.importCount`, { count: answer.created })
              : t('imports.parties.import'),
          }}
          onChoose={() => void choose()}
          onCheck={() => void check()}
          onImport={() => void importParties()}
        />
      }
    >
      <InfoNote testID="party-import-note">{t(`imports.parties.${kind}.note`)}</InfoNote>
      <FormError message={pickError} testID="import-pick-error" />
      {file && built && (
        <>
          <ImportFileCard file={file} mapping={mapping} onChooseAgain={() => void choose()} />
          <SectionHeader title={t('imports.parties.columnsTitle')} />
          <FormGrid>
            {COLUMNS[kind].map((column) => (
              <ColumnField
                key={column}
                column={column}
                label={COLUMN_LABELS[column]}
                required={REQUIRED.includes(column)}
                headers={file.headers}
                rows={file.rows}
                value={mapping[column] ?? null}
                onChange={setColumn(column)}
              />
            ))}
          </FormGrid>
          {hasBalances && (
            <>
              <DateField
                label={t('imports.parties.asOf')}
                value={asOf}
                onChangeText={setAsOf}
                keyboardType="numbers-and-punctuation"
                testID="party-import-as-of"
              />
              <InfoNote compact>{t(`imports.parties.${kind}.asOfHelper`)}</InfoNote>
            </>
          )}
          <FormError message={missing} testID="import-problem" />
          <FormError message={error?.message} testID="import-error" />
          <ImportAnswer
            answer={answer}
            title={answer ? titleOf(answer) : ''}
            summary={answer ? summaryOf(answer) : ''}
            nothingSaved={t('imports.parties.nothingSaved')}
            lines={built.lines}
            columnName={fileColumnName(mapping, file.headers, COLUMN_LABELS)}
          />
          {answer?.imported && (
            <InfoNote tone="success" testID="party-import-done">
              {t(`imports.parties.${kind}.doneBody`)}
            </InfoNote>
          )}
        </>
      )}
    </ScreenContainer>
  );
}
