import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { FormGrid } from '@/components/layout/FormGrid';
import { ScreenContainer } from '@/components/layout/ScreenContainer';
import { StickyActionBar } from '@/components/layout/StickyActionBar';
import { useReveal } from '@/components/layout/useReveal';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { ColumnField, type ImportColumn } from './ColumnField';
import { fileColumnName, unusedHeaders } from './columnMapping';
import type { ProblemGroup } from './importProblem';
import { ImportResult, ProblemAnswer, type Answer, type ImportPartIDs, type WayOut } from './ImportResult';
import type { CheckThenImport } from './useCheckThenImport';
import type { CsvImport, PickedTable } from './useCsvImport';

const USUAL_PART_IDS = { prefix: 'import', columns: 'import-required', answer: 'import-preview' };

interface ImportScreenProps {
  /** Begins the test identifiers of the screen and its note. */
  name: string;
  partIDs?: ImportPartIDs;
  list: CsvImport;
  steps: CheckThenImport<Answer>;
  /** The list on screen was checked, and nothing stands against importing it. */
  isReady: boolean;
  /** Something else has to end first. */
  isBusy?: boolean;
  onImport: () => void;
  /** The first column says what a row is about. */
  columns: readonly { title: string; fields: readonly ImportColumn[] }[];
  /** A row may be left out, and a cell put right or left empty here. */
  takesAnswers?: boolean;
  /** Further answers to a problem, which it then takes in any import. */
  waysOut?: (group: ProblemGroup) => readonly WayOut[];
  texts: {
    note: string;
    choose: string;
    check: string;
    import: string;
    /** The title of the server's answer. */
    title: string;
    /** What the list brings, said when nothing is wrong with it. */
    summary?: string;
    /** Stands above the errors. */
    nothingSaved: string;
  };
  /** What has to be known before there is a file. */
  head?: ReactNode;
  /** What else has to be known about the file. */
  children?: ReactNode;
  /** More about the answer, on its card. */
  details?: ReactNode;
  /** Says all about the answer, in place of its card. */
  instead?: ReactNode;
  /** What can be done after the answer. */
  next?: ReactNode;
  /** Stands at the end, with a file or without. */
  foot?: ReactNode;
}

/** Brings a list in from a file: it is chosen, its columns are named, then it is checked and imported. */
export function ImportScreen({
  name,
  partIDs = USUAL_PART_IDS,
  list,
  steps,
  columns,
  takesAnswers = false,
  waysOut = () => [],
  texts,
  head,
  children,
  details,
  instead,
  next,
  foot,
  ...actions
}: ImportScreenProps) {
  const { file, pickError, mapping, setColumn, cellOf, built, choose } = list;
  const { answer, missing, error } = steps;
  const allFields = columns.flatMap(({ fields }) => fields);
  const labels = Object.fromEntries(allFields.map(({ column, label }) => [column, label]));
  const chooseFile = () => void choose();
  const rowName = (line: number, column = '') =>
    [...new Set([allFields[0]?.column ?? '', column].map((key) => cellOf(line, key)))]
      .filter(Boolean)
      .join(' · ');

  return (
    <ScreenContainer
      testID={`${name}-screen`}
      maxWidth="form"
      footer={
        <ImportActions
          hasFile={file !== null}
          onChoose={chooseFile}
          prefix={partIDs.prefix}
          steps={steps}
          texts={texts}
          {...actions}
        />
      }
    >
      <InfoNote testID={`${name}-note`}>{texts.note}</InfoNote>
      {head}
      <FormError message={pickError} testID={`${partIDs.prefix}-pick-error`} />
      {file && built && (
        <>
          <ImportFileCard list={list} file={file} onChooseAgain={chooseFile} />
          {columns.map(({ title, fields }, index) => (
            <ColumnFields key={title} title={title} testID={index === 0 ? partIDs.columns : undefined}>
              {fields.map((field) => (
                <ColumnField
                  key={field.column}
                  {...field}
                  headers={file.headers}
                  rows={file.rows}
                  value={mapping[field.column] ?? null}
                  onChange={setColumn(field.column)}
                />
              ))}
            </ColumnFields>
          ))}
          {children}
          <FormError message={missing} testID={`${partIDs.prefix}-problem`} />
          <FormError message={error?.message} testID={`${partIDs.prefix}-error`} />
          <ImportResult
            answer={answer}
            title={texts.title}
            summary={texts.summary}
            nothingSaved={texts.nothingSaved}
            lines={built.lines}
            columnName={fileColumnName(mapping, file.headers, labels)}
            rowName={rowName}
            answerTo={(group) => {
              const ways = waysOut(group);
              return (
                (takesAnswers || ways.length > 0) && (
                  <ProblemAnswer group={group} fields={allFields} list={list} waysOut={ways} />
                )
              );
            }}
            instead={instead}
            partIDs={partIDs}
          >
            {details}
          </ImportResult>
          {next}
        </>
      )}
      {foot}
    </ScreenContainer>
  );
}

function ColumnFields({ children, ...card }: { title: string; children: ReactNode; testID?: string }) {
  return (
    <AppCard {...card}>
      <FormGrid>{children}</FormGrid>
    </AppCard>
  );
}

interface ImportActionsProps extends Pick<
  ImportScreenProps,
  'steps' | 'texts' | 'isReady' | 'isBusy' | 'onImport'
> {
  hasFile: boolean;
  onChoose: () => void;
  /** Begins the test identifiers. */
  prefix: string;
}

function ImportActions({
  hasFile,
  onChoose,
  prefix,
  steps: { running, check },
  texts,
  isReady,
  isBusy = false,
  onImport,
}: ImportActionsProps) {
  const isWaiting = running !== null || isBusy;
  if (!hasFile) {
    return (
      <StickyActionBar testID={`${prefix}-actions`}>
        <AppButton
          large
          icon="file-upload-outline"
          title={texts.choose}
          onPress={onChoose}
          testID={`${prefix}-choose`}
        />
      </StickyActionBar>
    );
  }
  return (
    <StickyActionBar testID={`${prefix}-actions`}>
      <AppButton
        variant="tonal"
        icon="file-check-outline"
        title={texts.check}
        loading={running === 'check'}
        disabled={isWaiting}
        onPress={() => void check()}
        testID={`${prefix}-check`}
      />
      <AppButton
        icon="database-import-outline"
        title={texts.import}
        loading={running === 'import'}
        disabled={!isReady || isWaiting}
        onPress={onImport}
        testID={`${prefix}-run`}
      />
    </StickyActionBar>
  );
}

interface ImportFileCardProps {
  list: Pick<CsvImport, 'mapping' | 'answered' | 'forgetAnswers'>;
  file: PickedTable;
  onChooseAgain: () => void;
}

/** The picked file, with the columns that the import will leave out. */
function ImportFileCard({ list, file, onChooseAgain }: ImportFileCardProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { mapping, answered, forgetAnswers } = list;
  const { headers, otherSheets = [] } = file;
  const unused = unusedHeaders(headers, mapping);
  const card = useRef<View>(null);
  const reveal = useReveal();

  // Under a long form nobody would see that there is a file now.
  const show = useEffectEvent(() => reveal(card.current));
  useEffect(() => show(), [file]);

  return (
    <View ref={card} collapsable={false}>
      <AppCard
        icon="file-delimited-outline"
        iconTone="teal"
        title={file.name}
        subtitle={t('imports.file.rows', { count: file.rows.length })}
        headerAction={{
          label: t('imports.file.chooseAnother'),
          onPress: onChooseAgain,
          testID: 'import-choose-again',
        }}
        testID="import-file"
      >
        {unused.length > 0 && (
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }} testID="import-unused">
            {t('imports.file.notImported', { columns: unused.join(', ') })}
          </Text>
        )}
        {otherSheets.length > 0 && (
          <Text variant="bodyMedium" style={{ color: colors.warning }} testID="import-other-sheets">
            {t('imports.file.otherSheets', { sheets: otherSheets.join(', ') })}
          </Text>
        )}
        {answered > 0 && (
          <View style={styles.answered}>
            <Text variant="bodyMedium" style={styles.count}>
              {t('imports.answer.given', { count: answered })}
            </Text>
            <AppButton
              variant="text"
              size="sm"
              title={t('imports.answer.takeBack')}
              onPress={forgetAnswers}
              testID="import-forget-answers"
            />
          </View>
        )}
      </AppCard>
    </View>
  );
}

const styles = StyleSheet.create({
  answered: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  count: { flex: 1 },
});
