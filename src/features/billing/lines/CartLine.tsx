/*
 * Draws one line of the bill and routes each edit of it to the owner. The line itself isn't held
 * here: the controls and options send patches up through onChange under the line's key, and the
 * new values are expected back in the line prop. Batches and the amount are drawn from the priced
 * quote lines, so they follow the server and not what has just been typed. The only state kept is
 * whether the options are open. The size class decides where the amount stands and which button
 * opens the options.
 */
import { useRef, useState, type Ref } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppButton } from '@/components/buttons/AppButton';
import { AppIconButton } from '@/components/buttons/AppIconButton';
import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { useResponsive } from '@/components/layout/useResponsive';
import { REVEAL_DELAY_MS, useReveal } from '@/components/layout/useReveal';
import { Collapsible } from '@/components/motion/Collapsible';
import { useT } from '@/i18n/useLanguage';
import { spacing } from '@/theme/tokens';

import { AddedFlash } from './AddedFlash';
import { LineAmount } from './LineAmount';
import { LineBatches } from './LineBatches';
import { LineControls } from './LineControls';
import { LineMarks } from './LineMarks';
import { LineOptions } from './LineOptions';
import type { BillLine } from '../bill/billLine';
import type { QuoteLine, QuoteWarning } from '../quote/saleQuote';

export interface CartLineProps {
  line: BillLine;
  /** From 0. */
  index: number;
  /** What the server would take of which batch; empty while it has not said. */
  priced: readonly QuoteLine[];
  warnings: readonly QuoteWarning[];
  /** The server has less of the product than the line asks for. */
  short: boolean;
  /** Grows each time the same product is added again. */
  flashKey: number;
  /** The cashier's own limit; 0 for none. */
  maxDiscountPercent: number;
  /**
   * The patch carries just the changed fields, such as { quantity: '3' }, so the owner has to
   * merge it into the line with that key.
   */
  onChange: (lineKey: string, patch: Partial<BillLine>) => void;
  onRemove: (lineKey: string) => void;
  /** Only when something could take the product's place. */
  onSubstitutes?: (lineKey: string) => void;
  /** The button that opens the substitutes. */
  substitutesRef?: Ref<View>;
}

/** One line of the bill, with its price and everything that can be changed about it. */
export function CartLine({
  line,
  index,
  priced,
  warnings,
  short,
  flashKey,
  maxDiscountPercent,
  onChange,
  onRemove,
  onSubstitutes,
  substitutesRef,
}: CartLineProps) {
  const t = useT();
  const { sizeClass } = useResponsive();
  const reveal = useReveal();
  // Points at the View around the options, which reveal is given after opening. That View has
  // collapsable={false}, because Android may otherwise flatten a plain wrapper away and leave
  // nothing native to measure.
  const options = useRef<View>(null);
  // A line that arrives with a discount, say '10', starts open so that the discount is seen; '' or
  // spaces start closed. The value is read on the first render only, so clearing the discount
  // later doesn't shut the options under the cashier's fingers.
  const [isOpen, setIsOpen] = useState(line.discount.trim() !== '');
  const isCompact = sizeClass === 'compact';
  // Follows the position, so it shifts when an earlier line is removed. Callbacks use the line's
  // key instead, which doesn't depend on the order.
  const testID = `cart-${index}`;
  const { key, product, source } = line;
  const { name } = product;

  // Binds the key, so that the controls and options can send patches without knowing which line
  // they belong to.
  const change = (patch: Partial<BillLine>) => onChange(key, patch);
  // In this closure isOpen is still the value from before the press, so !isOpen in the second
  // check means the options are opening. They aren't mounted while closed (keepMounted is false),
  // so the ref is read inside the timer, once they have had time to appear; read at the press, it
  // would still be null. Closing reveals nothing.
  const toggle = () => {
    setIsOpen(!isOpen);
    if (!isOpen) setTimeout(() => reveal(options.current), REVEAL_DELAY_MS);
  };
  // Made once and placed in one of two spots: beside the controls on wider screens, in the row of
  // the batches on compact ones.
  const amount = <LineAmount batches={priced} />;

  return (
    <View style={styles.line} testID={testID}>
      <AddedFlash flashKey={flashKey} />
      <View style={styles.head}>
        <View style={styles.texts}>
          <Text variant="titleMedium">{name}</Text>
          <LineMarks product={product} source={source} isShort={short} warnings={warnings} testID={testID} />
          {onSubstitutes && (
            <AppButton
              ref={substitutesRef}
              size="sm"
              variant="text"
              icon="swap-horizontal"
              title={t('billing.line.substitutes')}
              accessibilityHint={t('billing.line.substitutesHint')}
              onPress={() => onSubstitutes(key)}
              style={styles.substitutes}
              testID={`${testID}-substitutes`}
            />
          )}
        </View>
        {isCompact && (
          <AppIconButton
            icon={isOpen ? 'chevron-up' : 'chevron-down'}
            accessibilityLabel={t('billing.line.moreOptions')}
            aria-expanded={isOpen}
            onPress={toggle}
            testID={`${testID}-options`}
          />
        )}
        <AppIconButton
          icon="close"
          accessibilityLabel={t('billing.line.remove', { name })}
          onPress={() => onRemove(key)}
          testID={`${testID}-remove`}
        />
      </View>
      <View style={styles.controls}>
        <LineControls line={line} onChange={change} testID={testID} />
        {!isCompact && <View style={styles.wideAmount}>{amount}</View>}
      </View>
      <View style={styles.details}>
        <LineBatches batches={priced} testID={testID} />
        {isCompact ? (
          amount
        ) : (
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
          <LineOptions
            line={line}
            maxDiscountPercent={maxDiscountPercent}
            onChange={change}
            testID={testID}
          />
        </View>
      </Collapsible>
    </View>
  );
}

/**
 * The controls row wraps, so the amount drops to a row of its own when the switch and the number
 * leave no room for it. Where it fits, flexGrow lets it take the rest of the row.
 */
const styles = StyleSheet.create({
  line: { padding: spacing.lg, paddingTop: spacing.sm, gap: spacing.sm },
  /** The icons, not the room around them, line up with what is below. */
  head: { flexDirection: 'row', alignItems: 'flex-start', marginRight: -spacing.md },
  texts: { flex: 1, gap: spacing.xs, paddingVertical: spacing.md },
  substitutes: { alignSelf: 'flex-start', marginLeft: -spacing.md },
  controls: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: spacing.md },
  wideAmount: { flexGrow: 1, minHeight: 48, justifyContent: 'center' },
  details: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
});
