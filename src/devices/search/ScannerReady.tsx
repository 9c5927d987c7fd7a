import { StyleSheet } from 'react-native';

import { ACTION_ICONS } from '@/components/display/icons';
import { StatusChip } from '@/components/display/StatusChip';
import { FadeInView } from '@/components/motion/FadeInView';
import { useT } from '@/i18n/useLanguage';

/** Tells that a barcode scanner, which types like a keyboard, will type into the field. */
export function ScannerReady() {
  const t = useT();
  return (
    <FadeInView duration="fast" style={styles.hint}>
      <StatusChip
        size="sm"
        icon={ACTION_ICONS.scan}
        label={t('common.search.scannerReady')}
        numberOfLines={1}
      />
    </FadeInView>
  );
}

const styles = StyleSheet.create({
  hint: { alignSelf: 'flex-start' },
});
