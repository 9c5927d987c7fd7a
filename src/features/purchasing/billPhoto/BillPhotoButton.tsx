/*
 * Offers a button that fills the form from a photo, and asks first whether to use the camera or
 * the gallery. The choice hands over a function instead of an image: PhotoChoice wraps the device
 * call, the button closes the dialog, and only then does read get the function to run. Progress
 * and failure come back in through props.
 */
import { useState } from 'react';

import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { FormError } from '@/components/feedback/FormError';
import { AppDialog } from '@/components/overlays/AppDialog';
import { useOcr, type OcrDevice } from '@/devices/photos/useOcr';
import { useT } from '@/i18n/useLanguage';

import type { BillPhoto } from './useBillPhoto';

/** Fills the form from a photo, where the device can take or open one. */
export function BillPhotoButton({
  read,
  isReading,
  failure,
}: Pick<BillPhoto, 'read' | 'isReading' | 'failure'>) {
  const t = useT();
  const { available } = useOcr();
  const [isChoosing, setIsChoosing] = useState(false);
  // Stays below the hooks, which have to run in the same order on every render.
  if (!available) return null;
  return (
    <>
      <AppButton
        fullWidth
        variant="tonal"
        icon="camera-outline"
        title={t(isReading ? 'purchasing.billPhoto.reading' : 'purchasing.billPhoto.fill')}
        loading={isReading}
        disabled={isReading}
        onPress={() => setIsChoosing(true)}
        testID="receipt-photo"
      />
      <FormError message={failure} testID="receipt-photo-error" />
      <PhotoChoice
        visible={isChoosing}
        onTake={(take) => {
          // Closes the choice before read starts the camera or gallery, so that the dialog isn't
          // left open behind it.
          setIsChoosing(false);
          read(take);
        }}
        onDismiss={() => setIsChoosing(false)}
      />
    </>
  );
}

interface PhotoChoiceProps {
  visible: boolean;
  /**
   * Gets a function that has not run yet. Calling ocr.scan() directly in onTake's argument would
   * start the device before the dialog is closed.
   */
  onTake: (take: OcrDevice['scan']) => void;
  onDismiss: () => void;
}

/** Asks where the photo of the bill comes from. */
function PhotoChoice({ visible, onTake, onDismiss }: PhotoChoiceProps) {
  const t = useT();
  // Scanner and picker are checked separately, so a device with just one of them gets one button.
  const { ocr, scanner, picker } = useOcr();
  return (
    <AppDialog
      visible={visible}
      icon="camera-outline"
      title={t('purchasing.billPhoto.chooseTitle')}
      message={t('purchasing.billPhoto.chooseHint')}
      onDismiss={onDismiss}
      testID="bill-photo-choice"
    >
      <ButtonsRow>
        {ocr && scanner && (
          <AppButton
            icon="camera-outline"
            title={t('purchasing.billPhoto.camera')}
            onPress={() => onTake(() => ocr.scan())}
            testID="bill-photo-camera"
          />
        )}
        {ocr && picker && (
          <AppButton
            variant="tonal"
            icon="image-multiple-outline"
            title={t('purchasing.billPhoto.gallery')}
            onPress={() => onTake(() => ocr.pick())}
            testID="bill-photo-gallery"
          />
        )}
      </ButtonsRow>
    </AppDialog>
  );
}
