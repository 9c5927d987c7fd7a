/*
 * Lets the user type an address, or shows it as one block of text when it isn't editable. The
 * address itself is held by the caller: each change hands back a whole copy with one field
 * replaced. Errors are found by prefix and field name. The measured width and the text size decide
 * whether city and district, and state and PIN code, stand side by side. A locked state is shown
 * as a plain box in place of the list.
 */
import type { Ref } from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import type { Address, AddressForm, GstState } from './address';
import { addressLines, stateOf, stateOptions } from './addressTexts';
import { AppTextInput } from './AppTextInput';
import { FieldMessage } from './FieldMessage';
import { OUTLINE_TOP } from './OutlinedInput';
import { SelectField } from './SelectField';
import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { useLayoutWidth } from '../layout/useMeasured';
import { useResponsive } from '../layout/useResponsive';

interface AddressFieldsProps {
  value: AddressForm;
  onChange: (address: AddressForm) => void;
  /**
   * Includes the states no longer in use, so that an old address can still be named; stateOptions
   * decides what is offered.
   */
  states?: readonly GstState[];
  /** What the server says of the form's fields, by their path. */
  errors?: Record<string, string | undefined>;
  /** Where the server finds the address: "address", or "customer.address" on an edit. */
  prefix: string;
  /** For a state that follows from something else. */
  stateLocked?: boolean;
  /** Why the state is locked. */
  stateHelper?: string;
  editable?: boolean;
  /**
   * Goes to the first line of the address, so a form can move there; with editable false there is
   * no input to hold.
   */
  firstFieldRef?: Ref<TextInput>;
  /**
   * The start of the ids inside: "address" gives address-line1, address-city, address-state and
   * address-pin, or address-view when the address is only read.
   */
  testID?: string;
}

/**
 * Below this width the fields stand under each other, whatever the text size.
 */
const TWO_UP_WIDTH = 480;
/**
 * The least width of a half at normal text size; it grows with larger text.
 */
const NARROWEST_FIELD = 150;

/** Larger text makes fields no wider than this many times. */
const LARGEST_FONT_SCALE = 2;

/** The address of a customer, supplier, branch or organisation, as it is typed. */
export function AddressFields({
  value,
  onChange,
  states = [],
  errors = {},
  prefix,
  stateLocked = false,
  stateHelper,
  editable = true,
  firstFieldRef,
  testID = 'address',
}: AddressFieldsProps) {
  // The hooks have to stay above the early return: editable may change between renders, and React
  // needs the same hooks in the same order each time.
  const t = useT();
  const { fontScale } = useResponsive();
  const [width, measure] = useLayoutWidth();
  // Smaller text doesn't lower the needed width, and text beyond double size doesn't raise it
  // further: 0.8 counts as 1 and 3 counts as 2.
  const textSize = Math.min(LARGEST_FONT_SCALE, Math.max(1, fontScale));
  // Both limits have to hold. At text size 1 two halves need 300 plus the gap, and the 480 applies
  // as well; at size 2 they need 600 plus the gap, so a width of 500 gives a single column.
  const isTwoUp = width >= TWO_UP_WIDTH && (width - GAP) / 2 >= NARROWEST_FIELD * textSize;

  if (!editable) return <AddressBlock value={value} states={states} testID={`${testID}-view`} />;

  // With the prefix "customer.address" the error for pinCode is looked up as
  // "customer.address.pinCode"; a path without an entry means no error.
  const errorOf = (field: keyof AddressForm) => errors[`${prefix}.${field}`];
  // The props that the typed fields share. They are spread first, so each input adds its own label
  // and test id.
  const typed = (field: keyof AddressForm) => ({
    value: value[field],
    // The caller gets the full address and not just the changed field, so it can store the result
    // as it comes.
    onChangeText: (text: string) => onChange({ ...value, [field]: text }),
    error: errorOf(field),
  });
  const stateName = stateOf(value.stateCode, states);
  // A locked state ignores this and uses the column, since its box and message take the full line.
  // The PIN field then drops its flex share too, which in a column would act on its height.
  const pair = isTwoUp ? styles.line : styles.column;

  return (
    <View style={styles.column} onLayout={measure}>
      <AppTextInput
        {...typed('line1')}
        ref={firstFieldRef}
        label={t('setup.address.line1')}
        testID={`${testID}-line1`}
      />
      <AppTextInput {...typed('line2')} label={t('setup.address.line2')} />
      <View style={pair}>
        <AppTextInput
          {...typed('city')}
          label={t('setup.address.city')}
          style={isTwoUp && styles.half}
          testID={`${testID}-city`}
        />
        <AppTextInput
          {...typed('district')}
          label={t('setup.address.district')}
          style={isTwoUp && styles.half}
        />
      </View>
      <View style={stateLocked ? styles.column : pair}>
        {stateLocked ? (
          <LockedState
            state={stateName}
            error={errorOf('stateCode')}
            helper={stateHelper ?? t('setup.address.stateLocked')}
            testID={`${testID}-state`}
          />
        ) : (
          <View style={isTwoUp && styles.state}>
            <SelectField
              label={t('setup.address.state')}
              value={value.stateCode}
              // An old address may lie in a state that is no longer offered.
              valueLabel={stateName}
              options={stateOptions(states)}
              onChange={(stateCode) => onChange({ ...value, stateCode })}
              error={errorOf('stateCode')}
              testID={`${testID}-state`}
            />
          </View>
        )}
        <AppTextInput
          {...typed('pinCode')}
          label={t('setup.address.pin')}
          keyboardType="number-pad"
          codeLength={6}
          style={isTwoUp && !stateLocked && styles.pin}
          testID={`${testID}-pin`}
        />
      </View>
    </View>
  );
}

/**
 * The component reads this when it renders, but the styles read it while the module loads, so it
 * has to stay above them.
 */
const GAP = spacing.md;

interface AddressBlockProps {
  value: Address | AddressForm;
  states?: readonly GstState[];
  label?: string;
  testID?: string;
}

/** An address to read. */
function AddressBlock({ value, states = [], label, testID }: AddressBlockProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const heading = label ?? t('setup.address.address');
  // One list serves the spoken label, joined with commas, and the visible text, joined with line
  // breaks; when it is empty each has its own fallback.
  const lines = addressLines(value, states);
  return (
    <View
      accessible
      role="group"
      aria-label={`${heading}: ${lines.join(', ') || t('setup.address.noneYet')}`}
      style={styles.block}
      testID={testID}
    >
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {heading}
      </Text>
      <Text variant="bodyLarge">{lines.join('\n') || t('setup.address.noAddress')}</Text>
    </View>
  );
}

interface LockedStateProps {
  /** The state's name and code; empty when there is none. */
  state: string;
  /**
   * Takes the place of the helper, both under the box and in what is read out.
   */
  error?: string;
  /** Why it can't be chosen. */
  helper: string;
  testID: string;
}

/** The state of an address that follows from something else. */
function LockedState({ state, error, helper, testID }: LockedStateProps) {
  // The outer view is one element for a screen reader, so its label has to carry the name, the
  // state and the message. A missing state is spoken as words but drawn as a dash.
  const t = useT();
  const { colors, app } = useAppTheme();
  const label = t('setup.address.state');
  return (
    <View
      accessible
      role="group"
      aria-label={`${label}: ${state || t('setup.address.notSet')}. ${error ?? helper}`}
      testID={testID}
    >
      <View style={[styles.box, app.surfaces.disabledField]}>
        <View style={styles.texts}>
          <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
            {label}
          </Text>
          <Text variant="bodyLarge" numberOfLines={1}>
            {state || '—'}
          </Text>
        </View>
        <SilentIcon icon="lock-outline" size={20} />
      </View>
      <FieldMessage error={error} helper={helper} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: GAP },
  line: { flexDirection: 'row', gap: GAP },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: NARROWEST_FIELD },
  state: { flex: 3 },
  pin: { flex: 2 },
  block: { gap: 2 },
  /** Lines up with the outlined inputs beside it. */
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    marginTop: OUTLINE_TOP,
    minHeight: 56 - OUTLINE_TOP,
    paddingHorizontal: spacing.lg,
    borderRadius: radius.control,
  },
  texts: { flex: 1 },
});
