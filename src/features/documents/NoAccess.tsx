import { LockedScreen } from '@/components/states/LockedScreen';
import { useT } from '@/i18n/useLanguage';

/** What everybody sees of the library who may not keep it. */
export function NoAccess({ testID }: { testID: string }) {
  const t = useT();
  return (
    <LockedScreen title={t('documents.noAccess.title')} body={t('documents.noAccess.body')} testID={testID} />
  );
}
