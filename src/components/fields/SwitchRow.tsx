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
import { RowDivider } from '../lists/RowDivider';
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

const BADGE_SIZE = 40;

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
        <View style={[styles.row, description ? styles.tall : styles.low]}>
          {icon && <IconBadge icon={icon} tone={iconTone} size={BADGE_SIZE} />}
          <View style={styles.texts}>
            <Text
              variant="bodyLarge"
              style={{ color: disabled ? colors.onSurfaceDisabled : colors.onSurface }}
            >
              {label}
            </Text>
            {description && (
              <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                {description}
              </Text>
            )}
          </View>
          <SwitchMark isOn={value} disabled={disabled} testID={testID} />
        </View>
      </TouchableRipple>
      {divider && <RowDivider inset={icon ? BADGE_SIZE + spacing.lg : 0} />}
    </>
  );
}

const styles = StyleSheet.create({
  /** What lights up under the pointer reaches a little beyond the texts. */
  press: { marginHorizontal: -spacing.sm, borderRadius: radius.control },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.lg, padding: spacing.sm },
  tall: { minHeight: 72 },
  low: { minHeight: 56 },
  texts: { flex: 1 },
});
