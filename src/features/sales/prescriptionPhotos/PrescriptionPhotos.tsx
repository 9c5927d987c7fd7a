/*
 * Shows buttons for the prescription pages kept with a bill, opens a page in a dialog, and adds
 * new ones after consent. Pages are known only by their count on the invoice and are fetched one
 * at a time when pressed. Adding takes a photo, uploads it and, if that fails, compares the bill's
 * page count with the earlier one to find out whether the page arrived after all. The parent then
 * reloads the invoice, which brings the new count back in as a prop.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';

import { isUnanswered } from '@/api/ApiError';
import { formMessage } from '@/api/formErrors';
import { AppButton } from '@/components/buttons/AppButton';
import { ButtonsRow } from '@/components/buttons/ButtonsRow';
import { AppCard } from '@/components/cards/AppCard';
import { FormError } from '@/components/feedback/FormError';
import { InfoNote } from '@/components/feedback/InfoNote';
import { useSnackbar } from '@/components/feedback/useSnackbar';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { AppDialog } from '@/components/overlays/AppDialog';
import { doneAfterAll, outcomeOf } from '@/data/outcomeOf';
import { useAction } from '@/data/useAction';
import { useOcr } from '@/devices/photos/useOcr';
import { useT } from '@/i18n/useLanguage';
import { useAuth } from '@/session/useAuth';

import { fetchPage, keepPage, mayAddPage, type PrescriptionPage } from './prescriptionPage';
import { fetchInvoice, type SalesInvoice } from '../invoices/salesInvoice';

interface PrescriptionPhotosProps {
  invoice: SalesInvoice;
  /** There may be a further page. */
  onChange: () => void;
}

/** The pages of a prescription that are kept with a bill. */
export function PrescriptionPhotos({ invoice, onChange }: PrescriptionPhotosProps) {
  const t = useT();
  const { api, can } = useAuth();
  const { available } = useOcr();
  const viewing = useAction();
  // Kept apart from isShown so that closing only hides the dialog: the photo and its title stay in
  // place until another page is opened.
  const [shown, setShown] = useState<PrescriptionPage & { page: number }>();
  const [isShown, setIsShown] = useState(false);
  const [isAdding, setIsAdding] = useState(false);
  // Pages are numbered from 1 up to this count, so the invoice needs no list of them.
  const count = invoice.prescriptionPhotos ?? 0;
  // The bill, the user's permission and the device must all allow it. Viewing kept pages depends
  // on none of the three.
  const canAdd = mayAddPage(invoice) && can('sales.create') && available;

  const view = async (page: number) => {
    const photo = await viewing.run(() => fetchPage(api, invoice.id, page));
    // No photo means that the fetch failed; the dialog stays shut and the error shows below the
    // buttons.
    if (!photo) return;
    setShown({ ...photo, page });
    setIsShown(true);
  };

  // isAdding keeps the card mounted if canAdd turns false while the dialog is open. Otherwise a
  // first page being added could lose its dialog, and any error in it, halfway.
  if (count === 0 && !canAdd && !isAdding) return null;
  const title = t('invoices.rxPhotos.page', { page: shown?.page });
  return (
    <AppCard
      icon="file-image-outline"
      title={t('invoices.rxPhotos.title')}
      subtitle={t('invoices.rxPhotos.subtitle', { count })}
    >
      <ButtonsRow>
        {Array.from({ length: count }, (_, index) => (
          <AppButton
            key={index}
            variant="tonal"
            title={t('invoices.rxPhotos.page', { page: index + 1 })}
            loading={viewing.busy}
            onPress={() => void view(index + 1)}
            testID={`prescription-page-${index + 1}`}
          />
        ))}
        {canAdd && (
          <AppButton
            variant="secondary"
            icon="camera-plus-outline"
            title={t('invoices.rxPhotos.add')}
            onPress={() => setIsAdding(true)}
            testID="prescription-add"
          />
        )}
      </ButtonsRow>
      <FormError message={formMessage(viewing.error)} />
      <AppDialog
        scroll
        visible={isShown}
        title={title}
        cancelLabel={t('common.actions.done')}
        onDismiss={() => setIsShown(false)}
      >
        {shown && (
          <Image
            accessible
            role="img"
            aria-label={title}
            resizeMode="contain"
            source={{ uri: `data:${shown.mediaType};base64,${shown.imageBase64}` }}
            style={styles.photo}
          />
        )}
        <InfoNote>{t('invoices.rxPhotos.private')}</InfoNote>
      </AppDialog>
      <AddPage
        invoiceId={invoice.id}
        count={count}
        visible={isAdding}
        onDismiss={() => setIsAdding(false)}
        onChange={onChange}
      />
    </AppCard>
  );
}

/**
 * count must be the number from before the upload, since the check after a failure measures
 * against it.
 */
interface AddPageProps {
  invoiceId: string;
  /** How many pages are kept already. */
  count: number;
  visible: boolean;
  onDismiss: () => void;
  onChange: () => void;
}

/** Asks for the patient's consent each time, then takes the photo. */
function AddPage({ invoiceId, count, visible, onDismiss, onChange }: AddPageProps) {
  const t = useT();
  const { api } = useAuth();
  const { show } = useSnackbar();
  const { ocr, scanner } = useOcr();
  const { run, busy, error, setError } = useAction();
  // Lives as long as AddPage, which stays mounted while hidden, so it has to be reset by hand.
  const [hasAgreed, setHasAgreed] = useState(false);

  // Serves both dismissing and success. Without the resets the next page would start with the last
  // patient's consent and an old error.
  const close = () => {
    setHasAgreed(false);
    setError(null);
    onDismiss();
  };
  const add = async () => {
    // Three results are told apart: 'givenUp' when no photo was taken, true when the page is kept,
    // and a falsy value when it failed.
    const kept = await run(async () => {
      const capture = await (scanner ? ocr?.scan() : ocr?.pick());
      const photo = capture?.image;
      if (!photo?.base64) return 'givenUp';
      // Made once from one photo, so the second try below sends the very same image.
      const keep = () => keepPage(api, invoiceId, photo);
      // Another photo of the same page would be a further one, and none can be removed.
      return doneAfterAll(keep, async (lost) => {
        // Asks the server for the present count. With 4 pages before and 4 now, nothing arrived
        // and the failure stands; with 5, a page was added by someone.
        const isMore = ((await fetchInvoice(api, invoiceId)).prescriptionPhotos ?? 0) > count;
        // A refusal that did come back is final, even if the count has grown: that page must be
        // another person's.
        if (!isMore || !isUnanswered(lost)) return false;
        // The further page may be a colleague's. The server knows, unless it is still silent.
        const { failure } = await outcomeOf(keep);
        // Sending again settles whose page it is. Success means kept, and an answered refusal
        // means not kept. If this try goes unanswered too, the grown count is taken as enough.
        return !failure || isUnanswered(failure);
      });
    });
    // Must come before the next test, as this string is truthy and would count as kept. The dialog
    // stays open with the consent still given, and nothing is reloaded.
    if (kept === 'givenUp') return;
    if (kept) {
      show(t('invoices.rxPhotos.added'), { tone: 'success' });
      close();
    }
    // Runs after a failure too, since the bill may have gained a page meanwhile. The reload gives
    // the next try an up-to-date count to compare with.
    onChange();
  };

  return (
    <AppDialog
      visible={visible}
      title={t('invoices.rxPhotos.askTitle')}
      message={t('invoices.rxPhotos.askBody')}
      confirmLabel={t(scanner ? 'invoices.rxPhotos.take' : 'invoices.rxPhotos.choose')}
      confirmDisabled={!hasAgreed}
      loading={busy}
      onConfirm={() => void add()}
      onDismiss={close}
      testID="prescription-consent"
    >
      <SwitchRow
        label={t('invoices.rxPhotos.agreed')}
        value={hasAgreed}
        onValueChange={setHasAgreed}
        testID="prescription-agreed"
      />
      <FormError message={formMessage(error)} />
    </AppDialog>
  );
}

/**
 * A fixed height is needed because an image from a data URI has no size of its own in the layout;
 * resizeMode "contain" fits the whole page into it without cropping.
 */
const PHOTO_HEIGHT = 440;

const styles = StyleSheet.create({
  photo: { width: '100%', height: PHOTO_HEIGHT },
});
