/*
 * Draws an outlined box in the error colour with a warning heading and a column of actions. To
 * what is inside it presents itself as a card, through the same surface and padding contexts that
 * cards use, so content can fit itself to the box.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useT } from '@/i18n/useLanguage';
import { radius, spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { SilentIcon } from '../display/SilentIcon';
import { Text } from '../display/Text';
import { ContainerPaddingContext, SurfaceContext, useCardPadding } from '../layout/useSurface';

interface DangerZoneProps {
  /**
   * Only a missing title falls back to the translated one; an empty string is shown as it is.
   */
  title?: string;
  /** What can't be undone, as a rule buttons. */
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

/** Sets apart, at the end of a screen, what does harm when pressed by mistake. */
export function DangerZone({ title, children, style, testID }: DangerZoneProps) {
  const t = useT();
  const { colors } = useAppTheme();
  // Used twice, as the box's real padding and as the value handed down in ContainerPaddingContext.
  // The two must stay equal, or content that reckons with the padding gets its width wrong.
  const padding = useCardPadding();
  return (
    <View
      style={[styles.box, { padding, backgroundColor: colors.surface, borderColor: colors.error }, style]}
      testID={testID}
    >
      <View style={styles.heading}>
        <SilentIcon icon="alert-outline" size={20} color={colors.error} />
        <Text role="heading" variant="titleMedium" style={[styles.title, { color: colors.error }]}>
          {title ?? t('common.form.dangerZone')}
        </Text>
      </View>
      <SurfaceContext value="card">
        <ContainerPaddingContext value={padding}>
          <View style={styles.actions}>{children}</View>
        </ContainerPaddingContext>
      </SurfaceContext>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { gap: spacing.md, borderWidth: 1, borderRadius: radius.card },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flexShrink: 1 },
  actions: { alignItems: 'flex-start', gap: spacing.sm },
});
