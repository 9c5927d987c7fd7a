/*
 * Lets a user who may manage customers or suppliers load a list of them from a file. The file
 * passes through two hooks: `useCsvImport` reads it, maps its columns and builds the CSV, and
 * `useCheckThenImport` sends that CSV first as a dry run and then for good. The server's latest
 * answer drives the rest of the screen: whether importing is offered, the title and summary, and
 * the notes below. `PartyImport` only supplies what is special to these lists, while
 * `ImportScreen` draws the common parts.
 */
import { useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { DateField } from '@/components/fields/DateField';
import { LockedScreen } from '@/components/states/LockedScreen';
import { groupProblems, type ProblemGroup } from '@/devices/imports/importProblem';
import type { WayOut } from '@/devices/imports/ImportResult';
import { ImportScreen } from '@/devices/imports/ImportScreen';
import { useCheckThenImport } from '@/devices/imports/useCheckThenImport';
import { useCsvImport } from '@/devices/imports/useCsvImport';
import { todayIst } from '@/format/dates';
import { formatInr } from '@/format/money';
import { optional } from '@/format/typed';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import {
  autoMap,
  buildPartyCsv,
  COLUMN_LABELS,
  COLUMNS,
  hasBalances,
  missingIn,
  readPartyFile,
  REQUIRED,
  sendPartyList,
  type PartyImportResult,
  type PartyKind,
} from './partyImport';

const PART_IDS = {
  prefix: 'party-import',
  columns: 'party-import-columns',
  answer: 'party-import-result',
};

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
  // The hooks of the import live in `PartyImport`, so without the right none of them runs. The
  // right is built from the kind, as in `customers.manage`.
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
  const list = useCsvImport({
    read: readPartyFile,
    autoMap: (headers) => autoMap(kind, headers),
    build: (table, columns) => buildPartyCsv(kind, table, columns),
    takesSheets: true,
  });
  // Starts at today's date in India, worked out once when the screen mounts. The state lives here
  // and not beside the field, so a typed date outlasts a change of mapping that hides the field
  // for a while.
  const [asOf, setAsOf] = useState(() => todayIst());
  const { file, mapping, built } = list;
  // Depends on the mapping alone and steers three things that have to agree: whether the date
  // field shows, whether a date is sent, and whether a list that is ready warns that it has no
  // balances.
  const asksForDate = hasBalances(mapping);

  const csv = built?.csv ?? '';
  const steps = useCheckThenImport({
    file,
    mapping,
    request: { fileName: file?.name ?? '', csv, balancesAsOf: asksForDate ? optional(asOf) : null },
    // Inside the arrow the name means the imported function, not this property. It asks for the
    // name column first and looks at the length of the CSV after that.
    missingIn: () => missingIn(mapping, csv),
    // The check and the import send the same request and differ only in the `dryRun` that `step`
    // carries.
    send: (request, step) => sendPartyList(api, kind, request, step),
    // After an import whose answer was lost, nobody on the list is new any more. Without this, the next check would
    // say of each balance that it isn't taken over.
    async hasArrived(request) {
      const { created, errors } = await sendPartyList(api, kind, request, { dryRun: true });
      // Both halves count: a list with errors can't pass for one that arrived, even if nobody on
      // it would be created.
      return created === 0 && errors.length === 0;
    },
  });
  const { answer, runImport } = steps;
  // Importing is offered only for a check that found no errors and at least one new party. If 40
  // are on the list and all 40 are skipped, `created` is 0 and there is nothing to import. As a
  // constant it also narrows `answer`, which lets the button's text read `answer.created`.
  const isReady = answer !== null && !answer.imported && answer.errors.length === 0 && answer.created > 0;

  const importParties = async () => {
    const done = await runImport();
    // `runImport` may come back without a result, or with one that saved nothing; neither may be
    // announced as a success.
    if (done?.imported) {
      show(t(`imports.parties.${kind}.imported`, { count: done.created }), { tone: 'success' });
    }
  };

  /** What a minus means is the same for all dues of a list. */
  function waysOut({ problem: { code }, lines }: ProblemGroup): WayOut[] {
    // Offers two readings of a minus, and only for this problem. For customers a balance owed is a
    // debit, for suppliers a credit, so the pair is swapped.
    if (code !== 'import.below_zero') return [];
    const [owed, advance] = kind === 'customers' ? (['Dr', 'Cr'] as const) : (['Cr', 'Dr'] as const);
    const way = (label: string, minus: string, other: string): WayOut => {
      // Takes the minus or the brackets off and puts a side in their place. If a customer's minus
      // means "owed", "-500" and "(500)" become "500 Dr", while a plain "500" has lost nothing and
      // so gets the other side, "500 Cr".
      const answer = (line: number) => {
        const written = list.cellOf(line, 'opening_balance');
        const amount = written.replace(/[-()]/g, '');
        return `${amount} ${amount === written ? other : minus}`;
      };
      const choose = () => list.setAnswer(lines, 'opening_balance', answer);
      // The button shows the first line of the group as a sample; choosing it works out the answer
      // for each line by itself.
      return { label, answer: answer(lines[0] ?? 0), choose };
    };
    return [
      way(t('imports.answer.isOwed'), owed, advance),
      way(t('imports.answer.isAdvance'), advance, owed),
    ];
  }

  function titleOf({ errors, imported, created, skipped }: PartyImportResult): string {
    // Errors go first, since nothing was saved then. The count is of groups, so it matches the
    // problems as they are listed and not the number of lines.
    if (errors.length > 0) return t('imports.parties.problems', { count: groupProblems(errors).length });
    if (imported) return t('imports.parties.done');
    return t(created === 0 && skipped > 0 ? 'imports.parties.allThere' : 'imports.parties.ready');
  }

  function summaryOf({ created, skipped, balances, balanceTotal }: PartyImportResult): string {
    // The count of new parties stays even at 0, while the other parts turn to `false` and are
    // filtered out. With 12 new, 0 skipped and 3 balances, two parts are joined.
    return [
      t(`imports.parties.${kind}.new`, { count: created }),
      skipped > 0 && t('imports.parties.skipped', { count: skipped }),
      balances > 0 && t('imports.parties.dues', { count: balances, total: formatInr(balanceTotal) }),
    ]
      .filter(Boolean)
      .join(' · ');
  }

  return (
    <ImportScreen
      name="party-import"
      partIDs={PART_IDS}
      list={list}
      steps={steps}
      takesAnswers
      waysOut={waysOut}
      isReady={isReady}
      onImport={() => void importParties()}
      columns={[
        {
          title: t('imports.parties.columnsTitle'),
          fields: COLUMNS[kind].map((column) => ({
            column,
            label: COLUMN_LABELS[column],
            required: REQUIRED.includes(column),
          })),
        },
      ]}
      texts={{
        note: t(`imports.parties.${kind}.note`),
        choose: t('imports.parties.choose'),
        check: t('imports.parties.check'),
        import: isReady
          ? t(`imports.parties.${kind}.importCount`, { count: answer.created })
          : t('imports.parties.import'),
        title: answer ? titleOf(answer) : '',
        summary: answer ? summaryOf(answer) : '',
        nothingSaved: t('imports.parties.nothingSaved'),
      }}
      details={
        isReady &&
        !asksForDate && (
          <InfoNote compact tone="warning" testID="party-import-no-balances">
            {t('imports.parties.noBalances', { column: COLUMN_LABELS.opening_balance })}
          </InfoNote>
        )
      }
      next={
        answer?.imported && (
          <InfoNote tone="success" testID="party-import-done">
            {t(`imports.parties.${kind}.doneBody`)}
          </InfoNote>
        )
      }
    >
      {asksForDate && (
        <AppCard>
          <DateField
            label={t('imports.parties.asOf')}
            value={asOf}
            onChangeText={setAsOf}
            keyboardType="numbers-and-punctuation"
            testID="party-import-as-of"
          />
          <InfoNote compact>{t(`imports.parties.${kind}.asOfHelper`)}</InfoNote>
        </AppCard>
      )}
    </ImportScreen>
  );
}
