import { useState, type ReactElement } from 'react';
import { StyleSheet } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { CardList } from '@/components/display/CardList';
import { useT } from '@/i18n/useLanguage';

interface ReportRowsProps<Row> {
  rows: readonly Row[];
  children: (row: Row) => ReactElement;
}

const PAGE = 20;

/** The rows of a report on its card: the first ones, and more of them when asked, however many there are. */
export function ReportRows<Row>({ rows, children: renderRow }: ReportRowsProps<Row>) {
  const t = useT();
  const [shown, setShown] = useState(PAGE);
  return (
    <>
      <CardList>{rows.slice(0, shown).map(renderRow)}</CardList>
      {rows.length > shown && (
        <AppButton
          variant="text"
          icon="chevron-down"
          title={t('catalog.paging.loadMore')}
          onPress={() => setShown(shown + PAGE)}
          style={styles.more}
        />
      )}
    </>
  );
}

const styles = StyleSheet.create({ more: { alignSelf: 'center' } });
