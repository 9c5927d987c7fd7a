/*
 * Draws a pressable header and, under it, content that folds. The open state belongs to the
 * parent: a press only reports the opposite of `expanded`, and nothing moves until the parent
 * passes the new value back. That one value drives the chevron, the `Collapsible` and what a
 * screen reader hears.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { TouchableRipple } from 'react-native-paper';

import { radius, spacing } from '@/theme/tokens';
import type { ToneName } from '@/theme/tones';
import { useAppTheme } from '@/theme/useAppTheme';

import { IconBadge } from '../display/IconBadge';
import { Text } from '../display/Text';
import { TurningChevron } from '../display/TurningChevron';
import { Collapsible } from '../motion/Collapsible';

interface DisclosureSectionProps {
  title: string;
  subtitle?: string;
  icon?: string;
  /**
   * Has an effect only together with `icon`.
   */
  iconTone?: ToneName;
  expanded: boolean;
  /**
   * Gets the state that is asked for, not the present one: true when a closed section is pressed.
   */
  onToggle: (expanded: boolean) => void;
  /** Folded content keeps its state; false makes it new each time. */
  keepMounted?: boolean;
  children: ReactNode;
  testID?: string;
}

/** A part of a screen, or all of a card, that folds away under its title. */
export function DisclosureSection({
  title,
  subtitle,
  icon,
  iconTone = 'slate',
  expanded,
  onToggle,
  keepMounted,
  children,
  testID,
}: DisclosureSectionProps) {
  // The ripple wraps the header alone, so a press on the content doesn't fold it. The fragment is
  // there because `TouchableRipple` takes a single child.
  const { colors } = useAppTheme();
  return (
    <View>
      <TouchableRipple
        borderless
        role="button"
        aria-expanded={expanded}
        rippleColor={colors.pressedOverlay}
        onPress={() => onToggle(!expanded)}
        style={styles.header}
        testID={testID}
      >
        <>
          {icon && <IconBadge icon={icon} tone={iconTone} />}
          <View style={styles.texts}>
            <Text variant="titleMedium">{title}</Text>
            {subtitle && (
              <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
                {subtitle}
              </Text>
            )}
          </View>
          <TurningChevron isOpen={expanded} />
        </>
      </TouchableRipple>
      <Collapsible expanded={expanded} keepMounted={keepMounted} style={styles.content}>
        {children}
      </Collapsible>
    </View>
  );
}

/**
 * The header has a minimum height rather than a fixed one, so it can grow with a subtitle or
 * larger text. `flex: 1` on the texts keeps the chevron at the far end.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 56,
    borderRadius: radius.control,
  },
  texts: { flex: 1 },
  content: { gap: spacing.md, paddingTop: spacing.md },
});
