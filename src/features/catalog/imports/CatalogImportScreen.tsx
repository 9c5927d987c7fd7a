/*
 * Lets a catalogue manager pick a supplier's list, map its columns, check it on the server and
 * then import it. The picked file and its mapping are built into one CSV, which goes into a
 * request together with the source and the two switches. The same request is first sent as a check
 * and later as the import, and the import is only offered after a clean check. Problems found by a
 * check can offer a way out, which flips a switch and checks again or answers for the lines
 * concerned. The history below is also used to tell whether an import has arrived.
 */
import { useRef, useState } from 'react';

import { AppCard } from '@/components/cards/AppCard';
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { InlineBanner } from '@/components/feedback/InlineBanner';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import { SectionHeader } from '@/components/lists/SectionHeader';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData, type ScreenQuery } from '@/data/useScreenData';
import type { ProblemGroup } from '@/devices/imports/importProblem';
import type { WayOut } from '@/devices/imports/ImportResult';
import { ImportScreen } from '@/devices/imports/ImportScreen';
import { useCheckThenImport } from '@/devices/imports/useCheckThenImport';
import { useCsvImport } from '@/devices/imports/useCsvImport';
import { formatDateTime } from '@/format/dates';
import { message } from '@/i18n/message';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';
import { useAppTheme } from '@/theme/useAppTheme';

import {
  LONGEST_CSV,
  fetchCatalogImports,
  mayImport,
  sendCatalogImport,
  type CatalogImportSummary,
} from './catalogImport';
import {
  COLUMN_LABELS,
  OTHER_COLUMNS,
  REQUIRED_COLUMNS,
  autoMap,
  buildImportCsv,
  columnOf,
  missingRequired,
  readSupplierFile,
  type ImportColumn,
} from './importColumns';
import { answerTitle, importCounts, packCounts } from './importTexts';

/** Fills the catalogue from a supplier's product list. */
export function CatalogImportScreen() {
  const t = useT();
  const { can } = useAuth();
  // The state and the loading of the history live in the inner component, so nothing is fetched
  // for users without the permission.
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

  const list = useCsvImport({
    read: readSupplierFile,
    autoMap,
    build: buildImportCsv,
    takesSheets: true,
    messages: { not_text: t('catalog.import.notText') },
  });
  /** The imports that were there before the last one was sent. */
  const earlier = useRef<string[]>([]);
  const [source, setSource] = useState('');
  const [createManufacturers, setCreateManufacturers] = useState(false);
  const [fillBlanks, setFillBlanks] = useState(false);

  const { file, mapping, built } = list;
  // Empty as long as no CSV has been built.
  const csv = built?.csv ?? '';
  const sourceDescription = source.trim();
  // A check only counts for the request it was made with, so the source and both switches are part
  // of it.
  const steps = useCheckThenImport({
    file,
    mapping,
    request: { fileName: file?.name ?? '', csv, sourceDescription, createManufacturers, fillBlanks },
    // Gives the first reason why the list can't be sent, or null. Columns come before the source,
    // and the size last. The size is that of the built CSV, not of the picked file: 2,000,000
    // characters still pass, one more doesn't.
    missingIn() {
      const columns = missingRequired(mapping).map((column) => COLUMN_LABELS[column]);
      if (columns.length > 0) return message('catalog.import.chooseColumns', { columns: columns.join(', ') });
      if (!sourceDescription) return message('catalog.import.sayWhere');
      return csv.length > LONGEST_CSV ? message('catalog.import.tooLarge') : null;
    },
    // The step says whether it is a dry run, so checking and importing share this call.
    send: (request, step) => sendCatalogImport(api, request, step),
    // An import has arrived when the history has one with this file name and an id that wasn't
    // there before sending. If a and b were there, a list c of the same name counts, but b
    // doesn't.
    async hasArrived() {
      // Refreshes the history on the screen without waiting; the decision rests on the fetch
      // below.
      void history.reload();
      const imports = await fetchCatalogImports(api);
      return imports.some(({ id, fileName }) => fileName === file?.name && !earlier.current.includes(id));
    },
  });
  const { answer, check, runImport } = steps;
  // Also narrows the answer's type, so its counts can be read below without a null check.
  const isReady = mayImport(answer);

  const importList = async () => {
    // Must be noted before sending; afterwards the new import would be among the earlier ones and
    // never be recognised.
    earlier.current = (history.data ?? []).map(({ id }) => id);
    const done = await runImport();
    // Without a finished import there is neither a success message nor a reload.
    if (!done?.imported) return;
    show(
      done.productsFilled
        ? t('catalog.import.imported')
        : t('catalog.import.importedProducts', { count: done.productsCreated }),
    );
    void history.reload();
  };

  // The new state is only seen at the next render, so the check is handed the value directly;
  // otherwise it would still run with the switch off.
  const allowMakers = () => {
    setCreateManufacturers(true);
    void check({ createManufacturers: true });
  };
  const allowFilling = () => {
    setFillBlanks(true);
    void check({ fillBlanks: true });
  };
  // Makes "Dolo 650 Tab (Oshvira)" of a line's name and maker, so that equal names of two makers
  // differ.
  const nameWithMaker = (line: number) =>
    `${list.cellOf(line, 'product_name')} (${list.cellOf(line, 'manufacturer')})`;

  /** Some rows are only refused because a switch is off, others because two makers call a medicine the same. */
  function waysOut({ problem: { code, column }, lines }: ProblemGroup): WayOut[] {
    // Code and column are matched together, as a duplicate needs another way out for a name than
    // for a maker.
    switch (`${code} ${column}`) {
      case 'manufacturer.not_found manufacturer':
        return [{ label: t('catalog.import.createMakers'), choose: allowMakers }];
      case 'duplicate product_name':
        return [{ label: t('catalog.import.fillBlanks'), choose: allowFilling }];
      case 'duplicate manufacturer':
        return [
          {
            label: t('catalog.import.nameWithMaker'),
            answer: nameWithMaker(lines[0] ?? 0),
            // Passes the function and not the text shown for the first line, so that each line can
            // get its own name and maker.
            choose: () => list.setAnswer(lines, 'product_name', nameWithMaker),
          },
        ];
      // Other problems have no shortcut here.
      default:
        return [];
    }
  }

  const columnField = (column: ImportColumn) => {
    // Unless a column says otherwise, it is needed exactly when it is required. Its "fixed" is
    // either absent, the word "typed" for free text, or the values to choose from.
    const { required, isNeeded = required, fixed, derivable } = columnOf(column);
    // Only shown for derivable columns, so the base unit's text as the fallback doesn't reach the
    // others.
    const derive =
      column === 'units_per_pack' ? 'catalog.import.deriveUnits' : 'catalog.import.deriveBaseUnit';
    return {
      column,
      label: COLUMN_LABELS[column],
      required,
      isNeeded,
      deriveLabel: derivable ? t(derive) : undefined,
      fixable: fixed !== undefined,
      values: fixed === 'typed' ? undefined : fixed,
      keyboardType: column === 'units_per_pack' ? ('number-pad' as const) : undefined,
    };
  };

  // The import button names the number of new products only after a clean check with filling
  // switched off. The banner for the next step needs a finished import that created barcodes.
  return (
    <ImportScreen
      name="catalog-import"
      list={list}
      steps={steps}
      takesAnswers
      waysOut={waysOut}
      isReady={isReady}
      onImport={() => void importList()}
      columns={[
        { title: t('catalog.import.required'), fields: REQUIRED_COLUMNS.map(columnField) },
        { title: t('catalog.import.optional'), fields: OTHER_COLUMNS.map(columnField) },
      ]}
      texts={{
        note: t('catalog.import.note'),
        choose: t('catalog.import.choose'),
        check: t('catalog.import.check'),
        import:
          isReady && !fillBlanks
            ? t('catalog.import.importProducts', { count: answer.productsCreated })
            : t('catalog.import.import'),
        title: answer ? answerTitle(answer) : '',
        summary: answer ? importCounts(answer, fillBlanks) : '',
        nothingSaved: t('catalog.import.nothingSaved'),
      }}
      next={
        answer?.imported &&
        answer.barcodesCreated > 0 && <InlineBanner tone="success" message={t('catalog.import.done')} />
      }
      foot={
        <>
          <SectionHeader title={t('catalog.import.history')} />
          <EarlierImports query={history} />
        </>
      }
    >
      <AppCard title={t('catalog.import.about')}>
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
      </AppCard>
    </ImportScreen>
  );
}

/** The lists that have filled the catalogue so far. */
function EarlierImports({ query }: { query: ScreenQuery<CatalogImportSummary[]> }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { data: imports, error } = query;
  // Without data this shows the error, if there is one. Once there is a list it stays visible,
  // even when a later reload fails.
  if (!imports) return <FormError message={error?.message} />;
  if (imports.length === 0) {
    return (
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {t('catalog.import.historyEmpty')}
      </Text>
    );
  }
  return (
    <ListGroup testID="import-history">
      {imports.map((list) => (
        <ListRow
          key={list.id}
          leading={{ icon: 'file-delimited-outline', tone: 'teal' }}
          title={list.fileName}
          description={list.sourceDescription}
          meta={[
            formatDateTime(list.importedAt),
            t('catalog.import.products', { count: list.productsCreated }),
            packCounts(list),
          ].join(' · ')}
        />
      ))}
    </ListGroup>
  );
}
