/*
 * Holds the two groups of fields that edit a bill line: the quantity with its switch between packs
 * and loose units, and the rarer choice of pack and discount. Both are controlled by the line they
 * are given and answer with partial patches, so the caller has to merge these and pass the line
 * back. They share the product's active packs, which decide whether a note on whole packs or a
 * pack field is shown at all.
 */
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { AppTextInput } from '@/components/fields/AppTextInput';
import { NumberStepper } from '@/components/fields/NumberStepper';
import { SegmentedField } from '@/components/fields/SegmentedField';
import { useResponsive } from '@/components/layout/useResponsive';
import { PackField } from '@/features/catalog/picker/PackField';
import { discountError } from '@/features/catalog/products/discountError';
import { activePacks, defaultPack } from '@/features/catalog/products/pack';
import { unitWord } from '@/features/catalog/products/unitTexts';
import { capitalize } from '@/format/words';
import { messageText } from '@/i18n/message';
import { localizeWord } from '@/i18n/serverWords';
import { useT } from '@/i18n/useLanguage';
import { REPLACED_BY_TYPING } from '@/platform/controls';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { BillLine } from '../bill/bill';
import { quantityError } from '../bill/quantity';

interface LineFieldProps {
  line: BillLine;
  onChange: (patch: Partial<BillLine>) => void;
  testID: string;
}

/**
 * The names of the places are also keys of the styles below, where styles[place] looks them up; a
 * new place needs a style of the same name.
 */
interface LineQuantityProps extends LineFieldProps {
  /** Where the choice between packs and loose units stands, beside the number or in a row of its own. */
  place: 'inRow' | 'sharedRow' | 'wholeRow';
}

/** How much of a product is sold: packs, or loose units where that is allowed. */
export function LineQuantity({ line, place, onChange, testID }: LineQuantityProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Full labels appear just when the switch has a whole row on a screen that isn't compact. In the
  // other cases the label is hidden and the loose option loses its unit word.
  const isShort = useResponsive().sizeClass === 'compact' || place !== 'wholeRow';
  const { product, mode, packId, quantity } = line;
  const units = unitWord(product.baseUnit, true);
  const packs = activePacks(product);
  const isPack = mode === 'pack';
  // A line of a past bill may be loose though the product is now sold in packs only.
  const hasChoice = product.allowLooseSale || !isPack;
  // True when the line can be sold in packs only and some active pack holds more than one unit. A
  // strip of 10 then gets the note that packs aren't split; a bottle with unitsPerPack 1 doesn't,
  // as there is nothing to split.
  const isNeverCut = !hasChoice && packs.some((pack) => pack.unitsPerPack > 1);
  // The switch or the note beside the number already tells what is counted, so the visible unit is
  // left out. The accessibility label still names it for screen readers.
  const isSaidBeside = isShort && (hasChoice || isNeverCut);
  const isTight = hasChoice && place !== 'wholeRow';

  // Switching the mode also settles the pack. A pack already chosen is kept, so going to loose and
  // back doesn't lose it; with packId null the default pack is filled in, and null remains if the
  // product has no default. Without this a loose line could turn to packs with no pack named.
  return (
    <>
      {hasChoice && (
        <View style={styles[place]}>
          <SegmentedField
            size="sm"
            tight={isTight}
            label={t('billing.line.sell')}
            hideLabel={isShort}
            value={mode}
            options={[
              { value: 'pack', label: t('billing.line.packs') },
              {
                value: 'loose',
                label: isShort ? t('billing.line.loose') : t('billing.line.looseUnit', { unit: units }),
              },
            ]}
            onChange={(chosen) =>
              onChange({ mode: chosen, packId: packId ?? defaultPack(packs)?.id ?? null })
            }
            testID={`${testID}-mode`}
          />
        </View>
      )}
      {isNeverCut && (
        <View style={styles[place]}>
          <Text variant="bodySmall" style={{ color: colors.onSurfaceVariant }}>
            {t('billing.line.wholePacksOnly')}
          </Text>
        </View>
      )}
      <NumberStepper
        decimal
        tight={isTight}
        min={1}
        value={quantity}
        onChangeText={(text) => onChange({ quantity: text })}
        unit={isSaidBeside ? undefined : isPack ? t('billing.line.packsUnit') : units}
        accessibilityLabel={isPack ? t('billing.line.packs') : capitalize(units)}
        error={messageText(quantityError(quantity), t)}
        style={styles.number}
        testID={`${testID}-quantity`}
      />
    </>
  );
}

interface LineOptionsProps extends LineFieldProps {
  /** Its discount is more than the cashier may give. */
  isDiscountRefused: boolean;
}

/** The rarely needed fields of a line: another pack, a discount. */
export function LineOptions({ line, isDiscountRefused, onChange, testID }: LineOptionsProps) {
  const t = useT();
  // Falls to 0 when there is no branch or it sets no limit, and 0 hides the helper under the
  // discount.
  const maxDiscountPercent = useAuth().branch?.maxDiscountPercent ?? 0;
  const { product, mode, packId, discount } = line;
  const packs = activePacks(product);
  // Undefined when the line's pack is null or no longer active; the field then gets no short label
  // of its own.
  const pack = packs.find(({ id }) => id === packId);
  // One text with two uses: a helper while the discount is acceptable, the error once it is
  // refused.
  const limit = t('billing.line.upTo', { max: maxDiscountPercent });

  // The pack field shows when there is an active pack other than the line's own. One active pack
  // that is already chosen hides it, but a line whose pack has been retired still gets it, even
  // with a single pack left to move to. For the discount, a refusal goes before the check of the
  // typed text, so the cashier reads the limit first.
  return (
    <View style={styles.options}>
      {mode === 'pack' && packs.some(({ id }) => id !== packId) && (
        <View style={styles.pack}>
          <PackField
            label={t('billing.line.pack')}
            product={product}
            value={packId}
            // The list says how much is in a pack; here only its name fits beside the discount.
            valueLabel={pack && localizeWord('packName', pack.name)}
            onChange={(chosen) => onChange({ packId: chosen })}
            testID={`${testID}-pack`}
          />
        </View>
      )}
      <View style={styles.discount}>
        <AppTextInput
          label={t('billing.line.discount')}
          {...REPLACED_BY_TYPING}
          value={discount}
          onChangeText={(text) => onChange({ discount: text })}
          keyboardType="decimal-pad"
          suffix="%"
          error={isDiscountRefused ? limit : discountError(discount)}
          helper={maxDiscountPercent > 0 ? limit : undefined}
          testID={`${testID}-discount`}
        />
      </View>
    </View>
  );
}

/**
 * Pack and discount share the width 5 to 4: of 360 left after the gap they get 200 and 160. When
 * the pack field is hidden, the discount takes the whole row.
 */
const styles = StyleSheet.create({
  options: { flexDirection: 'row', gap: spacing.md },
  pack: { flex: 5 },
  discount: { flex: 4 },
  wholeRow: { width: '100%' },
  /** The number beside it gives way until both words of the switch are whole. */
  sharedRow: { flexGrow: 1, flexBasis: 112, minHeight: 48, justifyContent: 'center' },
  inRow: { width: 112, minHeight: 48, justifyContent: 'center' },
  number: { flexShrink: 1 },
});
