/*
 * Lists the catalogue's earlier imports from a query that the caller owns and reloads. It shows
 * the query's error while there is no data, a short text for an empty history, and otherwise one
 * row for each import.
 */
import { Text } from '@/components/display/Text';
import { FormError } from '@/components/feedback/FormError';
import { ListGroup } from '@/components/lists/ListGroup';
import { ListRow } from '@/components/lists/ListRow';
import type { ScreenQuery } from '@/data/useScreenData';
import { formatDateTime } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import type { CatalogImportSummary } from './catalogImport';
import { packCounts } from './importTexts';

/** The lists that have filled the catalogue so far. */
export function EarlierImports({ query }: { query: ScreenQuery<CatalogImportSummary[]> }) {
  const t = useT();
  const { colors } = useAppTheme();
  const { data: imports, error } = query;
  // Tests the data and not the error, so a list that is at hand wins over an error.
  if (!imports) return <FormError message={error?.message} />;
  if (imports.length === 0) {
    return (
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {t('catalog.import.historyEmpty')}
      </Text>
    );
  }
  // Rows keep the order of the query's data; nothing is sorted here.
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
