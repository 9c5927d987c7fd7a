/*
 * Draws one line of the bill and passes its edits on. `BillRow` finds the line in the bill store
 * by key; `Line` adds what the quote, the substitute offers and the raise counts say about it.
 * Edits leave through `changeLine` and `removeLine`, and a refusal in the quote comes back as a
 * mark or holds the options open. The width, scaled by the text size, decides where the controls
 * stand, while the size class decides how tight the line is.
 */
import { memo, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { REVEAL_DELAY_MS, useReveal } from '@/components/layout/useReveal';
import { ListSegment } from '@/components/lists/ListSegment';
import { Collapsible } from '@/components/motion/Collapsible';
import { HIDDEN } from '@/components/motion/hidden';
import { useReducedMotion } from '@/components/motion/useMotion';
import { useStore } from '@/data/useStore';
import { discountError } from '@/features/catalog/products/discountError';
import { useT } from '@/i18n/useLanguage';
import { motion, timing } from '@/theme/motion';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { LineAmount, LineBatches } from './LineBatches';
import { LineOptions, LineQuantity } from './LineFields';
import { LineMarks } from './LineMarks';
import type { BillLine } from '../bill/bill';
import { hasOffer } from '../counter/createSubstituteOffers';
import { useCounter } from '../counter/useCounter';
import { isAboveLimit, lineRefusal } from '../quote/refusalTexts';
import { useQuote } from '../quote/useQuote';

/** At the normal text size: with this much width the name, the quantity and the amount stand in one row. */
const ONE_ROW_WIDTH = 580;
/** With less than this the switch between packs and loose units has a row to itself. */
const SHARED_ROW_WIDTH = 284;

interface BillRowProps {
  lineKey: string;
  /** The line's place on the bill, from 0. */
  index: number;
}

/**
 * One line of the bill on screen, with its price and everything that can be changed about it. It looks after
 * itself, so that typing into it draws nothing else.
 */
export const BillRow = memo(function BillRow({ lineKey, index }: BillRowProps) {
  const { bills } = useCounter();
  // Found by key and not by index, so the row stays with its line when one above it is removed.
  // The index serves the position in the list and the test ID.
  const line = useStore(bills, ({ shown }) => shown.lines.find(({ key }) => key === lineKey));
  // Read from the store because the props stay the same when a line is added below, and `memo`
  // would then keep the old answer.
  const isLast = useStore(bills, ({ shown }) => shown.lines.length === index + 1);
  // The line may have left the store while this row is still rendered. The hooks have to stay
  // above this return.
  if (!line) return null;
  return (
    <ListSegment first={index === 0} last={isLast} inset={0}>
      <Line line={line} testID={`cart-${index}`} />
    </ListSegment>
  );
});

interface LineProps {
  line: BillLine;
  testID: string;
}

/**
 * Apart from `BillRow` so that its hooks run only with an existing line, whose discount sets the
 * first state of the options.
 */
function Line({ line, testID }: LineProps) {
  const t = useT();
  const { sizeClass, contentWidth, fontScale } = useResponsive();
  const reveal = useReveal();
  const { raises, substitutes, replacing, changeLine, removeLine } = useCounter();
  const { key, product, source } = line;
  const { name } = product;
  // Undefined while the quote has nothing for this line; batches and warnings then fall back to
  // empty lists.
  const quoted = useQuote(({ quotedLines }) => quotedLines[key]);
  // The quote names a single refused line, so the other rows get null here even though the error
  // is set.
  const refusal = useQuote(({ refusedLine, error }) => (refusedLine === key ? error : null));
  // Shortage is kept by product: two lines of the same product both show it.
  const isShort = useQuote(({ shortProducts }) => shortProducts.includes(product.id));
  const isReplaceable = useStore(substitutes, (state) => hasOffer(state, product.id));
  // Counts from 0 for a line that was never raised; a change of the count sets off the flash.
  const flashKey = useStore(raises, (times) => times[key] ?? 0);
  const substitutesButton = useRef<View>(null);
  // The view around the options. It has `collapsable={false}` because React Native may otherwise
  // drop a view that only does layout, and the ref would have no native view behind it.
  const options = useRef<View>(null);
  // The discount counts only on the first render: a line that arrives with one starts unfolded,
  // and clearing it later doesn't fold the options.
  const [isUnfolded, setIsUnfolded] = useState(line.discount.trim() !== '');
  // What has to be corrected can't be folded away.
  const isDiscountRefused = isAboveLimit(refusal);
  // Worked out on each render and not stored, so the options open by themselves when a discount
  // turns out invalid or above the limit.
  const isOpen = isUnfolded || discountError(line.discount) !== null || isDiscountRefused;
  const isCompact = sizeClass === 'compact';
  // Larger text needs more room: at a font scale of 1.5 one row takes 580 × 1.5 = 870. This is
  // independent of `isCompact`, so the layout below allows for both at once.
  const isOneRow = contentWidth >= ONE_ROW_WIDTH * fontScale;
  const isSharedRow = contentWidth >= SHARED_ROW_WIDTH * fontScale;
  // The widest case has to be asked first, since its widths pass the second test too. At normal
  // text size 600 gives 'inRow', 400 'sharedRow' and 250 'wholeRow'.
  const place = isOneRow ? 'inRow' : isSharedRow ? 'sharedRow' : 'wholeRow';
  const batches = quoted?.batches ?? [];

  const change = (patch: Partial<BillLine>) => changeLine(key, patch);
  // Turns round what is seen, not what is stored. While an error holds the options open, a press
  // stores false, so they fold once the error is gone.
  const toggle = () => {
    setIsUnfolded(!isOpen);
    // Folded options are not kept mounted, so the ref may still be empty at this moment. It is
    // read inside the callback, after the delay, when they have had time to appear.
    if (!isOpen) setTimeout(() => reveal(options.current), REVEAL_DELAY_MS);
  };
  // Made once and placed by the layout. The amount appears in exactly one spot: in the head for
  // one row, among the details when compact, otherwise beside the quantity. A changed condition
  // below must keep it that way.
  const amount = <LineAmount batches={batches} />;
  const quantity = <LineQuantity line={line} place={place} onChange={change} testID={testID} />;

  return (
    <View style={isCompact ? styles.compactLine : [styles.line, isOneRow && styles.flatLine]} testID={testID}>
      <AddedFlash flashKey={flashKey} />
      <View style={[styles.head, isOneRow && styles.oneRow]}>
        <View style={[styles.texts, isOneRow && styles.rowTexts, isCompact && styles.compactTexts]}>
          <Text variant="titleMedium">{name}</Text>
          <LineMarks
            product={product}
            source={source}
            isShort={isShort}
            refusal={lineRefusal(refusal)}
            warnings={quoted?.warnings ?? []}
            testID={testID}
          />
          {isReplaceable && (
            <AppButton
              ref={substitutesButton}
              size="sm"
              variant="text"
              ownLine
              icon="swap-horizontal"
              title={t('billing.line.substitutes')}
              accessibilityHint={t('billing.line.substitutesHint')}
              onPress={() => replacing.set({ lineKey: key, opener: substitutesButton })}
              testID={`${testID}-substitutes`}
            />
          )}
        </View>
        {isOneRow && quantity}
        {isOneRow && <View style={styles.rowAmount}>{amount}</View>}
        {isCompact && (
          <AppIconButton
            size="sm"
            icon={isOpen ? 'chevron-up' : 'chevron-down'}
            accessibilityLabel={t('billing.line.moreOptions')}
            aria-expanded={isOpen}
            onPress={toggle}
            testID={`${testID}-options`}
          />
        )}
        <AppIconButton
          size={isCompact ? 'sm' : 'md'}
          icon="close"
          accessibilityLabel={t('billing.line.remove', { name })}
          onPress={() => removeLine(key)}
          testID={`${testID}-remove`}
        />
      </View>
      {!isOneRow && (
        <View
          style={[
            styles.controls,
            place === 'wholeRow' && styles.wrapped,
            isCompact && styles.compactControls,
          ]}
        >
          {quantity}
          {!isCompact && <View style={styles.wideAmount}>{amount}</View>}
        </View>
      )}
      <View style={styles.details}>
        <LineBatches batches={batches} isRefused={refusal !== null || isShort} testID={testID} />
        {isCompact && !isOneRow && amount}
        {!isCompact && (
          <DisclosureButton
            size="sm"
            title={t(isOpen ? 'billing.line.fewerOptions' : 'billing.line.moreOptions')}
            expanded={isOpen}
            onPress={toggle}
            testID={`${testID}-options`}
          />
        )}
      </View>
      <Collapsible expanded={isOpen} keepMounted={false}>
        <View ref={options} collapsable={false}>
          <LineOptions line={line} isDiscountRefused={isDiscountRefused} onChange={change} testID={testID} />
        </View>
      </Collapsible>
    </View>
  );
}

interface AddedFlashProps {
  /** Flashes each time it changes. */
  flashKey: number;
}

/**
 * A whole flash takes 120 + 180 = 300 ms.
 */
const IN_MS = 120;
const OUT_MS = 180;

/** Lights up the line whose product has been added once more. */
function AddedFlash({ flashKey }: AddedFlashProps) {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  // Made once by the initialiser and kept between renders; a new value on each render would part
  // the view from the running animation.
  const [opacity] = useState(() => new Animated.Value(0));
  // Starts with the current key: a row that mounts with a count of 2 stays still until the count
  // becomes 3.
  const shownKey = useRef(flashKey);

  const flash = useEffectEvent(() => {
    // Returns nothing here, which is why the effect calls `start` and `stop` with `?.`.
    if (reduced) return;
    // A flash that was cut short leaves the layer half visible, so the next one begins from 0
    // again.
    opacity.setValue(0);
    return Animated.sequence([
      timing(opacity, 1, { duration: IN_MS }),
      timing(opacity, 0, { duration: OUT_MS, easing: motion.easing.decelerate }),
    ]);
  });

  useEffect(() => {
    if (shownKey.current === flashKey) return;
    // Noted even when no flash follows, so an effect that runs again with the same key ends at the
    // check above.
    shownKey.current = flashKey;
    const flashing = flash();
    flashing?.start();
    // Stops the old sequence before the next key starts its own, so two of them don't drive the
    // same opacity.
    return () => flashing?.stop();
  }, [flashKey]);

  return (
    <Animated.View
      {...HIDDEN}
      style={[styles.layer, { opacity, backgroundColor: colors.primaryContainer }]}
    />
  );
}

/**
 * The flash layer covers the whole line but takes no touches, so the buttons and fields keep
 * working during a flash.
 */
const styles = StyleSheet.create({
  line: { padding: spacing.lg, paddingTop: spacing.sm, gap: spacing.sm },
  flatLine: { paddingBottom: spacing.sm, gap: spacing.xs },
  /** Three of them fit on a small phone between the search and the payment. */
  compactLine: { paddingHorizontal: spacing.md, paddingVertical: spacing.xs },
  /** The icons, not the room around them, line up with what is below. */
  head: { flexDirection: 'row', alignItems: 'flex-start', marginRight: -spacing.md },
  oneRow: { gap: spacing.sm },
  texts: { flex: 1, gap: spacing.xs, paddingVertical: spacing.md },
  rowTexts: { paddingBottom: 0 },
  compactTexts: { minHeight: 40, justifyContent: 'center', paddingVertical: 0 },
  controls: { flexDirection: 'row', alignItems: 'flex-end', gap: spacing.md },
  wrapped: { flexWrap: 'wrap' },
  compactControls: { alignItems: 'flex-start', columnGap: spacing.sm, paddingBottom: spacing.xs / 2 },
  wideAmount: { flexGrow: 1, minHeight: 48, justifyContent: 'center' },
  details: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  rowAmount: { minWidth: 80, minHeight: 48, justifyContent: 'center' },
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
