/*
 * Shows a text cut to two lines, with a button to unfold it when there is more to read. Two
 * invisible copies, one cut and one whole, report their heights on layout, and comparing these
 * decides whether the button is drawn. The copies stay mounted, so a new layout updates the
 * decision.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { DisclosureButton } from '@/components/cards/DisclosureButton';
import { Text } from '@/components/display/Text';
import { HIDDEN } from '@/components/motion/hidden';
import { useT } from '@/i18n/useLanguage';
import { useAppTheme } from '@/theme/useAppTheme';

interface LearnMoreProps {
  /** What the text explains, for the screen reader. */
  topic: string;
  text: string;
}

/**
 * Used for the seen text and for the cut copy alike; the comparison only holds while both are cut
 * at the same line.
 */
const FOLDED_LINES = 2;

/** An explanation that shows two lines until somebody wants to read on. */
export function LearnMore({ topic, text }: LearnMoreProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const [isOpen, setIsOpen] = useState(false);
  // These first values count as long, so the button is there until both copies are measured.
  const [heights, setHeights] = useState({ folded: 0, whole: 1 });
  // Rounding the cut height up and the whole height down hides fractions: 40.4 twice gives 41 and
  // 40, not long, while 60.6 against 40.4 gives 60 and 41, long.
  const isLong = heights.whole > heights.folded;
  const look = { color: colors.onSurfaceVariant };

  return (
    <View>
      <Text variant="bodyMedium" numberOfLines={isOpen ? undefined : FOLDED_LINES} style={look}>
        {text}
      </Text>
      <View {...HIDDEN} style={styles.measured}>
        <Text
          variant="bodyMedium"
          numberOfLines={FOLDED_LINES}
          onLayout={({ nativeEvent: { layout } }) =>
            setHeights((known) => ({ ...known, folded: Math.ceil(layout.height) }))
          }
        >
          {text}
        </Text>
        <Text
          variant="bodyMedium"
          onLayout={({ nativeEvent: { layout } }) =>
            setHeights((known) => ({ ...known, whole: Math.floor(layout.height) }))
          }
        >
          {text}
        </Text>
      </View>
      {isLong && (
        <DisclosureButton
          size="sm"
          title={t(isOpen ? 'setup.settings.showLess' : 'setup.settings.learnMore')}
          expanded={isOpen}
          onPress={() => setIsOpen(!isOpen)}
          accessibilityLabel={t(isOpen ? 'setup.settings.showLessAbout' : 'setup.settings.learnMoreAbout', {
            topic,
          })}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  /** As wide as what is seen, so that its lines break at the same words. */
  measured: { position: 'absolute', left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
});
