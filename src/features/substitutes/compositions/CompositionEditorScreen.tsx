import { DataScreen } from '@/components/states/DataScreen';
import { LockedScreen } from '@/components/states/LockedScreen';
import { useScreenData } from '@/data/useScreenData';
import { fetchProduct } from '@/features/catalog/products/product';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { fetchComposition } from './composition';
import { CompositionEditor } from './CompositionEditor';
import { canManageSubstitutes } from '../access';

/** A pharmacist confirms what a product contains; only then is it compared with others. */
export function CompositionEditorScreen(screen: ScreenProps<'CompositionEditor'>) {
  const t = useT();
  return canManageSubstitutes(useAuth()) ? (
    <LoadedEditor {...screen} />
  ) : (
    <LockedScreen
      title={t('substitutes.composition.lockedTitle')}
      body={t('substitutes.composition.lockedBody')}
      testID="composition-editor"
    />
  );
}

function LoadedEditor({ navigation, route }: ScreenProps<'CompositionEditor'>) {
  const { api } = useAuth();
  const { productId } = route.params;
  const page = useScreenData(async () => {
    const [product, composition] = await Promise.all([
      fetchProduct(api, productId),
      fetchComposition(api, productId),
    ]);
    return { product, composition };
  }, [productId]);
  useHeaderTitle(navigation, page.data?.product.name);

  if (!page.data)
    return <DataScreen testID="composition-editor" query={page} skeleton="form" maxWidth="form" />;
  return <CompositionEditor query={page} {...page.data} navigation={navigation} route={route} />;
}
