import { memo, useEffect, useRef, useState } from 'react';
import {
  ScrollView,
  StyleSheet,
  View,
  type LayoutChangeEvent,
  type StyleProp,
  type ViewStyle,
} from 'react-native';

import { fadingEdges } from '@/platform/browserStyles';
import { animateLayout } from '@/theme/motion';
import { layout, spacing } from '@/theme/tokens';

import { useChosenChipInView } from './useChosenChipInView';
import type { ChoiceOption, OptionValue } from '../fields/choiceOption';
import { SelectChip, type SelectChipProps } from '../fields/SelectChip';
import { useReducedMotion } from '../motion/useMotion';

interface OneChoice<Value> {
  multi?: false;
  value?: Value | null;
  /** Called for every press, also on the chip that is chosen already; a press never takes the choice back. */
  onChange: (value: Value) => void;
}

interface ManyChoices<Value> {
  multi: true;
  value: readonly Value[];
  onChange: (values: Value[]) => void;
}

type FilterChipsProps<Value extends OptionValue> = (OneChoice<Value> | ManyChoices<Value>) & {
  options: readonly ChoiceOption<Value>[];
  /** Keeps the chips on one line that scrolls sideways. */
  scroll?: boolean;
  /** Lets the list below move to its new layout. */
  animate?: boolean;
  /** Space before the first and after the last chip of a scrolling line. */
  inset?: number;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

const FADING_EDGES = fadingEdges('x', layout.fadingEdge);

/** A line of filters above a list. */
export function FilterChips<Value extends OptionValue>({
  options,
  scroll = false,
  animate = true,
  inset = 0,
  accessibilityLabel,
  style,
  testID,
  ...choice
}: FilterChipsProps<Value>) {
  const reduced = useReducedMotion();
  const strip = useRef<ScrollView>(null);
  const chosen = scroll && !choice.multi ? String(choice.value) : undefined;
  const { onChipLayout, ...watchers } = useChosenChipInView(strip, chosen, inset);

  const isChosen = (value: Value) => (choice.multi ? choice.value.includes(value) : choice.value === value);
  const choose = (position: number) => {
    const values = options.map(({ value }) => value);
    const pressed = values[position];
    if (pressed === undefined) return;
    if (animate) animateLayout('fast', { reduced });
    if (!choice.multi) return choice.onChange(pressed);
    choice.onChange(values.filter((value) => isChosen(value) !== (value === pressed)));
  };

  // The chips ask what a press does when they are pressed, so that one that changes draws no other again.
  const latest = useRef(choose);
  useEffect(() => {
    latest.current = choose;
  });
  const press = (position: number) => latest.current(position);

  const chips = options.map(({ value, label, icon, count, ...option }, position) => (
    <FilterChip
      key={String(value)}
      name={String(value)}
      position={position}
      label={label}
      icon={icon}
      count={count}
      selected={isChosen(value)}
      onChoose={press}
      onPlace={scroll ? onChipLayout : undefined}
      accessibilityLabel={option.accessibilityLabel}
      testID={option.testID ?? (testID && `${testID}-${value}`)}
    />
  ));

  const group = { role: 'group', accessibilityLabel, testID } as const;
  if (!scroll) {
    return (
      <View {...group} style={[styles.lines, style]}>
        {chips}
      </View>
    );
  }
  return (
    <ScrollView
      {...group}
      {...watchers}
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      scrollEventThrottle={16}
      fadingEdgeLength={layout.fadingEdge}
      style={[styles.strip, FADING_EDGES, style]}
      contentContainerStyle={[styles.line, { paddingHorizontal: inset }]}
    >
      {chips}
    </ScrollView>
  );
}

interface FilterChipProps extends Omit<SelectChipProps, 'onPress' | 'onLayout'> {
  name: string;
  position: number;
  onChoose: (position: number) => void;
  onPlace?: (name: string, event: LayoutChangeEvent) => void;
}

const FilterChip = memo(function FilterChip({ name, position, onChoose, onPlace, ...chip }: FilterChipProps) {
  return (
    <SelectChip
      shape="pill"
      {...chip}
      onPress={() => onChoose(position)}
      onLayout={onPlace && ((event) => onPlace(name, event))}
    />
  );
});

/**
 * The choice that the rows on screen belong to. While the rows of a new choice load, it is still the one
 * before, so that no list says "nothing here" about rows that are on their way.
 */
export function useShownChoice<Choice>(switching: boolean, chosen: Choice): Choice {
  const [shown, setShown] = useState(chosen);
  if (switching || shown === chosen) return shown;
  setShown(() => chosen);
  return chosen;
}

const styles = StyleSheet.create({
  lines: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  // The chips' own edge is where a strip begins; a focused one needs the room around it.
  strip: { flexGrow: 0, marginVertical: -spacing.xs },
  line: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.xs },
});
