/*
 * Draws the card of one written medicine, from the words on the paper to the quantity for the
 * bill. The row decides what is visible: a reason if nothing matched, a choice of products while
 * one is open, and the fields once a product has loaded. The card changes nothing itself; a chosen
 * candidate and patches to the row go up to the parent, whose new row is then drawn.
 */
import type { StatusTone } from '@/components/display/statusTone';
import { InfoNote } from '@/components/feedback/InfoNote';
import { needsPharmacist } from '@/features/catalog/products/schedules';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import type { ReadingCandidate } from './prescriptionReading';
import type { PrescriptionRow } from './prescriptionRow';
import { lineSummary, scheduleLabel } from './prescriptionTexts';
import { ProductChoice, ReviewCard, ReviewFields, ReviewText } from '../lineReview/ReviewCard';

interface WrittenMedicineProps {
  row: PrescriptionRow;
  index: number;
  /** The user is a pharmacist and may confirm scheduled medicines. */
  canConfirmScheduled: boolean;
  onChoose: (candidate: ReadingCandidate) => void;
  onChange: (patch: Partial<PrescriptionRow>) => void;
}

/**
 * Typed over every status of a row, so a new status doesn't compile until it has a tone.
 */
const TONES: Record<PrescriptionRow['status'], StatusTone> = {
  matched: 'success',
  chosen: 'info',
  ambiguous: 'warning',
  unmatched: 'neutral',
};

/** One medicine of a prescription: what is written, what it stands for, and how much of it goes on the bill. */
export function WrittenMedicine({
  row,
  index,
  canConfirmScheduled,
  onChoose,
  onChange,
}: WrittenMedicineProps) {
  const t = useT();
  const { line, status, error, candidates, chosen, product, changing, loading } = row;
  const { text, reason } = line;
  // Built from the position, not from the row's key: the first card is `rx-line-0`.
  const testID = `rx-line-${index}`;
  const summary = lineSummary(line);
  const isUnmatched = status === 'unmatched';
  // Both are asked because `chosen` is there before `product` has loaded: the warning already
  // shows while the product is being opened, and a sign on either one is enough.
  const isPharmacists = needsPharmacist(product) || needsPharmacist(chosen);
  // For a pharmacist the note asks for a tick; for anyone else it says that the line is blocked,
  // and the fields are told so too.
  const isBlocked = isPharmacists && !canConfirmScheduled;

  // An ambiguous row keeps its choices open until one is taken; later they open again only through
  // `changing`, which hides the fields meanwhile so that no quantity is edited for a product about
  // to be replaced. The stock note needs `chosen`, since the units are known from the candidate.
  return (
    <ReviewCard
      name={line.nameAsWritten}
      nameTestID={`${testID}-name`}
      details={
        <>
          {text && <ReviewText>{t('prescriptions.line.written', { text })}</ReviewText>}
          {summary && <ReviewText testID={`${testID}-dose`}>{summary}</ReviewText>}
        </>
      }
      status={{ tone: TONES[status], label: t(`prescriptions.status.${status}`) }}
      faded={isUnmatched}
      testID={testID}
    >
      {isUnmatched && (
        <ReviewText testID={`${testID}-reason`}>
          {reason
            ? t('prescriptions.line.reasonNotAdded', { reason })
            : t('prescriptions.line.notFoundNotAdded')}
        </ReviewText>
      )}
      {error && (
        <ReviewText isError testID={`${testID}-error`}>
          {error}
        </ReviewText>
      )}
      <ProductChoice
        chosen={chosen && { id: chosen.productId, name: chosen.name }}
        choices={candidates.map((candidate) => ({
          id: candidate.productId,
          name: candidate.name,
          description: describe(t, candidate),
          // The choice list gets only id, name and description, so this closure keeps the full
          // candidate for the parent.
          onChoose: () => onChoose(candidate),
        }))}
        isOpen={changing || (status === 'ambiguous' && !chosen)}
        question={reason ? t('prescriptions.line.reasonWhich', { reason }) : t('prescriptions.line.which')}
        onOpen={() => onChange({ changing: true })}
        texts="prescriptions.line"
        testID={testID}
      />
      {isPharmacists && (
        <InfoNote compact tone="warning" icon="shield-account-outline" testID={`${testID}-pharmacist`}>
          {t(isBlocked ? 'prescriptions.line.pharmacistBlocked' : 'prescriptions.line.pharmacistTick', {
            schedule: scheduleLabel(product ?? chosen),
          })}
        </InfoNote>
      )}
      {loading && <ReviewText>{t('prescriptions.line.opening')}</ReviewText>}
      {product && !changing && (
        <>
          {chosen && !hasStock(chosen) && (
            <ReviewText testID={`${testID}-stock`}>{t('prescriptions.line.noneInStock')}</ReviewText>
          )}
          <ReviewFields
            line={row}
            product={product}
            needsPharmacist={isPharmacists}
            isBlocked={isBlocked}
            onChange={onChange}
            texts="prescriptions.line"
            testID={testID}
          />
        </>
      )}
    </ReviewCard>
  );
}

/**
 * One sellable unit is enough; 0 counts as none.
 */
function hasStock({ sellableUnits }: ReadingCandidate): boolean {
  return sellableUnits > 0;
}

/**
 * Joins what tells similar candidates apart, dropping parts that are empty or false. A generic
 * name 'Paracetamol' with the pack 'Strip of 10', no pharmacist needed and 0 units gives
 * "Paracetamol · Strip of 10 · " and the text for no stock.
 */
function describe(t: Translate, candidate: ReadingCandidate): string {
  return [
    candidate.genericName,
    candidate.defaultPackName,
    needsPharmacist(candidate) && scheduleLabel(candidate),
    !hasStock(candidate) && t('prescriptions.line.noneInStockHere'),
  ]
    .filter(Boolean)
    .join(' · ');
}
