import { AppIconButton } from '@/components/buttons/AppIconButton';
import { ACTION_ICONS } from '@/components/display/icons';
import { useT } from '@/i18n/useLanguage';

interface ScanButtonProps {
  onPress: () => void;
  disabled: boolean;
  /** The test identifier of the search, from which the button's is made. */
  testID?: string;
}

/** Opens the camera beside a search. */
export function ScanButton({ onPress, disabled, testID }: ScanButtonProps) {
  const t = useT();
  return (
    <AppIconButton
      icon={ACTION_ICONS.scan}
      variant="filled"
      size="lg"
      accessibilityLabel={t('common.search.scanBarcode')}
      disabled={disabled}
      onPress={onPress}
      testID={testID && `${testID}-scan`}
    />
  );
}
