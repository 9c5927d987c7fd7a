import { StyleSheet } from 'react-native';

import { formatRelative } from '@/format/dates';
import { useNow } from '@/format/useNow';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

import { Text } from './Text';

interface UpdatedCaptionProps {
  /** When the data were loaded. */
  at: Date | string | null | undefined;
  /** What can be done about old data. */
  suffix?: string;
}

/** Says under a page of figures how old they are. */
export function UpdatedCaption({ at, suffix }: UpdatedCaptionProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const now = useNow();
  if (!at) return null;
  const when = formatRelative(at, { now });
  return (
    <Text variant="bodySmall" style={[styles.caption, { color: colors.onSurfaceVariant }]}>
      {suffix ? t('stock.updated.withSuffix', { when, suffix }) : t('stock.updated.plain', { when })}
    </Text>
  );
}

const styles = StyleSheet.create({
  caption: { textAlign: 'center' },
});
