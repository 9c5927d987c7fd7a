/*
 * Draws the top of the home screen in two forms: the whole header with greeting, date and branch,
 * or a single bar with just the branch. Both share the same status group of sync indicator, bell
 * and sync details sheet. The clock from useNow feeds the greeting and the date, so both follow
 * the same instant.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/components/display/Text';
import { SyncDetailsSheet } from '@/components/feedback/SyncDetailsSheet';
import { SyncStatusIndicator } from '@/components/feedback/SyncStatusIndicator';
import { useResponsive } from '@/components/layout/useResponsive';
import { BranchChip } from '@/components/session/BranchChip';
import { formatDayLabel, istHour, todayIst } from '@/format/dates';
import { useNow } from '@/format/useNow';
import type { Translate } from '@/i18n/translate';
import { useT } from '@/i18n/useLanguage';
import { NotificationBell } from '@/notifications/NotificationBell';
import { useAuth } from '@/session/useAuth';
import { spacing } from '@/theme/tokens';
import { useAppTheme } from '@/theme/useAppTheme';

interface HomeHeaderProps {
  maxWidth: number;
  /** The one row that stays once the whole header has scrolled away. */
  isBar?: boolean;
}

/** What "Good afternoon," needs; with less, what stands beside it goes below. */
const GREETING_WIDTH = 168;

/** Greets the user and says where and when they work. */
export function HomeHeader({ maxWidth, isBar = false }: HomeHeaderProps) {
  const t = useT();
  const { colors } = useAppTheme();
  const { gutter, fontScale } = useResponsive();
  const { user } = useAuth();
  const now = useNow();
  const [showsSync, setShowsSync] = useState(false);
  // Wraps the sync indicator so that the details sheet can return the focus to it when it closes.
  const pill = useRef<View>(null);

  const status = (
    <View style={[styles.row, styles.status]}>
      <View ref={pill}>
        <SyncStatusIndicator onPress={() => setShowsSync(true)} />
      </View>
      <NotificationBell />
      <SyncDetailsSheet visible={showsSync} onDismiss={() => setShowsSync(false)} returnFocusRef={pill} />
    </View>
  );
  const frame = [styles.frame, { maxWidth, paddingHorizontal: gutter }];

  // In the style list bar has to come after frame, since it sets the frame's vertical padding to
  // 0.
  if (isBar) {
    return (
      <View style={[frame, styles.row, styles.bar]}>
        <View style={styles.wide}>
          <BranchChip />
        </View>
        {status}
      </View>
    );
  }
  // The greeting's minimum width grows with the font scale: at 1.5 it is 168 × 1.5 = 252. If the
  // status group no longer fits beside that, the row wraps it onto the next line.
  return (
    <View style={frame}>
      <View style={[styles.row, styles.wrapped]}>
        <Text
          role="heading"
          variant="headlineSmall"
          style={[styles.wide, { minWidth: GREETING_WIDTH * fontScale }]}
        >
          {greetingLine(t, user, now)}
        </Text>
        {status}
      </View>
      <Text variant="bodyMedium" style={{ color: colors.onSurfaceVariant }}>
        {formatDayLabel(todayIst(now))}
      </Text>
      <BranchChip style={styles.branch} />
    </View>
  );
}

interface Greeted {
  displayName: string;
  username: string;
}

/** The greeting for the time of day in India: "Good morning, Asha". */
export function greetingLine(t: Translate, user: Greeted | null, now: Date): string {
  // If no hour can be read, 0 stands in, which leads to the evening greeting.
  const hour = istHour(now.toISOString()) ?? 0;
  // Morning runs from 4 up to but not including 12, afternoon from 12 up to 17; the rest,
  // including the night until 4, is evening.
  const partOfDay = hour >= 4 && hour < 12 ? 'morning' : hour >= 12 && hour < 17 ? 'afternoon' : 'evening';
  const greeting = t(`home.greeting.${partOfDay}`);
  // ' Asha Nair ' becomes 'Asha'. An empty display name splits into one empty string and not into
  // an empty list.
  const [firstName] = (user?.displayName ?? '').trim().split(/\s+/);
  // Needs || and not ??, because the missing first name is an empty string. Without a user the
  // name is undefined and the greeting stands alone.
  const name = firstName || user?.username.trim();
  return name ? t('home.greeting.withName', { greeting, name }) : greeting;
}

const styles = StyleSheet.create({
  frame: { alignSelf: 'center', width: '100%', paddingTop: spacing.sm, paddingBottom: spacing.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  wrapped: { flexWrap: 'wrap' },
  /** The bell keeps its side, also in a line of its own. */
  status: { marginLeft: 'auto' },
  bar: { minHeight: 56, paddingTop: 0, paddingBottom: 0 },
  wide: { flex: 1 },
  branch: { marginTop: spacing.sm },
});
