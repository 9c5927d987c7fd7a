import { DataScreen } from '@/components/states/DataScreen';
import { useScreenData } from '@/data/useScreenData';
import { useT } from '@/i18n/useLanguage';
import type { ScreenProps } from '@/navigation/routes';
import { useHeaderTitle } from '@/navigation/useHeaderTitle';
import { useAuth } from '@/session/useAuth';

import { PrinterForm } from './PrinterForm';
import { fetchAllPrinterProfiles, fetchPrinterPresets } from './printerProfile';

/** A new printer, or one to look at and to edit. */
export function PrinterProfileFormScreen({ navigation, route }: ScreenProps<'PrinterProfileForm'>) {
  const t = useT();
  const { api } = useAuth();
  const opened = route.params?.profile;
  const page = useScreenData(async () => {
    const [profiles, presets] = await Promise.all([
      fetchAllPrinterProfiles(api),
      opened ? [] : fetchPrinterPresets(api),
    ]);
    // The list that it was opened from may not know yet of the last change.
    const profile = opened ? (profiles.find(({ id }) => id === opened.id) ?? opened) : null;
    return { profile, profiles, presets };
  }, [opened?.id]);
  useHeaderTitle(navigation, opened?.name ?? t('setup.printerForm.addTitle'));

  if (page.data) return <PrinterForm query={page} {...page.data} navigation={navigation} route={route} />;
  return <DataScreen testID="printer-form-screen" query={page} skeleton="form" maxWidth="splitForm" />;
}
