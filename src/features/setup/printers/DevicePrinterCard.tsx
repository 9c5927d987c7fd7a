/*
 * Lets the user pick a paired Bluetooth device as this device's printer, switch how it is used,
 * print a test and drop it again. The stored printer is read once on mount and then mirrored in
 * state; every later change goes through one helper that hands a function to the storage and shows
 * what comes back. Listing the paired devices and the test print share one action, whose busy flag
 * and error drive the buttons and the message under them. The dialog for choosing opens only after
 * the list has arrived.
 */
import { useEffect, useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { AppCard } from '@/components/cards/AppCard';
import { CardList } from '@/components/display/CardList';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { ListRow } from '@/components/lists/ListRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import {
  changeDevicePrinter,
  cutsPaper,
  getDevicePrinter,
  hasBluetoothPrinting,
  pairedPrinters,
  printToPrinter,
  type DevicePrinter,
} from '@/devices/printing/devicePrinter';
import { useT } from '@/i18n/useLanguage';
import type { PairedPrinter } from '@/platform/nativeModules';

/** The Bluetooth printer that this phone or tablet prints its receipts on. */
export function DevicePrinterCard() {
  // The hooks stand above the early return, since React needs them to run in the same order on
  // each render.
  const t = useT();
  const { show } = useSnackbar();
  // One action serves both choosing and testing, so either one shows the other's button as loading
  // or disabled, and both report into the same FormError.
  const { run, busy, error } = useAction();
  /** Undefined until it has been read. */
  const [printer, setPrinter] = useState<DevicePrinter | null>();
  // Read anew at each press of the choose or change button, so a device paired in the meantime
  // turns up.
  const [paired, setPaired] = useState<PairedPrinter[]>([]);
  const [isChoosing, setIsChoosing] = useState(false);

  // Turns undefined into a printer or null; until then the card draws nothing, so it doesn't flash
  // the text for no printer at someone who has one.
  useEffect(() => {
    void getDevicePrinter().then(setPrinter);
  }, []);

  if (!hasBluetoothPrinting() || printer === undefined) return null;

  /** What can't be stored stays as it was. */
  const store = async (change: (stored: DevicePrinter | null) => DevicePrinter | null) => {
    // The change is a function of the stored printer, not of the rendered one, so two quick
    // switches both count: cut off and then drawer on ends with both.
    const { result } = await outcomeOf(() => changeDevicePrinter(change));
    // Compared with undefined and not tested for truth, because null is a proper result: it is
    // what removing the printer gives, and it must reach the state.
    if (result !== undefined) setPrinter(result);
  };

  const choose = () =>
    run(async () => {
      // If this fails, as when the permission is denied, the next line isn't reached: the dialog
      // stays shut and the reason appears in the card.
      setPaired(await pairedPrinters());
      setIsChoosing(true);
    });

  /** Another printer takes over how the one before was switched. */
  const take = ({ address, name }: PairedPrinter) => {
    // Closes at once, without waiting for the storage.
    setIsChoosing(false);
    // With no printer before, cut comes from cutsPaper on an empty object, which gives true, and
    // drawer is false. With one that had cut false and drawer true, the new device gets just
    // those.
    void store((before) => ({
      address,
      name,
      cut: cutsPaper(before ?? {}),
      drawer: before?.drawer === true,
    }));
  };

  const test = (saved: DevicePrinter) =>
    run(async () => {
      // Success is shown only once this has resolved; a failed print skips the snackbar and ends
      // up in the error of the action.
      await printToPrinter(saved, t('printing.testText'));
      show(t('printing.printed'), { tone: 'success' });
    });

  // The switches return the stored value unchanged when it is null, so a late flip can't bring
  // back a printer that has been removed.
  return (
    <AppCard
      icon="bluetooth"
      iconTone="blue"
      title={t('printing.deviceTitle')}
      subtitle={printer?.name ?? t('printing.none')}
      testID="device-printer"
    >
      {printer ? (
        <>
          <SwitchRow
            label={t('printing.cut')}
            description={t('printing.cutHelp')}
            value={cutsPaper(printer)}
            onValueChange={(cut) => void store((stored) => stored && { ...stored, cut })}
            testID="device-printer-cut"
          />
          <SwitchRow
            label={t('printing.drawer')}
            description={t('printing.drawerHelp')}
            value={printer.drawer === true}
            onValueChange={(drawer) => void store((stored) => stored && { ...stored, drawer })}
            testID="device-printer-drawer"
          />
          <AppButton
            icon="printer-outline"
            title={t('printing.test')}
            loading={busy}
            onPress={() => void test(printer)}
            testID="device-printer-test"
          />
          <AppButton
            variant="secondary"
            title={t('printing.change')}
            disabled={busy}
            onPress={() => void choose()}
            testID="device-printer-change"
          />
          <AppButton
            variant="text"
            title={t('printing.remove')}
            onPress={() => void store(() => null)}
            testID="device-printer-remove"
          />
        </>
      ) : (
        <>
          <InfoNote compact>{t('printing.pairFirst')}</InfoNote>
          <AppButton
            icon="bluetooth"
            title={t('printing.choose')}
            loading={busy}
            onPress={() => void choose()}
            testID="device-printer-choose"
          />
        </>
      )}
      <FormError message={error?.message ?? null} />
      <AppDialog
        picker
        scroll
        visible={isChoosing}
        title={t('printing.choose')}
        onDismiss={() => setIsChoosing(false)}
        testID="device-printer-choices"
      >
        {paired.length === 0 ? (
          <InfoNote>{t('printing.nonePaired')}</InfoNote>
        ) : (
          <CardList divided={false}>
            {paired.map((device) => (
              <ListRow
                key={device.address}
                title={device.name}
                description={device.printer ? t('printing.isPrinter') : device.address}
                leading={{ icon: device.printer ? 'printer-outline' : 'bluetooth' }}
                onPress={() => take(device)}
                testID={`device-printer-option-${device.address}`}
              />
            ))}
          </CardList>
        )}
      </AppDialog>
    </AppCard>
  );
}
