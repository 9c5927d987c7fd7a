import { Children, isValidElement, type ReactElement, type ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useTabBarHeight } from '@/navigation/useBarHeights';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

import { useBottomCover } from './useBottomCover';
import { useKeyboardCramped, useKeyboardTight, useKeyboardVisible } from './useKeyboard';
import { useMeasured } from './useMeasured';
import { useResponsive, useSafeInsets } from './useResponsive';
import { useScreenLayout } from './useScreenLayout';
import { CloseButtonsContext } from '../buttons/AppButton';
import { Collapsible } from '../motion/Collapsible';

interface StickyActionBarProps {
  /** The actions; the last one is the main one and takes the room that is left. */
  children?: ReactNode;
  /** A line above the actions, such as the total; a bare text would stop Android. */
  summary?: ReactElement | false | null;
  /** The summary gives way to a keyboard that leaves little room, and on a phone that lies on its side. */
  collapseOnKeyboard?: boolean;
  /** The whole bar gives way. */
  hideOnKeyboard?: boolean;
  /**
   * The bar holds a field that is typed in, so it stays. Any other bar gives way where the keyboard leaves room for
   * one field only.
   */
  holdsField?: boolean;
  testID?: string;
  style?: StyleProp<ViewStyle>;
}

/** The bar at the bottom of a screen, which keeps in reach what can be done with a form or document. */
export function StickyActionBar({
  children,
  summary,
  collapseOnKeyboard = true,
  hideOnKeyboard = false,
  holdsField = false,
  testID,
  style,
}: StickyActionBarProps) {
  const theme = useAppTheme();
  const { gutter, sizeClass, isLow, fontScale } = useResponsive();
  const insets = useSafeInsets();
  const tabBarHeight = useTabBarHeight();
  const { maxWidth } = useScreenLayout();
  const { visible: hasKeyboard } = useKeyboardVisible();
  const isCramped = useKeyboardCramped();
  const isTight = useKeyboardTight();
  const [height = 0, measureHeight] = useMeasured('height');

  const isCrowded = hasKeyboard && (sizeClass === 'compact' || isCramped);
  const isFolded = (hideOnKeyboard && isCrowded) || (isTight && !holdsField);
  const bottomInset = tabBarHeight > 0 || hasKeyboard ? 0 : insets.bottom;
  useBottomCover(isFolded || height === 0 ? 0 : height + tabBarHeight);

  // In large letters labels side by side would break within words.
  const wraps = sizeClass === 'compact' && fontScale > 1;
  // What has to stay in sight would leave a phone on its side no room for the form.
  const sharesRow = isLow && !collapseOnKeyboard;
  const padding = isLow ? spacing.sm : spacing.md;
  const actions = Children.toArray(children).filter(isValidElement);
  return (
    <Collapsible expanded={!isFolded}>
      <View
        onLayout={measureHeight}
        testID={testID}
        style={[
          theme.app.surfaces.raised,
          { paddingTop: padding, paddingBottom: padding + bottomInset },
          // The bar's background reaches below the phone's own buttons beside the page.
          { marginLeft: -insets.left, paddingLeft: gutter + insets.left },
          { marginRight: -insets.right, paddingRight: gutter + insets.right },
          style,
        ]}
      >
        <View style={[styles.column, maxWidth !== undefined && { maxWidth: maxWidth - 2 * gutter }]}>
          {summary && !sharesRow && (
            <Collapsible expanded={!(collapseOnKeyboard && (isCrowded || isLow))} style={styles.summary}>
              {summary}
            </Collapsible>
          )}
          <CloseButtonsContext value={sizeClass === 'compact'}>
            <View style={[styles.actions, wraps && styles.wrapping]}>
              {sharesRow && <View style={styles.besideActions}>{summary}</View>}
              {actions.map((action, index) => (
                <View
                  key={action.key}
                  style={[styles.slot, (wraps || index === actions.length - 1) && styles.mainSlot]}
                >
                  {action}
                </View>
              ))}
            </View>
          </CloseButtonsContext>
        </View>
      </View>
    </Collapsible>
  );
}

const styles = StyleSheet.create({
  column: { width: '100%', alignSelf: 'center' },
  summary: { minHeight: 40 + spacing.sm, justifyContent: 'center', paddingBottom: spacing.sm },
  actions: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wrapping: { flexWrap: 'wrap' },
  besideActions: { flex: 1 },
  slot: { flexShrink: 1 },
  mainSlot: { flexGrow: 1 },
});
