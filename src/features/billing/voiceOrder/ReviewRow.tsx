/*
 * Draws one line of a spoken order for the cashier to check, and keeps no state of its own:
 * choices and edits go up through `onChoose` and `onChange`, and come back as a new `row`. A row
 * first shows its candidates, then the chosen one, and gets its fields for quantity and pack only
 * when the full product is there. Whether a pharmacist is needed is worked out from whatever
 * product is shown, so the warning can appear before those fields do.
 */
import type { StatusTone } from '@/components/display/statusTone';
import { InfoNote } from '@/components/feedback/InfoNote';
import type { ProductSummary } from '@/features/catalog/products/product';
import { needsPharmacist, type Schedule } from '@/features/catalog/products/schedules';
import type { TextKey, Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';

import type { ParsedOrderItem } from './parseOrder';
import type { VoiceOrderRow } from './voiceOrderRow';
import { ProductChoice, ReviewCard, ReviewFields, ReviewText } from '../lineReview/ReviewCard';

interface ReviewRowProps {
  row: VoiceOrderRow;
  index: number;
  /** The user is a pharmacist and may confirm scheduled medicines. */
  canConfirmScheduled: boolean;
  onChoose: (candidate: ProductSummary) => void;
  /**
   * Takes only the fields that change, as in `{ changing: true }` when the choice is opened again.
   */
  onChange: (patch: Partial<VoiceOrderRow>) => void;
}

/**
 * Typed by every status, so that a new one doesn't compile until it has a tone and a label.
 */
const STATUS: Record<VoiceOrderRow['status'], { tone: StatusTone; label: TextKey }> = {
  searching: { tone: 'neutral', label: 'voice.row.searching' },
  matched: { tone: 'success', label: 'voice.row.matched' },
  chosen: { tone: 'info', label: 'voice.row.chosen' },
  ambiguous: { tone: 'warning', label: 'voice.row.chooseOne' },
  unmatched: { tone: 'neutral', label: 'voice.row.notInCatalog' },
  error: { tone: 'error', label: 'voice.row.notSearched' },
};

/** One medicine of a spoken order: what was said, what it stands for, and how much of it goes on the bill. */
export function ReviewRow({ row, index, canConfirmScheduled, onChoose, onChange }: ReviewRowProps) {
  const t = useT();
  const { line, status, reason, candidates, product, changing } = row;
  const testID = `voice-line-${index}`;
  // After a choice the full product may still be on its way; until then the candidate with the
  // chosen id stands in, so the name shows at once. Null when nothing is chosen.
  const shown = product ?? candidates.find(({ id }) => id === row.chosenId) ?? null;
  const isPharmacists = needsPharmacist(shown);
  // The medicine needs a pharmacist and this user isn't one. It picks the wording of the note and
  // is handed on to the fields; a pharmacist is asked to tick the line instead.
  const isBlocked = isPharmacists && !canConfirmScheduled;

  return (
    <ReviewCard
      name={line.term}
      nameTestID={`${testID}-term`}
      details={
        <ReviewText>{t('voice.row.said', { text: line.text, quantity: saidAmount(t, line) })}</ReviewText>
      }
      status={{ tone: STATUS[status].tone, label: t(STATUS[status].label) }}
      faded={status === 'unmatched'}
      testID={testID}
    >
      {reason && (
        <ReviewText testID={`${testID}-reason`}>
          {status === 'unmatched' ? t('voice.row.notAdded', { reason }) : reason}
        </ReviewText>
      )}
      <ProductChoice
        chosen={shown}
        choices={candidates.map((candidate) => ({
          id: candidate.id,
          name: candidate.name,
          description: describe(t, candidate),
          // Hands over the summary from the search, not the full product that the fields below
          // need.
          onChoose: () => onChoose(candidate),
        }))}
        isOpen={changing || (status === 'ambiguous' && !shown)}
        question={t('voice.row.whichOne')}
        onOpen={() => onChange({ changing: true })}
        texts="voice.row"
        testID={testID}
      />
      {shown && isPharmacists && (
        <InfoNote compact tone="warning" icon="shield-account-outline" testID={`${testID}-pharmacist`}>
          {t(isBlocked ? 'voice.row.pharmacistOnly' : 'voice.row.pharmacistTick', {
            schedule: scheduleLabel(t, shown.schedule),
          })}
        </InfoNote>
      )}
      {product && !changing && (
        <ReviewFields
          line={row}
          product={product}
          needsPharmacist={isPharmacists}
          isBlocked={isBlocked}
          onChange={onChange}
          texts="voice.row"
          testID={testID}
        />
      )}
    </ReviewCard>
  );
}

/** "2 strips", but "0.5 strip". */
function saidAmount(t: Translate, { quantity, unit }: ParsedOrderItem): string {
  if (quantity === null) return t('voice.row.quantityNotHeard');
  // `count` only picks between the singular and plural wording, while `n` is the number shown: 0.5
  // goes in as 1 and reads "0.5 strip", 1.5 goes in as 2. Without a unit the bare number is shown.
  return unit ? t(`voice.units.${unit}`, { count: quantity > 1 ? 2 : 1, n: quantity }) : String(quantity);
}

/**
 * Parts that are missing are filtered out before joining, so no separator is left dangling; a
 * medicine that isn't scheduled says nothing about it.
 */
function describe(t: Translate, { genericName, defaultPackName, schedule }: ProductSummary): string {
  const isScheduled = schedule && schedule !== 'NotScheduled';
  return [genericName, defaultPackName, isScheduled && scheduleLabel(t, schedule)]
    .filter(Boolean)
    .join(' · ');
}

function scheduleLabel(t: Translate, schedule: Schedule): string {
  // A schedule without a text of its own is shown by its raw name.
  return t(`catalog.schedules.${schedule}`, { defaultValue: schedule });
}
