/*
 * Draws the choice of the day above the bills, with a button for the credit notes when onOpenNotes
 * is given. The chosen day isn't kept here: it comes in as date, and a new choice goes out through
 * onChoose. Today and yesterday go out at once, while the third chip only opens a dialog whose
 * confirmed date follows. The parent calls useRoomyHeader itself to decide whether to pass
 * onOpenNotes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { DateField } from '@/components/fields/DateField';
import { useResponsive } from '@/components/layout/useResponsive';
import { FilterChips } from '@/components/lists/FilterChips';
import { AppDialog } from '@/components/overlays/AppDialog';
import type { DialogControl } from '@/components/overlays/OpenModal';
import { useOpening } from '@/components/overlays/useDialogAbout';
import { isIsoDate, nearDate } from '@/format/dates';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { choiceOf, kindOfDay, type DayChoice } from './dayInvoices';

interface DayHeaderProps {
  date: string;
  today: string;
  onChoose: (choice: DayChoice) => void;
  /** The credit notes are open. */
  showsNotes: boolean;
  /** Only where the way to the credit notes has room here. */
  onOpenNotes?: () => void;
}

const ROOMY = 460;
const LARGEST_FONT_SCALE = 1.5;

/** Whether the button for the credit notes fits beside the choice of the day. */
export function useRoomyHeader(): boolean {
  const { contentWidth, fontScale } = useResponsive();
  // Larger text needs more width, but only up to the cap: at a font scale of 1.2 the limit is 552,
  // and from 1.5 on it stays at 690. A scale below 1 lowers it, to 414 at 0.9.
  return contentWidth >= ROOMY * Math.min(fontScale, LARGEST_FONT_SCALE);
}

/** Chooses the day whose bills are shown. */
export function DayHeader({ date, today, onChoose, showsNotes, onOpenNotes }: DayHeaderProps) {
  const t = useT();
  const [isChoosing, setIsChoosing] = useState(false);
  // Serves as the key of OtherDay: a new value mounts the dialog afresh, so what was typed before
  // is dropped.
  const opening = useOpening(isChoosing);
  const kind = kindOfDay(date, today);
  // While another day is shown, its chip carries that day's name; otherwise it has a general
  // label.
  const other =
    kind === 'other'
      ? {
          label: nearDate(date, today),
          icon: 'calendar',
          accessibilityLabel: t('invoices.list.dayA11y', { date: nearDate(date, today) }),
        }
      : { label: t('invoices.list.otherDay') };

  // The chips follow kind, not the press. Pressing the third one leaves the selection as it is
  // until a date is confirmed, so dismissing the dialog changes nothing.
  return (
    <>
      <View style={styles.row}>
        <FilterChips
          accessibilityLabel={t('invoices.list.day')}
          options={[
            { value: 'today', label: t('invoices.list.today') },
            { value: 'yesterday', label: t('invoices.list.yesterday') },
            { value: 'other', ...other },
          ]}
          value={kind}
          onChange={(pressed) => (pressed === 'other' ? setIsChoosing(true) : onChoose(pressed))}
          testID="invoices-day"
        />
        {onOpenNotes && (
          <AppButton
            size="sm"
            variant={showsNotes ? 'primary' : 'tonal'}
            title={t('invoices.list.creditNotes')}
            onPress={onOpenNotes}
            testID="invoices-credit-notes"
          />
        )}
      </View>
      <OtherDay
        key={opening}
        visible={isChoosing}
        date={date}
        today={today}
        onDismiss={() => setIsChoosing(false)}
        onChoose={(chosen) => {
          setIsChoosing(false);
          // The dialog gives a plain date, while the parent expects a DayChoice, so it is
          // converted here against the same today that the chips use.
          onChoose(choiceOf(chosen, today));
        }}
      />
    </>
  );
}

interface OtherDayProps extends DialogControl {
  date: string;
  today: string;
  onChoose: (date: string) => void;
}

function OtherDay({ date, today, onChoose, ...dialog }: OtherDayProps) {
  const t = useT();
  // Takes date as its start on mount only; a later change of the prop doesn't reach the draft.
  const [typed, setTyped] = useState(date);
  // Dates written year first with leading zeros sort as text in calendar order, so a plain >
  // compares days. The format is checked first because half-typed text such as "9" would also sort
  // after today.
  const isFuture = isIsoDate(typed) && typed > today;
  // Unfinished text only disables the confirm button, without a message; a future day disables it
  // and shows the error too. So onChoose gets nothing but a well-formed date up to today.
  return (
    <AppDialog
      {...dialog}
      title={t('invoices.list.chooseDayTitle')}
      confirmLabel={t('invoices.list.chooseDayConfirm')}
      confirmDisabled={!isIsoDate(typed) || isFuture}
      onConfirm={() => onChoose(typed)}
      testID="invoices-other-day"
    >
      <DateField
        label={t('invoices.list.dayField')}
        value={typed}
        onChangeText={setTyped}
        max={today}
        keyboardType="numbers-and-punctuation"
        error={isFuture ? t('invoices.list.futureDay') : null}
        testID="invoices-date"
      />
    </AppDialog>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: spacing.sm,
  },
});
