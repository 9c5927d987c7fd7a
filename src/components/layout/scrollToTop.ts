import type { HostInstance, ScrollView, View } from 'react-native';

import { spacing } from '@/theme/tokens';

/** Scrolls a view of the content to just below the upper edge. */
export function scrollToTop(
  scrollView: ScrollView & { getInnerViewRef?: () => HostInstance | null },
  view: View,
  animated: boolean,
): void {
  const content = scrollView.getInnerViewRef?.();
  if (!content) return;
  view.measureLayout(content, (_left, top) =>
    scrollView.scrollTo({ y: Math.max(0, top - spacing.lg), animated }),
  );
}
