import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { pressOnSpace } from '@/platform/pressOnSpace';
import { spoken } from '@/platform/spoken';
import { animateLayout } from '@/theme/motion';
import { radius, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { SwitchMark } from './SwitchMark';
import { IconBadge } from '../display/IconBadge';
import { Text } from '../display/Text';
import { useCrowded } from '../layout/useCrowded';
import { RowDivider } from '../lists/RowDivider';
import { LEADING_WIDTH } from '../lists/rowInset';
import { useReducedMotion } from '../motion/useMotion';

interface SwitchRowProps {
  label: string;
  description?: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  icon?: string;
  iconTone?: ToneName;
  divider?: boolean;
  testID?: string;
}

/** A setting that is on or off. The whole row switches it. */
export function SwitchRow({
  label,
  description,
  value,
  onValueChange,
  disabled = false,
  icon,
  iconTone = 'slate',
  divider = false,
  testID,
}: SwitchRowProps) {
  const { colors } = useAppTheme();
  const reduced = useReducedMotion();
  const isCrowded = useCrowded();
  const about = description && (
    <Text variant="bodyMedium" style={[isCrowded && styles.below, { color: colors.onSurfaceVariant }]}>
      {description}
    </Text>
  );

  /** What a form shows often depends on its switches. */
  function flip() {
    animateLayout('normal', { reduced });
    onValueChange(!value);
  }

  return (
    <>
      <TouchableRipple
        borderless
        role="switch"
        aria-checked={value}
        {...spoken({ label, hint: description })}
        rippleColor={colors.pressedOverlay}
        disabled={disabled}
        onPress={flip}
        {...pressOnSpace(disabled ? undefined : flip)}
        style={styles.press}
      >
        <View style={[styles.row, description ? styles.tall : styles.low, isCrowded && styles.wrapping]}>
          {icon && <IconBadge icon={icon} tone={iconTone} />}
          <View style={styles.texts}>
            <Text
              variant="bodyLarge"
              style={{ color: disabled ? colors.onSurfaceDisabled : colors.onSurface }}
            >
              {label}
            </Text>
            {!isCrowded && about}
          </View>
          <SwitchMark isOn={value} disabled={disabled} testID={testID} />
          {isCrowded && about}
        </View>
      </TouchableRipple>
      {divider && <RowDivider inset={icon ? LEADING_WIDTH : 0} />}
    </>
  );
}

const styles = StyleSheet.create({
  /** What lights up under the pointer reaches a little beyond the texts. */
  press: { marginHorizontal: -spacing.sm, borderRadius: radius.control },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, padding: spacing.sm },
  tall: { minHeight: 72 },
  low: { minHeight: 56 },
  wrapping: { flexWrap: 'wrap', rowGap: 0 },
  below: { width: '100%' },
  texts: { flex: 1 },
});
