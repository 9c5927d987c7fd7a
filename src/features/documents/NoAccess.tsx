import { LockedScreen } from '@/components/states/LockedScreen';
import { useT } from '@/i18n/useLanguage';

/** Says that the user may not keep the library of documents. */
export function NoAccess({ testID }: { testID: string }) {
  const t = useT();
  return (
    <LockedScreen title={t('documents.noAccess.title')} body={t('documents.noAccess.body')} testID={testID} />
  );
}
